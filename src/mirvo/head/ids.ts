export class uniqIDGenerator {
  private next = 0;

  getNextID(): number {
    return this.next++;
  }
}

let generator = new uniqIDGenerator();

/** The next number of the one counter that listeners and message sequences share. */
export function getNextUniqID(): number {
  return generator.getNextID();
}

/** Counts from 0 again, as in a new run. */
export function resetUniqIDs(): void {
  generator = new uniqIDGenerator();
}
