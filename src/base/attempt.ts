let report: (error: unknown) => void = (error) => console.error(error);

/** Decides what becomes of an error that a callback of the game has thrown. */
export function onCallbackError(handler: (error: unknown) => void): void {
  report = handler;
}

/** Tells an error to the handler. */
export function reportError(error: unknown): void {
  report(error);
}

/** Runs a callback of the game. Its error is reported and stops nothing else of the frame. */
export function attempt(callback: () => void): void {
  try {
    callback();
  } catch (error) {
    report(error);
  }
}
