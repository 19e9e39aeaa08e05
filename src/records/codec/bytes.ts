/** One block with the bytes of all, in order. */
export function concateArrayBuffers(...blocks: ArrayBuffer[]): ArrayBuffer {
  const whole = new Uint8Array(blocks.reduce((sum, block) => sum + block.byteLength, 0));
  let at = 0;
  for (const block of blocks) {
    whole.set(new Uint8Array(block), at);
    at += block.byteLength;
  }
  return whole.buffer;
}

/** Exchanges two elements in place. */
export function QvSwap<Item>(items: { [index: number]: Item }, i: number, j: number): void {
  [items[i], items[j]] = [items[j] as Item, items[i] as Item];
}
