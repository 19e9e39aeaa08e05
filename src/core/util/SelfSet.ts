import { looselyEqual } from './SelfMap';

/**
 * An ordered list of elements that may hold one several times.
 * Nothing uses it: a plain array or `Set` does.
 */
export class SelfSet<Element> {
  /** `elements` is taken over, not copied. */
  constructor(private readonly elements: Element[] = []) {}

  /** Repeated elements count. */
  get size(): number {
    return this.elements.length;
  }

  add(element: Element): void {
    this.elements.push(element);
  }

  has(element: Element): boolean {
    return this.elements.some((known) => looselyEqual(known, element));
  }

  /** Removes the first equal element. */
  delete(element: Element): boolean {
    const index = this.elements.findIndex((known) => looselyEqual(known, element));
    if (index >= 0) this.elements.splice(index, 1);
    return index >= 0;
  }

  clear(): void {
    this.elements.length = 0;
  }
}
