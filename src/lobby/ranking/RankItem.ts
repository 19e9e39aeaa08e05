import { ConstDefine } from '@/core/const/ConstDefine';
import { windowID } from '@/core/const/windowID';
import { setText } from '@/core/ui/setText';
import { UIManager } from '@/core/ui/UIManager';
import { getSliptText } from '@/core/util/names';
import { queryPlayerInfo } from '@/core/util/PublicFunction';
import { HeadAtlasModel } from '@/core/widgets/HeadAtlasModel';
import { BoundComponent, type GameNode, registerComponent, Sprite } from '@/engine';
import { SNSReport } from '@/login/reports/SNSReport';
import { ReportType, ShareSubTypes } from '@/login/reports/SnsType';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import type { RankRow } from '@/player/RankingModel';

/** Of what stands for a place. */
const SIZES = { number: 32, word: 21 };

/** Places with a medal. */
export const MEDALS = 3;

/** A place in the ranking, or an invitation to fill it. */
export class RankItem extends BoundComponent {
  _Own!: GameNode;
  _Medal!: GameNode;
  _Place!: GameNode;
  _Head!: GameNode;
  _Name!: GameNode;
  _Wins!: GameNode;
  _WinCount!: GameNode;
  _Invite!: GameNode;

  private row!: RankRow;

  show(row: RankRow): void {
    this.row = row;
    const { player, RankNum, ShowMyself } = row;
    this._Own.active = ShowMyself;
    showPlace(this._Medal, this._Place, player ? RankNum : undefined, String(RankNum));
    setText(this._Name, getSliptText(player?.NickName ?? '', ConstDefine.NAME_MAX_LENGTH, true));
    setText(this._WinCount, String(player?.WeekWin ?? ''));
    this._Wins.active = !!player;
    this._Invite.active = !player;
    const head = this._Head.getComponent(Sprite);
    if (head) HeadAtlasModel.setPlayerHead(head, player?.Profile ?? '');
  }

  _onRowTouchEnd(): void {
    const { player } = this.row;
    if (!player) return;
    const { Uin: uin, NickName: nickName, Profile: headUrl } = player;
    queryPlayerInfo({ uin, nickName, headUrl }, MirvoFacade.getCore().playerInfo);
  }

  _onInviteTouchEnd(): void {
    SNSReport.notifyReport(ReportType.ShareSnsType, ShareSubTypes.SST_Rank_Invite);
    UIManager.getInstance().ShowWindow(windowID.WindowID_InvitePresent);
  }
}

/** A medal for the first places, else a text. */
export function showPlace(medal: GameNode, label: GameNode, place: number | undefined, text: string): void {
  const hasMedal = place !== undefined && place >= 1 && place <= MEDALS;
  medal.active = hasMedal;
  label.active = !hasMedal;
  const picture = medal.getComponent(Sprite);
  if (hasMedal && picture) picture.frame = `common/medal_${place}`;
  setText(label, text, /\d/.test(text) ? SIZES.number : SIZES.word);
}
registerComponent('RankItem', RankItem);
