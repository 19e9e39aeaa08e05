import { ConstDefine } from '@/core/const/ConstDefine';
import { LoopScrollView } from '@/core/widgets/LoopScrollView';
import { Component } from '@/engine';
import type { ChatMsgInfo } from '@/social/MainChatModel';
import type { MainChatItem } from './MainChatItem';

const { ToBottom, DontScroll } = ConstDefine.ChatScrollType;

/** Who is no further than this from the last message, in units, wants to see the next one. */
const NEAR_END = 295;
/** So many messages more than the chat keeps are shown at most. */
const MORE = 100;

/** The messages of a chat, the latest at the bottom. It stands on the node of a `LoopScrollView`. */
export class TalkView extends Component {
  /** The chat's own list. */
  source: readonly ChatMsgInfo[] = [];
  /** What is shown of it. Messages that the chat drops stay here, so that nothing moves while somebody reads. */
  private shown: ChatMsgInfo[] = [];
  /** Texts take their time to be laid out: each is measured once. */
  private heights = new WeakMap<ChatMsgInfo, number>();

  override onLoad(): void {
    this.list.initObj('MainChatItem');
  }

  private get list(): LoopScrollView<MainChatItem> {
    return this.node.part<LoopScrollView<MainChatItem>>(LoopScrollView);
  }

  get isAtEnd(): boolean {
    const { scrowView } = this.list;
    return scrowView.getMaxScrollOffset().y - scrowView.getScrollOffset().y < NEAR_END;
  }

  /** Whether a chat is on display with all its messages. */
  hasAll(source: readonly ChatMsgInfo[]): boolean {
    const shown = new Set(this.shown);
    return source === this.source && source.every((message) => shown.has(message));
  }

  /** Shows a chat from its latest message on. */
  show(source: readonly ChatMsgInfo[]): void {
    this.source = source;
    this.shown = [...source];
    this.list.initData(this.shown.length, this.draw, ToBottom);
  }

  /** Adds what was said last. False when the player reads further up: then he has not seen it. */
  add(message: ChatMsgInfo, isOwn: boolean): boolean {
    this.shown.push(message);
    const isFollowed = isOwn || this.isAtEnd;
    if (!isFollowed) this.list.initData(this.shown.length, this.draw, DontScroll);
    else if (this.shown.length > this.source.length + MORE) this.show(this.source);
    else this.list.addData(this.shown.length);
    return isFollowed;
  }

  /** Who reads further up is left alone. */
  private readonly measureAgain = (): void => {
    this.heights = new WeakMap();
    if (this.isAtEnd) this.show(this.source);
  };

  private readonly draw = (_slot: number, index: number, row: MainChatItem, bind: boolean): void => {
    const message = this.shown[index];
    if (!message) return;
    row.remeasured = () => this.scheduleOnce(this.measureAgain);
    const known = this.heights.get(message);
    if (bind) row.initData(message);
    else if (known) row.node.height = known;
    else row.updateNodeHeight(message);
    this.heights.set(message, row.node.height);
  };
}
