export const Util = {
  /** Whether there is no value. */
  isNone: (value: unknown): value is null | undefined => value === null || value === undefined,
};
