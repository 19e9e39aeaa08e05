const size = 10;
const typical = 200;
const longest = 5000;

/** How fast the server answers: the average of its last ten answers, in ms. */
export class SpeedWindow {
  private readonly samples = new Array<number>(size).fill(typical);
  private next = 0;
  /** 0 until the first answer. */
  average = 0;

  add(delay: number): void {
    this.samples[this.next] = Math.min(delay, longest);
    this.next = (this.next + 1) % size;
    this.average = this.samples.reduce((sum, sample) => sum + sample, 0) / size;
  }
}
