/*
 * Fills one row of the ranking, either with a player or with an invitation and its reward, and
 * answers the touches on it. The list reuses its cells, so show sets every part anew, and answers
 * that come late are checked against the row now shown. Portraits from the web wait for a separate
 * call of loadHead. A challenge goes out as a message, which the ranking window turns into a
 * conversation. The choice between medal and text is shared with that window.
 */
import { ConstDefine } from '@/core/const/ConstDefine';
import { windowID } from '@/core/const/windowID';
import { DataModelManager } from '@/core/model/DataModelManager';
import { setText } from '@/core/ui/setText';
import { UIManager } from '@/core/ui/UIManager';
import { FormatCoins2 } from '@/core/util/amounts';
import { host } from '@/core/util/host';
import { getSliptText } from '@/core/util/names';
import { HeadAtlasModel } from '@/core/widgets/HeadAtlasModel';
import { BoundComponent, type GameNode, registerComponent, Sprite } from '@/engine';
import { SNSReport } from '@/login/reports/SNSReport';
import { ReportType, ShareSubTypes } from '@/login/reports/SnsType';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import type { RankRow } from '@/player/RankingModel';
import { queryPlayerInfo } from '@/social/friends/profile';
import { challenge, findFriend } from './challenge';

/** Of what stands for a place. */
const SIZES = { number: 32, word: 21 };

/** Where the wins stand: beside the name, or below it where a row has a button. */
const winsAt = { beside: { x: 138, y: 0 }, below: { x: -98, y: -24 } };
const nameAbove = 22;

/** Places with a medal. */
const MEDALS = 3;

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
  _Prize!: GameNode;
  _PrizeCount!: GameNode;
  _Challenge!: GameNode;

  /**
   * Unset until the first call of show, whatever the type says; loadHead allows for that.
   */
  private row!: RankRow;
  /**
   * What the host calls the friend in this row; it is set just before the challenge button
   * appears.
   */
  private rival = '';

  /** `isGlobal` ranks everybody, else the player's friends. */
  show(row: RankRow, isGlobal: boolean): void {
    this.row = row;
    const { player, RankNum, ShowMyself } = row;
    this._Own.active = ShowMyself;
    // An invitation has no place to be honoured, so it passes undefined and gets its number as
    // text even among the first three.
    showPlace(this._Medal, this._Place, player ? RankNum : undefined, String(RankNum));
    setText(this._Name, getSliptText(player?.NickName ?? '', ConstDefine.NAME_MAX_LENGTH, true));
    setText(this._WinCount, String(player?.WeekWin ?? ''));
    this._Wins.active = !!player;
    this._Wins.position = isGlobal ? winsAt.beside : winsAt.below;
    this._Name.y = isGlobal ? 0 : nameAbove;
    this._Invite.active = this._Prize.active = !player;
    if (!player) {
      setText(
        this._PrizeCount,
        `x${FormatCoins2(DataModelManager.getModel('InviteGiftModel').getRewardsNum())}`,
      );
    }
    // A web address is left out here, so that a reused cell drops the portrait of its former
    // player at once.
    this.showHead(isPage(player?.Profile) ? '' : player?.Profile);
    // Hidden before the search, because findFriend calls back at once when the player's host id is
    // already known.
    this._Challenge.active = false;
    if (player && !isGlobal && !ShowMyself && host.isInstantGame()) {
      findFriend(player, (hostId) => {
        // By the time the answer comes the cell may be gone or show somebody else; the button
        // would then challenge the wrong friend.
        if (!this.isValid || player !== this.row.player) return;
        this.rival = hostId;
        this._Challenge.active = true;
      });
    }
  }

  /** Fetches the player's portrait from the web. Lists that are scrolled through do without. */
  loadHead(): void {
    const { player } = this.row ?? {};
    if (isPage(player?.Profile)) this.showHead(player?.Profile);
  }

  private showHead(portrait = ''): void {
    const head = this._Head.getComponent(Sprite);
    if (head) HeadAtlasModel.setPlayerHead(head, portrait);
  }

  _onRowTouchEnd(): void {
    const { player } = this.row;
    if (!player) return;
    const { Uin: uin, NickName: nickName, Profile: headUrl } = player;
    queryPlayerInfo({ uin, nickName, headUrl }, MirvoFacade.getCore().playerInfo);
  }

  _onChallengeTouchEnd(): void {
    challenge(this.rival);
  }

  _onInviteTouchEnd(): void {
    SNSReport.notifyReport(ReportType.ShareSnsType, ShareSubTypes.SST_Rank_Invite);
    UIManager.getInstance().ShowWindow(windowID.WindowID_InvitePresent);
  }
}

const isPage = (portrait = '') => portrait.includes('http');

/** A medal for the first places, else a text. */
export function showPlace(medal: GameNode, label: GameNode, place: number | undefined, text: string): void {
  // Places count from 1: place 3 takes the picture common/medal_3, place 4 is written out.
  const hasMedal = place !== undefined && place >= 1 && place <= MEDALS;
  medal.active = hasMedal;
  label.active = !hasMedal;
  const picture = medal.getComponent(Sprite);
  if (hasMedal && picture) picture.frame = `common/medal_${place}`;
  // One digit is enough for the large size: "12" is written at 32, "--" at 21.
  setText(label, text, /\d/.test(text) ? SIZES.number : SIZES.word);
}
registerComponent('RankItem', RankItem);
