import { ConstDefine } from '@/core/const/ConstDefine';
import { host } from '@/core/util/host';
import { UITool } from '@/core/util/UITool';
import {
  Animation,
  Component,
  type GameNode,
  instantiate,
  type Prefab,
  registerComponent,
  resources,
  Sprite,
} from '@/engine';
import { colourIndex } from '../state/seatColour';
import { Chess } from '../token/Chess';
import { playThen } from '../token/playThen';
import type { Checkerboard } from './Checkerboard';

const { PlayerChessMaxNum, PlayerColor } = ConstDefine;

/** Seats in the middle of whose houses a light can shine. */
const LIGHTS = 4;

/** The tokens of all seats, and what stands over a seat as a whole. Lists go by seat, and by token within it. */
export class PlayerChess extends Component {
  /** A token; its root carries `Chess`. */
  ChessPrefab!: Prefab;

  playerChess: Chess[][] = [];
  /** The marks of the tokens that have come home; the small board has none. */
  arrivedSigns: (GameNode | null)[][] = [];
  /** The lights around the tokens' feet. */
  chessRound: Sprite[][] = [];

  private board!: Checkerboard;
  private chessRoot: GameNode[] = [];
  private playerState: (GameNode | null)[] = [];
  private chessArrive: (GameNode | null)[] = [];

  /** Makes the tokens. */
  init(board: Checkerboard): void {
    this.board = board;
    for (const [seat, root] of this.node.children.entries()) {
      const tokens = board.beginPos[seat]?.map((place, index) => {
        const node = instantiate(this.ChessPrefab);
        node.position = place;
        UITool.SetNodeLevel(node, 0);
        root.addChild(node);
        const chess = node.part(Chess);
        chess.Init(board, seat, index);
        return chess;
      });
      this.playerChess[seat] = tokens ?? [];
      this.chessRound[seat] = this.playerChess[seat].map(({ roundSprite }) => spriteOf(roundSprite));
      this.arrivedSigns[seat] = this.playerChess[seat].map((_, i) => root.find(`arrivedSigns/spr${i}`));
      this.playerState[seat] = root.getChildByName('playerState');
      this.chessRoot[seat] = root;
      root.active = false;
    }
    if (host.isInstantGame()) host.logEvent('play_game', 12, { custom_property: '1' });
  }

  getChess(seat: number, index: number): Chess | undefined {
    return this.playerChess[seat]?.[index];
  }

  getChessCount(seat: number): number {
    return this.playerChess[seat] ? PlayerChessMaxNum : 0;
  }

  /** The node in which a seat's tokens stand at home. */
  getChessRoot(seat: number): GameNode | null {
    return this.chessRoot[seat] ?? null;
  }

  /** Gives the tokens the colours of the match, and hides them. */
  resetPlayerChess(): void {
    const { gameModel, gameCtrl, node } = this.board;
    const first = gameCtrl?.getColorIndex() ?? 0;
    for (const [seat, tokens] of this.playerChess.entries()) {
      const colour = colourIndex(seat, first);
      for (const chess of tokens) {
        spriteOf(chess.aniSprite).frame = `match/${gameModel.chessUrl[colour]}`;
        spriteOf(chess.roundSprite).frame = `match/light_myturn_${PlayerColor[colour]}_playing`;
        chess.colorCount = colour;
        chess.ChessColor = seat;
        chess.ChessPlayerIndex = seat;
        chess.SetNoDisplay();
        chess.GridIndex = 0;
        chess.initCloseProtectiveCover();
      }
      this.chessArrive[seat] = node.find(`bg/UI_GamePanel_ChessArriveLightEffect/Arrive${colour}`);
    }
  }

  /** Lets a seat's tokens appear. */
  showChess(seat: number): void {
    const root = this.getChessRoot(seat);
    if (root) root.active = true;
    for (const chess of this.playerChess[seat] ?? []) {
      chess.SetDisplay();
      chess.GameStart();
    }
  }

  /** Lights a seat's house, for one of its tokens. */
  singleArrived(seat: number): void {
    playLight(this.chessArrive[seat]);
  }

  /** Lights all houses, and marks the seat whose last token has come home. */
  allArrived(seat: number): void {
    for (const [other, light] of this.chessArrive.slice(0, LIGHTS).entries()) {
      const mark = light?.getChildByName('lan3');
      if (mark) mark.active = other === seat;
      playLight(light, 'FX_qipantiaodong');
    }
  }

  /** Shows a picture over a seat: its place (`isRank`) or what became of it. An unknown one changes nothing. */
  updatePlayerStateImage(seat: number, name: string, _isRank = false): void {
    const root = this.chessRoot[seat];
    const state = this.playerState[seat];
    const sprite = state?.getChildByName('Sprite')?.getComponent(Sprite);
    if (!root || !state || !sprite) return;
    root.active = true;
    state.active = true;
    const frame = resources.findFrame(`match/${name}`);
    if (frame) sprite.spriteFrame = frame;
  }

  hidePlayerState(): void {
    for (const state of this.playerState) if (state) state.active = false;
  }
}

const spriteOf = (node: GameNode) => node.part(Sprite);

/** Shows a light until its clip has ended. */
function playLight(light: GameNode | null | undefined, clip?: string): void {
  const animation = light?.getComponent(Animation);
  if (!light || !animation) return;
  light.active = true;
  playThen(animation, clip ?? animation.defaultClip, () => {
    light.active = false;
  });
}

registerComponent('PlayerChess', PlayerChess);
