type Class = new () => object;

/** Keeps one instance of each named class, made when it is first asked for. */
export class Registry {
  private readonly classes = new Map<string, Class>();
  private readonly instances = new Map<string, object>();

  register(name: string, type: Class): void {
    this.classes.set(name, type);
  }

  /** Absent when nobody registered the name. */
  get(name: string): object | undefined {
    return this.instances.get(name) ?? this.create(name);
  }

  /** Ends the instance; the next request makes a new one. */
  destroy(name: string): void {
    const instance = this.instances.get(name) as { destroy?(): void } | undefined;
    instance?.destroy?.();
    this.instances.delete(name);
  }

  private create(name: string): object | undefined {
    const type = this.classes.get(name);
    if (!type) return undefined;
    const instance = new type();
    this.instances.set(name, instance);
    return instance;
  }
}
