import { PlayerStates } from '@/core/const/PublicEnum';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { toast } from '@/core/ui/toast';
import { UIManager } from '@/core/ui/UIManager';
import { world } from '@/engine';
import { textOf } from '@/text';
import type { Checkerboard } from '../board/Checkerboard';
import type { KickBeanEvent } from '../board/records';
import type { GameInfoModel } from '../state/GameInfoModel';

declare module '@/core/event/MessageIDS' {
  interface EventPayloads {
    /** Coins change hands with a capture: the captor's and the victim's server seat, and what the victim has left. */
    EventKickBean: [captor: number, victim: number, left: number];
    /** A seat is out with a place; without one it gets the last that is free. */
    ShowPlayerRank: [seat: number, rank?: number];
  }
}

const Result = { paid: 0, outOfCoins: 1 };

/** Captures cost coins. */
export const EventKickBean = {
  DisposeEvent(board: Checkerboard, _seat: number, { Num, KickBean }: KickBeanEvent): void {
    const { gameModel, playerModel } = board;
    for (const { KickPlayer, KickedPlayer, CostResult, AfterBean } of KickBean.tvalue.slice(0, Num.tvalue)) {
      if (CostResult.tvalue === Result.paid) {
        fillPools(gameModel, playerModel.getPlayerWinCount() > 0);
        MessageCenter.sendMessage(MessageIDS.MsgID_EventKickBean, [
          KickPlayer.tvalue,
          KickedPlayer.tvalue,
          AfterBean.tvalue,
        ]);
      } else if (CostResult.tvalue === Result.outOfCoins) {
        const victim = playerModel.GetLocalSeatFrom(KickedPlayer.tvalue, gameModel.playerNum);
        if (victim < 0) continue;
        if (victim === 0) askToStay(board);
        else tellWhoIsOut(board, victim);
        MessageCenter.sendMessage(MessageIDS.MsgID_ShowPlayerRank, [victim], false);
      }
    }
  },
};

/** After the first winner, all coins go to the second pool. */
function fillPools(gameModel: GameInfoModel, isFirstPoolWon: boolean): void {
  const { firstPoolBean, secondPoolBean } = gameModel;
  gameModel.secondPoolAllBean += secondPoolBean;
  if (isFirstPoolWon) gameModel.secondPoolAllBean += firstPoolBean;
  else gameModel.firstPoolAllBean += firstPoolBean;
}

function askToStay({ playerModel }: Checkerboard): void {
  playerModel.setPlayerState(0, PlayerStates.PS_Watching_Lose, 0, false);
  const question = {
    mainText: textOf('AlertText.Kicked_Player_Game_Lose'),
    confirmText: textOf('AlertText.No_Operation_ConfirmText'),
    cancelText: textOf('AlertText.No_Operation_CancelText'),
    cancelCallback: () => playerModel.ExitGame(),
  };
  // Between two the match ends with it: he is to read why all the same.
  const request = { id: windowID.WindowID_Alert, args: question, isPassing: false };
  const parent = world.scene?.findDeep('TopUI');
  UIManager.getInstance().insist({ ...request, parent }, (other) => other?.mainText === question.mainText);
}

function tellWhoIsOut({ playerModel }: Checkerboard, seat: number): void {
  const player = playerModel.getPlayer(seat);
  if (!player) return;
  const hintText = textOf('Tips.Kick_Player_No_Reward_Tips', { name: player.nickName });
  toast(hintText);
}
