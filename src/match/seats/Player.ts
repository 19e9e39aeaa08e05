import { ConstDefine } from '@/core/const/ConstDefine';
import { DataModelManager } from '@/core/model/DataModelManager';
import { setFrame } from '@/core/ui/setFrame';
import { setText } from '@/core/ui/setText';
import { labelMaxWidth } from '@/core/util/names';
import { application, type GameNode, Label, Layout, registerComponent } from '@/engine';
import '@/match/online/services';
import { PlayerLevelCfgModel } from '@/player/PlayerLevelCfgModel';
import { textOf } from '@/text';
import { SECOND } from '../dice/Die';
import { ShowDice } from '../dice/ShowDice';
import type { PlayerInfoItem } from '../state/PlayerInfoItem';
import { isAtLeft } from '../state/sides';
import { BOX, tableLayout } from '../state/tableLayout';
import { profileOf } from './profileOf';
import { SeatContact } from './SeatContact';
import { SeatView } from './SeatView';

/** Widths of the dice box, for one die and for two. */
const boxWidth = { narrow: 96, wide: 96 + SECOND };

/** How much is still seen of who has left. */
const LEFT = 90;

/** Least width of the level's badge, and its room beside the text. */
const LEVEL = { least: 84, around: 26 };

/** Greatest widths of a name. */
const nameWidth = { computer: 250, team: 160, small: 140, others: 190 };
/**
 * Where a name begins, and its room: above and below the board it ends at the middle, where it meets that of the other
 * side, and beside it at the board's edge.
 */
const namePlace = {
  tall: { x: BOX - 46, room: 168 },
  wide: { x: BOX - 68, room: 128 },
  /** The name of the near neighbour stands at the height of the button for gifts. */
  besideGift: { x: BOX - 48, room: 108 },
};
const NAME_SIZE = 26;
/** The other near seat. */
const NEIGHBOUR = 3;

/** A player at a board for four: portrait, name, level and dice box. */
export class Player extends SeatView {
  _NameNode!: GameNode;
  _PlayerIcon!: GameNode;
  _level!: GameNode;
  _levelLabel!: GameNode;
  /** The dice box, which always stands there, and the one that holds the die on turn. */
  _DiceHome!: GameNode;
  _DiceBg!: GameNode;
  _ShowDice!: GameNode;
  _Ready!: GameNode;
  /** Lies over the portrait of who has left his partner. */
  _Left!: GameNode;
  _TeamSign!: GameNode;
  _SignFlag!: GameNode;

  private readonly gameModel = DataModelManager.getModel('GameInfoModel');

  /** The time left to the seat, and its last rolls. */
  get showDice(): ShowDice {
    return this._ShowDice.part(ShowDice);
  }

  override onLoad(): void {
    super.onLoad();
    application.on('resize', this.placeName, this);
  }

  override init(player: PlayerInfoItem): void {
    super.init(player);
    this.showDice.Init(player.seatId, this.gameModel.gameCtrl);
    this.mirror(player.seatId);
    this._TeamSign.active = false;
    this._Ready.active = player.isReady;
    this._Left.active = player.hasLeft;
    this._headimg.opacity = player.hasLeft ? LEFT : 255;
    this.showName(player.nickName);
    this._level.active = this.gameModel.isOnlineGame();
    if (this._level.active) this.updatePlayerInfo();
    this.getComponent(SeatContact)?.meet(player);
  }

  /** Turns the layout for the right side over, and back again what has to be read. */
  private mirror(seat: number): void {
    const side = isAtLeft(seat) ? 1 : -1;
    this.node.scaleX = side;
    const ring = this.showDice.showSprite.node;
    const time = this.showDice.showTime.node;
    for (const node of [
      this._NameNode,
      this._PlayerIcon,
      this._level,
      this._TeamSign,
      this._Ready,
      ring,
      time,
    ]) {
      node.scaleX = side;
    }
    this._NameNode.anchorX = isAtLeft(seat) ? 0 : 1;
  }

  private showName(name: string): void {
    const { gameModel } = this;
    const width = gameModel.isComputerGame()
      ? nameWidth.computer
      : gameModel.isTeamUp()
        ? nameWidth.team
        : gameModel.isMiniGame()
          ? nameWidth.small
          : nameWidth.others;
    const label = this._PlayerName1.part(Label);
    label.size = NAME_SIZE;
    labelMaxWidth(label, name, width);
    this.placeName();
  }

  private placeName(): void {
    const isWide = tableLayout().board > 1;
    const hasGift = this.gameModel.isOnlineGame() && this.playerInfo?.seatId === NEIGHBOUR;
    const { x, room } = namePlace[isWide ? (hasGift ? 'besideGift' : 'wide') : 'tall'];
    const label = this._PlayerName1.part(Label);
    this._NameNode.x = x;
    label.size = NAME_SIZE;
    label.size = NAME_SIZE * Math.min(1, room / label.textWidth);
    this._NameNode.getComponent(Layout)?.updateLayout();
  }

  /** Shows the player's level; the hall is asked where the table does not know his experience. */
  updatePlayerInfo(): void {
    const player = this.playerInfo;
    if (!player) return;
    this.showLevel(player.allExp);
    if (player.allExp > 0) return;
    profileOf(player, ({ Score }) => {
      if (this.isValid && player === this.playerInfo) this.showLevel(Score);
    });
  }

  private showLevel(experience: number): void {
    const level = PlayerLevelCfgModel.getPlayerShowData(experience)?.level;
    setText(this._levelLabel, `${textOf('label_text.PersonalInfo_Level')}${level ?? ''}`);
    this._level.width = Math.max(LEVEL.least, this._levelLabel.width + LEVEL.around);
  }

  override updateView(colour: number): void {
    super.updateView(colour);
    const word = ConstDefine.PlayerColor[colour];
    setFrame(this._level, `common/level_${word}`);
    setFrame(this._DiceHome, `common/dicebox_${word}`);
    setFrame(this._DiceBg, `common/dicebox_${word}`);
    if (!this.playerInfo) return;
    this.showDice.Init(this.playerInfo.seatId, this.gameModel.gameCtrl);
    this.showDice.ResetData();
  }

  override showTurn(isOnTurn: boolean): void {
    super.showTurn(isOnTurn);
    this._DiceBg.active = isOnTurn;
    this._ShowDice.active = isOnTurn;
  }

  /** Makes room for the second die of a doubled roll, or takes it back. */
  ChangeDiceBgSize(isWide: boolean): void {
    this._DiceBg.width = isWide ? boxWidth.wide : boxWidth.narrow;
  }

  /** Shows the team of a two-against-two game, 1 or 2. */
  showTeam(team: number): void {
    setFrame(this._TeamSign, `match/img_team_bg${team}_playing`);
    setFrame(this._SignFlag, `match/img_team_${team === 1 ? 'a' : 'b'}_playing`);
    this._TeamSign.active = true;
  }
}

registerComponent('Player', Player);
