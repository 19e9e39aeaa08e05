/** Places for links: so many in all, and so many for one address, so that nobody takes all of them. */
export class Places {
  private taken = 0;
  private readonly byAddress = new Map<string, number>();

  constructor(private readonly limits: { readonly most: number; readonly mostPerAddress: number }) {}

  /** A place, which is given back by a call; nothing when there is none. */
  take(address: string): (() => void) | undefined {
    const { most, mostPerAddress } = this.limits;
    const own = this.byAddress.get(address) ?? 0;
    if (this.taken >= most || own >= mostPerAddress) return undefined;
    this.taken++;
    this.byAddress.set(address, own + 1);
    return () => {
      this.taken--;
      const left = (this.byAddress.get(address) ?? 0) - 1;
      if (left > 0) this.byAddress.set(address, left);
      else this.byAddress.delete(address);
    };
  }
}
