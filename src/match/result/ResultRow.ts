import { PLAYER_TYPE } from '@/core/const/ConstDefine';
import { FormatCoins2 } from '@/core/util/amounts';
import { HeadAtlasModel } from '@/core/widgets/HeadAtlasModel';
import { Component, type GameNode, type Label, type Sprite } from '@/engine';
import { textOf } from '@/text';
import type { PlayerInfoItem } from '../state/PlayerInfoItem';
import { seatColour } from '../state/seatColour';
import type { ResultLine } from './lines';

/** Width and height of a row, and the room below it. */
export const ROW = { width: 580, height: 96, gap: 8 };

/** Middle of the verdict, and the name's room. */
export const VERDICT_X = 206;
export const NAME_WIDTH = 244;
/** Taken from both where a button stands at the end of the row. */
const BUTTON_WIDTH = 70;
/** The player's own row has no button: his prize is the largest figure of the result, with room for something below. */
const own = { x: 184, prize: 1.36, height: 132, up: 28, down: -30 };

/** One player in a result window. */
export class ResultRow extends Component {
  // The parts of the prefab
  card!: Sprite;
  medal!: Sprite;
  portrait!: Sprite;
  frame!: Sprite;
  nickName!: Label;
  /** Captures made and suffered. */
  pickNum!: Label;
  beKickedNum!: Label;
  /** The place in words, or the coins won. */
  ranking!: Label;
  money!: Label;
  coin!: GameNode;
  /** Holds both. */
  verdict!: GameNode;
  /** Joins the row with the one above to a team. */
  pair!: GameNode;
  teamFlag!: Sprite;
  teamLetter!: Sprite;

  /** Makes room for a button at the end of the row, or takes it back. */
  set hasButton(has: boolean) {
    const room = has ? BUTTON_WIDTH : 0;
    this.verdict.x = VERDICT_X - room;
    this.nickName.node.width = NAME_WIDTH - room;
  }

  /** Makes the coins stand out that the player himself has won, or no longer. */
  set isOwnPrize(isOwn: boolean) {
    this.verdict.scale = isOwn ? own.prize : 1;
    if (isOwn) this.verdict.x = own.x;
  }

  /** Puts something below the verdict in the player's own row, or takes it away. */
  setExtra(extra?: GameNode): void {
    this.node.height = this.card.node.height = extra ? own.height : ROW.height;
    this.verdict.y = extra ? own.up : 0;
    if (!extra) return;
    this.verdict.x = own.x;
    this.node.addChild(extra);
    extra.position = { x: own.x, y: own.down };
    extra.active = true;
  }

  show({ player, place, verdict, isMarked, team }: ResultLine): void {
    this.card.frame = isMarked ? 'common/card_own' : 'common/card';
    this.medal.node.active = place !== undefined;
    if (place) this.medal.frame = `common/medal_${place}`;
    this.showPlayer(player);
    const isCoins = typeof verdict === 'number';
    this.ranking.node.active = !isCoins;
    this.money.node.active = this.coin.active = isCoins;
    if (isCoins) this.money.text = `+${FormatCoins2(verdict)}`;
    else this.ranking.text = textOf(verdict);
    this.pair.active = team !== undefined;
    if (team === undefined) return;
    this.teamFlag.frame = `match/img_team_bg${team}_playing`;
    this.teamLetter.frame = `match/img_team_${team === 1 ? 'a' : 'b'}_playing`;
  }

  private showPlayer(player?: PlayerInfoItem): void {
    this.nickName.text = player?.nickName ?? '';
    this.pickNum.text = String(player?.KickCount ?? 0);
    this.beKickedNum.text = String(player?.BeKickedCount ?? 0);
    if (player) this.frame.frame = `common/frame_${seatColour(player.seatId)}`;
    if (player?.playerType === PLAYER_TYPE.PT_ROBOT) this.portrait.frame = 'match/img_avatar_robert';
    else HeadAtlasModel.setPlayerHead(this.portrait, player?.headUrl ?? '', player?.playerUin);
  }
}

/** Shows a list from its first row on, and hides the rows that it does not need. */
export function showLines(rows: readonly ResultRow[], lines: readonly ResultLine[]): void {
  for (const [index, row] of rows.entries()) {
    const line = lines[index];
    row.node.active = line !== undefined;
    if (line) row.show(line);
  }
}
