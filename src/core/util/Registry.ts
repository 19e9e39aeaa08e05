/** Gives the one instance of a name. A name that is not declared may be absent. */
interface Get<Types> {
  <Name extends keyof Types>(name: Name): Types[Name];
  <Type>(name: string): Type | undefined;
}

/** Keeps one instance of each named class, made when it is first asked for; `Types` knows the type of each name. */
export class Registry<Types> {
  private readonly classes = new Map<string, new () => object>();
  private readonly instances = new Map<string, object>();

  readonly register = <Name extends keyof Types & string>(
    name: Name,
    type: new () => Types[Name] & object,
  ): void => {
    this.classes.set(name, type);
  };

  /** Ask when you need it, never while modules load. */
  readonly get = ((name: string) => this.instances.get(name) ?? this.create(name)) as Get<Types>;

  /** Ends the instance; the next request makes a new one. */
  readonly destroy = (name: string): void => {
    const instance = this.instances.get(name) as { destroy?(): void } | undefined;
    instance?.destroy?.();
    this.instances.delete(name);
  };

  private create(name: string): object | undefined {
    const type = this.classes.get(name);
    if (!type) return undefined;
    const instance = new type();
    this.instances.set(name, instance);
    return instance;
  }
}
