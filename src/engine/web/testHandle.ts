/** What the page offers as `window.tarvo` when its address says `test=1`. */
export interface TestHandle {
  /** Nothing loads, moves or waits. */
  quiet(): boolean;
  /** The middle of a node in pixels of the page, or null when no such node is to be seen. */
  find(path: string): { x: number; y: number } | null;
  /** The visible nodes, a line each. */
  tree(): string;
}

declare global {
  interface Window {
    tarvo?: TestHandle;
  }
}
