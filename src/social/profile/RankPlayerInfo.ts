import { ConstDefine } from '@/core/const/ConstDefine';
import type { PersonalInfoSummary } from '@/core/session/PersonalInfoModel';
import { setText } from '@/core/ui/setText';
import { UIBaseWindow } from '@/core/ui/UIBaseWindow';
import { FormatCoins2 } from '@/core/util/amounts';
import { getSliptText } from '@/core/util/names';
import { type GameNode, registerComponent } from '@/engine';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { EM_INFO_BIT_FLAG } from '@/protocol/lobby/personalInfo';
import { levelText, totals } from './statistics';
import { writeTiles } from './Tile';

interface Player {
  Uin: number;
  NickName: string;
  Profile: string;
  AccountType?: number;
  OpenID?: string;
}

declare module '@/core/const/windowID' {
  interface WindowArgs {
    /** Who, and what the card points at. */
    WindowID_RankPlayerInfo: [player: Player, anchor: GameNode];
  }
}

const ANY_CLIENT = -1;
/** From the anchor's middle to that of the card. */
const DISTANCE = 210;
/** From the card's middle to its pointer. */
const POINTER = 141;
/** Between the card and the side of the window. */
const MARGIN = 12;

const { EM_INFO_BEAN, EM_INFO_GAME_STATIS, EM_INFO_NICK_PROFILE } = EM_INFO_BIT_FLAG;

/** A small card about a player, over the seat that was touched. */
export class RankPlayerInfo extends UIBaseWindow {
  _Card!: GameNode;
  _Pointer!: GameNode;
  _Name!: GameNode;
  _Level!: GameNode;
  _Coins!: GameNode;
  _Totals!: GameNode;

  private player?: Player;

  override ShowWindow([player, anchor]: [Player, GameNode], callback?: (window: GameNode) => void): void {
    super.ShowWindow(undefined, callback);
    this.player = player;
    this._Card.active = false;
    this.place(anchor);
    const { Uin, NickName, Profile, AccountType, OpenID = '' } = player;
    const asked = {
      playerUin: Uin,
      AccountType: AccountType ?? MirvoFacade.getCore().playerInfo.accounttype,
      ClientType: ANY_CLIENT,
      nickName: NickName,
      headUrl: Profile,
      OpenID,
    };
    const parts = EM_INFO_BEAN | EM_INFO_GAME_STATIS | EM_INFO_NICK_PROFILE;
    MirvoFacade.getHallManager().queryTarvoPersonalInfo(parts, asked, (result, info) => {
      if (!this.isValid || player !== this.player) return;
      this.fill(result === 0 && info?.Result === 0 ? info : undefined);
    });
  }

  /** Without an answer the card says only who it is. */
  private fill(info?: PersonalInfoSummary): void {
    const name = info?.NickName || this.player?.NickName || '';
    setText(this._Name, getSliptText(name, ConstDefine.NAME_MAX_LENGTH));
    setText(this._Level, info ? levelText(info.Score) : '');
    setText(this._Coins, info ? FormatCoins2(info.Bean) : '');
    writeTiles(this._Totals, info ? totals(info) : []);
    this._Card.active = true;
  }

  /** Above what it is about, or below where there is no room; its pointer stays at it. */
  private place(anchor: GameNode): void {
    const seat = anchor.middle;
    const { x, y } = this.node.toLocal(seat.x, seat.y);
    const isAbove = y < 0;
    const room = (this.node.width - this._Card.width) / 2 - MARGIN;
    this._Card.setPosition(Math.max(-room, Math.min(room, x)), y + (isAbove ? DISTANCE : -DISTANCE));
    this._Pointer.setPosition(x - this._Card.x, isAbove ? -POINTER : POINTER);
    this._Pointer.scaleY = isAbove ? 1 : -1;
  }
}

registerComponent('RankPlayerInfo', RankPlayerInfo);
