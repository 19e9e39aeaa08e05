import { type TCMD_NOTIFY_SETTLE_RESULT, TLV_TYPE } from '@/protocol/logic';

/** The rewarded advertisement after an online match. */
class AdGameOver {
  /** The game server's leave to watch it; empty when there is none. */
  token = '';

  /** Takes the leave from the settlement of a match. */
  handleTLVInfo({ TLVInfo }: InstanceType<typeof TCMD_NOTIFY_SETTLE_RESULT>): void {
    const unit = TLVInfo.tvalue.find(({ Type }) => Type.tvalue === TLV_TYPE.EM_DOWN_TLV_SETTLE_AD_INFO);
    if (unit) this.token = unit.Value.SettleADInfo.Token.tvalue;
  }

  /** Forgets the last match. */
  clearMsgInfo(): void {
    this.token = '';
  }
}

const model = new AdGameOver();

export const AdGameOverModel = { getInstance: () => model };
