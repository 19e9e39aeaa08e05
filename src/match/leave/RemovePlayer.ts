import { ConstDefine, PLAYER_TYPE } from '@/core/const/ConstDefine';
import { PlayerStates } from '@/core/const/PublicEnum';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { UIBaseWindow } from '@/core/ui/UIBaseWindow';
import { UIManager } from '@/core/ui/UIManager';
import { getSliptText } from '@/core/util/names';
import { registerComponent } from '@/engine';
import { SNSReport } from '@/login/reports/SNSReport';
import { LocalSubTypes, ReportType } from '@/login/reports/SnsType';
import { textOf } from '@/text';
import type { GameInfoModel } from '../state/GameInfoModel';
import type { PlayerInfoItem } from '../state/PlayerInfoItem';
import type { PlayerInfoModel } from '../state/PlayerInfoModel';
import { seatColour } from '../state/seatColour';
import type { RemoveRow } from './RemoveRow';

declare module '@/core/const/windowID' {
  interface WindowArgs {
    WindowID_LeavePanel: [game: GameInfoModel, roster: PlayerInfoModel];
  }
}

const { PS_Win, PS_Leave } = PlayerStates;

/** So many people stay in a game. */
const LEAST_PERSONS = 2;

const isPerson = ({ playerType }: PlayerInfoItem) => playerType === PLAYER_TYPE.PT_NORMAL;
const isPlaying = ({ playerState }: PlayerInfoItem) => playerState !== PS_Win && playerState !== PS_Leave;

/** Lists the players of a local game, and takes one of them out of it. */
export class RemovePlayer extends UIBaseWindow {
  rows!: RemoveRow[];

  override get isPassing(): boolean {
    return true;
  }

  override ShowWindow([game, roster]: readonly [GameInfoModel, PlayerInfoModel]): void {
    super.ShowWindow();
    const players = Array.from({ length: game.playerNum }, (_, index) =>
      roster.getPlayer(roster.GetLocalSeatFrom(index, game.playerNum)),
    );
    const persons = players.filter((player) => player && isPerson(player) && isPlaying(player)).length;
    for (const [index, row] of this.rows.entries()) {
      const player = players[index];
      row.node.active = player !== undefined;
      if (!player) continue;
      const name = getSliptText(player.nickName, ConstDefine.NAME_MAX_LENGTH, true);
      const canGo = isPlaying(player) && (!isPerson(player) || persons > LEAST_PERSONS);
      row.show(name, seatColour(player.seatId), canGo ? () => this.leaveBtn(player) : undefined);
    }
  }

  /** Removes a player after a question. The game goes on meanwhile: he may finish it. */
  private leaveBtn(player: PlayerInfoItem): void {
    UIManager.getInstance().alertTips({
      text: textOf('label_text.Game_local_Remove_comfirm'),
      is_double: true,
      isLoss: true,
      cancel_cb: () => this.close(),
      confirom_cb: () => {
        this.close();
        if (player.playerState !== PS_Win) {
          const exit = { localseatID: player.seatId, isFinishedGame: false };
          MessageCenter.sendMessage(MessageIDS.MsgID_OnOtherExit, exit);
        }
        SNSReport.notifyReport(ReportType.LocalSnsType, LocalSubTypes.LST_RemovePlayer);
      },
    });
  }
}

registerComponent('RemovePlayer', RemovePlayer);
