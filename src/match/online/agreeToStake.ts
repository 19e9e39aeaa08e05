import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { UIManager } from '@/core/ui/UIManager';
import { FormatCoins2 } from '@/core/util/amounts';
import { getSource, sourceOf } from '@/social/invite/sources';
import { textOf } from '@/text';
import type { Party } from '../state/PartyModel';

/** Others have chosen what is played, and for how much: the player sees it before he comes, and says yes or no. */
export function agreeToStake(
  { play, isTeam, stake }: Pick<Party, 'play' | 'isTeam' | 'stake'>,
  agreed: () => void,
  declined: () => void,
): void {
  if (stake === 0) {
    agreed();
    return;
  }
  const windows = UIManager.getInstance();
  windows.hideLoading(true);
  windows.alertTips({
    text: textOf('AlertText.Join_For_Stake', {
      game: getSource(sourceOf(play, !isTeam), {}),
      num: FormatCoins2(stake),
    }),
    is_double: true,
    confirom_cb: () => {
      // He is on his way again.
      MessageCenter.sendMessage(MessageIDS.MsgID_MatchGame, undefined, false);
      agreed();
    },
    cancel_cb: declined,
  });
}
