/** A node and its box, in pixels of the page. */
export interface PageBox {
  path: string;
  left: number;
  right: number;
  top: number;
  bottom: number;
}

/** What the page offers as `window.tarvo` when its address says `test=1`. */
export interface TestHandle {
  /** Nothing loads, moves or waits. */
  quiet(): boolean;
  /**
   * The middle of a node in pixels of the page, and whether it takes no touch yet; null when no such node is to be seen.
   */
  find(path: string): { x: number; y: number; isDeaf: boolean } | null;
  /** All buttons that a touch in their middle would reach now, the middle in pixels of the page. */
  buttons(): { path: string; x: number; y: number }[];
  /** All nodes that a touch in their middle would reach now. */
  reachable(): PageBox[];
  /** All nodes that show a picture now. */
  showing(frame: string): PageBox[];
  /** Pictures that should be seen now, and have not come. */
  missing(): string[];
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
