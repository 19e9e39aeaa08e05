/** Gives and takes under the same names what another record holds at that time; what `target` knows itself stays. */
export function passOn(target: object, names: Iterable<string>, source: () => object): void {
  for (const name of names) {
    if (name in target) continue;
    Object.defineProperty(target, name, {
      get: () => Reflect.get(source(), name),
      set: (value) => Reflect.set(source(), name, value),
    });
  }
}
