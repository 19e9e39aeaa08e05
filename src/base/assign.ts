/** The fields of a record that anybody may write. */
type Writable<Target> = {
  [Name in keyof Target as IsSame<Pick<Target, Name>, { -readonly [N in Name]: Target[N] }> extends true
    ? Name
    : never]?: Target[Name];
};
type IsSame<A, B> = (<T>() => T extends A ? 1 : 2) extends <T>() => T extends B ? 1 : 2 ? true : false;

/** Sets several fields at once, each of which the target has and lets others write. */
export function assign<Target extends object>(target: Target, values: Writable<NoInfer<Target>>): Target {
  return Object.assign(target, values);
}
