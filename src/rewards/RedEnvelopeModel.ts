/** The red envelopes that players share. The servers fill them. */
export const RedEnvelopeModel = {
  /** Asks how many are left to share and to open. */
  reqQueryRedEvnelopeInfo(): void {},
};
