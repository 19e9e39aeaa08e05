import { UISoundManager } from '@/core/audio/UISoundManager';
import { AudioEffectName } from '@/core/const/AudioEffectName';
import { ConstDefine } from '@/core/const/ConstDefine';
import { Status } from '@/core/const/PublicEnum';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { UITool } from '@/core/util/UITool';
import { Animation, Button, Component, type GameNode, instantiate, type Prefab, type Touch } from '@/engine';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import type { Checkerboard } from '../board/Checkerboard';
import '../guide/ClassicGuideModel';
import { ChessAnimation } from './ChessAnimation';
import { playThen, stopClip } from './playThen';

declare module '@/core/event/MessageIDS' {
  interface EventPayloads {
    /** The player has chosen this token of the seat that is on turn. */
    MsgID_MoveChess: { chessIndex: number };
    /** The tokens have appeared in their bases. */
    RuChangAniFinished: 0;
  }
}

const LAST_TOKEN = ConstDefine.PlayerChessMaxNum - 1;

/** One token of a seat: where it is, what it may do, and how it shows that. */
export class Chess extends Component {
  /** What shines around it. */
  lightPrefab!: Prefab;
  /** Path index at which the current move began. */
  BeginMoveIndex = 0;
  checkerBoard!: Checkerboard;
  /** The owner's seat, also as the key of groups on a square, and as the index in the roster. */
  seatId = 0;
  ChessColor = 0;
  ChessPlayerIndex = 0;
  /** 0 to 3 within the seat. */
  SelfIndex = 0;
  /** Index into `PlayerColor`. */
  colorCount = 0;
  CurrentStatus: Status = Status.Inactive;
  /** 1 while the seat's shield is on, also where the token does not show it. */
  ProtectiveCoverSwitch = 0;

  ani!: Animation;
  aniNode!: GameNode;
  button!: Button;
  /** Scaled and shifted where tokens share a square. */
  spriteNode!: GameNode;
  /** The token's picture, the light around its foot, and its smoke. */
  aniSprite!: GameNode;
  roundSprite!: GameNode;
  smokeNode!: GameNode;
  /** Absent until the token shines for the first time: many never do, and a match begins sooner. */
  light: Animation | null = null;
  protectiveCover: GameNode | null = null;
  shieldAni: Animation | null = null;

  readonly playerModel = DataModelManager.getModel('PlayerInfoModel');
  readonly gameModel = DataModelManager.getModel('GameInfoModel');
  readonly guideModel = DataModelManager.getModel('ClassicGuideModel');

  private gridIndex = 0;

  /** The place on the seat's path, from 0; it never passes the arrival square. */
  get GridIndex(): number {
    return this.gridIndex;
  }
  set GridIndex(index: number) {
    this.gridIndex = Math.min(index, this.gameModel.playerMaxGrid - 1);
    if (this.gridIndex === 0) this.BeginMoveIndex = 0;
  }

  /** Makes the token one of a seat; works before the node is in the scene. */
  Init(board: Checkerboard, seat: number, index: number): void {
    this.checkerBoard = board;
    this.seatId = seat;
    this.SelfIndex = index;
    this.button = this.node.part(Button);
    this.spriteNode = this.node.child('Node');
    this.aniNode = this.node.child('Node/ChessAnim');
    this.ani = this.aniNode.part(Animation);
    this.aniSprite = this.node.child('Node/ChessAnim/Sprite');
    this.roundSprite = this.node.child('Node/ChessAnim/Round');
    this.smokeNode = this.node.child('Node/ChessAnim/yan1_00000');
    this.protectiveCover = this.node.find('Node/ChessAnim/Props_Shield');
    this.shieldAni = this.protectiveCover?.getComponent(Animation) ?? null;
    for (const animation of this.node.getComponentsInChildren(ChessAnimation)) animation.init(this, board);
    this.CanNotClick();
    if (this.protectiveCover) this.protectiveCover.active = false;
    this.node.on('click', this.choose, this);
  }

  /** A finger covers several tokens where they stand close together: it means the nearest one. */
  private choose(_button: Button, touch: Touch): void {
    const distance = ({ node }: Chess) => {
      const { x, y } = node.middle;
      return Math.hypot(x - touch.x, y - touch.y);
    };
    const nearest = this.checkerBoard
      .getPlayerChess(this.seatId)
      .filter((chess) => chess.button.interactable)
      .reduce<Chess>((best, chess) => (distance(chess) < distance(best) ? chess : best), this);
    MessageCenter.sendMessage(MessageIDS.MsgID_MoveChess, { chessIndex: nearest.SelfIndex });
    this.guideModel.hideTips(0);
    this.playerModel.AIDiceControl = -1;
  }

  /** Appears in the base; the last token of this device's player tells that the match can begin. */
  GameStart(): void {
    if (this.gameModel.reconnectState) return;
    if (this.seatId !== 0 || this.SelfIndex !== LAST_TOKEN) {
      this.ani.play('UI_Chess_ruchang');
      return;
    }
    playThen(this.ani, 'UI_Chess_ruchang', () => {
      this.ani.play('UI_Chess_ziji');
      MessageCenter.sendMessage(MessageIDS.MsgID_RuChangAniFinished, 0, false);
    });
  }

  /** May be chosen; shows it, unless the server plays for the player. */
  CanClick(_seat: number, recentre = false): void {
    this.button.interactable = true;
    if (this.checkerBoard.localPlayerView.isTrust) return;
    this.ani.play('UI_BlueChessBreath');
    this.roundSprite.active = true;
    this.SetSpriteScale(1);
    if (recentre) this.SetSpritePosition();
    UITool.SetNodeLevel(this.node, 30);
  }

  CanNotClick(): void {
    this.button.interactable = false;
    this.ani.stop('UI_BlueChessBreath');
    this.node.scale = 1;
    this.aniSprite.scale = 1;
    this.roundSprite.active = false;
  }

  // The shield

  /** Raises the shield; it is seen on tokens that can be captured. */
  OpenProtectiveCover(): void {
    const { protectiveCover, shieldAni, gameModel, playerModel } = this;
    if (!protectiveCover || !shieldAni) return;
    this.ProtectiveCoverSwitch = 1;
    if (this.CurrentStatus !== Status.Active || this.GridIndex >= gameModel.playerMaxGrid - 1) return;
    const player = playerModel.getPlayer(gameModel.CurSeat);
    if (player) player.PlayerRound = playerModel.GameRound;
    protectiveCover.active = true;
    UISoundManager.getInstance().playEffect(AudioEffectName.Effect_prop_defend);
    playThen(shieldAni, 'Props_Shield_Appear', () => shieldAni.play('Props_Shield'));
  }

  CloseProtectiveCover(): void {
    const { protectiveCover, shieldAni } = this;
    this.ProtectiveCoverSwitch = 0;
    if (!protectiveCover?.active || !shieldAni) return;
    playThen(shieldAni, 'Props_Shield_ENDAppear', () => {
      protectiveCover.active = false;
    });
  }

  /** Drops the shield without showing it. */
  initCloseProtectiveCover(): void {
    this.ProtectiveCoverSwitch = 0;
    this.hideShield();
  }

  private hideShield(): void {
    if (!this.protectiveCover || !this.shieldAni) return;
    stopClip(this.shieldAni);
    this.protectiveCover.active = false;
  }

  // Looks

  /** Shines after a capture, or because it is safe. */
  shine(clip: 'FX_shouji' | 'FX_safe'): void {
    if (!this.light) {
      const node = instantiate(this.lightPrefab);
      this.node.addChild(node);
      this.light = node.part(Animation);
    }
    this.light.play(clip);
  }

  /** Stops everything that the token does, and shows it at rest. */
  ResetAni(): void {
    stopClip(this.ani);
    this.node.stopAllActions();
    const { aniSprite } = this;
    aniSprite.scale = 1;
    aniSprite.setPosition(0, 0);
    aniSprite.rotation = 0;
    aniSprite.anchorY = 0;
    if (this.light) {
      stopClip(this.light);
      this.light.node.opacity = 0;
    }
    this.smokeNode.opacity = 0;
    this.roundSprite.active = false;
    this.hideShield();
  }

  SetSpriteNode(): void {
    this.SetSpriteScale(1);
    this.SetSpritePosition();
  }

  SetSpriteScale(scale: number): void {
    this.spriteNode.scale = scale;
  }

  SetSpritePosition(): void {
    this.spriteNode.setPosition(0, 0);
  }

  // Status

  SetInactive(): void {
    this.node.active = true;
    this.CurrentStatus = Status.Inactive;
  }

  SetActive(): void {
    this.node.active = true;
    this.CurrentStatus = Status.Active;
  }

  SetArrived(): void {
    this.node.active = true;
    this.CurrentStatus = Status.Arrived;
    this.CloseProtectiveCover();
  }

  /** Captured, and on the way home. */
  SetCallback(): void {
    this.CurrentStatus = Status.Callback;
  }

  SetDisplay(): void {
    this.node.active = true;
  }

  SetNoDisplay(): void {
    MirvoFacade.getLogger().debug('SetNoDisplay seat = %d token = %d', this.seatId, this.SelfIndex);
    this.node.active = false;
  }

  override onDestroy(): void {
    this.node.stopAllActions();
  }
}
