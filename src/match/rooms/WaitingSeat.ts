import { HeadAtlasModel } from '@/core/widgets/HeadAtlasModel';
import { Component, type GameNode, type Label, registerComponent, type Sprite } from '@/engine';

/** How much is seen of a portrait while its player is away. */
const AWAY = 100;

/** Somebody who waits. */
interface Waiting {
  uin: number;
  nickName: string;
  /** The portrait's address, or the name of a built-in one. */
  headUrl: string;
  /** His line is gone. */
  isAway?: boolean;
  /** That of his seat, as pictures are named. */
  colour?: string;
}

/** A place in a waiting room: shows who is there, or the way to invite somebody. */
export class WaitingSeat extends Component {
  /** The server's number of the seat. */
  seat = 0;
  taken!: GameNode;
  free!: GameNode;
  head!: Sprite;
  frame!: Sprite;
  /** Lies over the portrait of who is away. */
  away!: GameNode;
  playerName!: Label;

  private shown?: Waiting;

  show(player?: Waiting): void {
    this.taken.active = player !== undefined;
    this.free.active = player === undefined;
    this.away.active = player?.isAway ?? false;
    this.head.node.opacity = this.away.active ? AWAY : 255;
    const { shown } = this;
    this.shown = player;
    if (player?.colour) this.frame.frame = `common/frame_${player.colour}`;
    if (!player || (player.uin === shown?.uin && player.headUrl === shown.headUrl)) return;
    HeadAtlasModel.setPlayerHead(this.head, player.headUrl, player.uin);
    this.playerName.text = player.nickName;
  }
}
registerComponent('WaitingSeat', WaitingSeat);
