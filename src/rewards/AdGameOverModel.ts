/** The rewarded advertisement after an online match. */
class AdGameOver {
  /** The game server's leave to watch it; empty when there is none. */
  token = '';

  /** Forgets the last match. */
  clearMsgInfo(): void {
    this.token = '';
  }
}

const model = new AdGameOver();

export const AdGameOverModel = { getInstance: () => model };
