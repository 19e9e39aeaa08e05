/** Hears what was wrong with records that were read. The framework has it written into its own log. */
export const recordLog = {
  warn: (line: string): void => console.warn(line),
  error: (line: string): void => console.error(line),
};
