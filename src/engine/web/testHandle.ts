/** What the page offers as `window.tarvo` when its address says `test=1`. */
export interface TestHandle {
  /** Nothing loads, moves or waits. */
  quiet(): boolean;
  /** The middle of a node in pixels of the page, or null when no such node is to be seen. */
  find(path: string): { x: number; y: number } | null;
  /** All buttons that a touch in their middle would reach now, the middle in pixels of the page. */
  buttons(): { path: string; x: number; y: number }[];
  /** Lets the game's time run so many times as fast. */
  hurry(speed: number): void;
  /** The visible nodes, a line each. */
  tree(): string;
}

declare global {
  interface Window {
    tarvo?: TestHandle;
  }
}
