import type { MovingSet } from '@/chat/EmojiModel';
import { ChatEmojiPanel, type EmojiHost } from '@/chat/emoji/ChatEmojiPanel';
import { goodsOf } from '@/chat/emojiSets';
import { ConstDefine } from '@/core/const/ConstDefine';
import { type WindowArgsOf, windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { setText } from '@/core/ui/setText';
import { toast } from '@/core/ui/toast';
import { UIBaseWindow } from '@/core/ui/UIBaseWindow';
import { UIManager } from '@/core/ui/UIManager';
import { clock, EdgeAlign, EditBox, type GameNode, registerComponent } from '@/engine';
import { SNSReport } from '@/login/reports/SNSReport';
import { ReportType } from '@/login/reports/SnsType';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { muteNotice } from '@/social/chat/silence';
import { textOf } from '@/text';
import { phoneBars } from '../scene/phoneBars';
import { FILLER, TalkType } from '../seats/tableTalk';

const { ChatType, ChatSendInterval, EmojiType } = ConstDefine;
/** The player's own seat. */
const SELF = 0;

/** Something said: what the others get, and what is counted. */
interface Talk {
  type: number;
  /** Number of the phrase or the emoji. */
  id?: number;
  text?: string;
  count?: number;
}

/** What the player says to the others at the table: phrases, texts, emoji. */
export class ChatPanel extends UIBaseWindow implements EmojiHost {
  _WordChat!: GameNode;
  _Phrases!: GameNode;
  _EditBox!: GameNode;
  _ChatEmojiPanel!: GameNode;

  /** When something was said last, in s. */
  private last = Number.NEGATIVE_INFINITY;

  override InitWindowOnLoad(): void {
    super.InitWindowOnLoad();
    for (const name of ['Cover', 'Frame']) {
      const edges = this.node.findDeep(name)?.getComponent(EdgeAlign);
      if (edges) edges.bottom = (edges.bottom ?? 0) + phoneBars.bottom();
    }
    for (const [index, row] of this._Phrases.children.entries()) {
      row.on('click', () => this.say(index), this);
    }
    this.node.findDeep('Cover')?.on('touchend', () => this.close(), this);
    this.node.findDeep('_CloseEmoji')?.on('click', () => this.close(), this);
    this._EditBox.on('editing-ended', (_text: string, byEnter: boolean) => byEnter && this.write(), this);
  }

  /** The result covers the table. */
  override get isPassing(): boolean {
    return true;
  }

  override ShowWindow([tab]: WindowArgsOf<typeof windowID.WindowID_ChatPanel>): void {
    super.ShowWindow();
    UIManager.getInstance().HideWindow(windowID.WindowID_PropsUsedExplainPanel);
    DataModelManager.getModel('PlayerInfoModel').cancelTrust();
    for (const [index, row] of this._Phrases.children.entries()) {
      const label = row.findDeep('Label');
      if (label) setText(label, phrase(index));
    }
    this.input.placeholder = textOf('Chat.Game_chat_tips');
    this._WordChat.active = tab === ChatType.Word;
    this._ChatEmojiPanel.getComponent(ChatEmojiPanel)?.ShowPanel(tab === ChatType.Emoji, this);
  }

  private get input(): EditBox {
    return this._EditBox.part(EditBox);
  }

  /** Says one of the phrases, in the player's own language. */
  private say(index: number): void {
    this.sendTalkOnTable({ type: TalkType.phrase, id: index, text: phrase(index), count: index });
  }

  _onSendBtnTouchEnd(): void {
    this.write();
  }

  private write(): void {
    const { text } = this.input;
    if (text.trim() === '') return;
    if (this.sendTalkOnTable({ type: TalkType.text, text })) this.input.text = '';
  }

  sendFace(index: number): boolean {
    return this.sendTalkOnTable({ type: TalkType.emoji, id: index, count: index });
  }

  sendEmoji(set: MovingSet, index: number): boolean {
    const goods = goodsOf(set, index).id;
    const id =
      set.EmoType === EmojiType.Dynamic ? set.EmoTalkIDs[index] : set.EmoSpecialIdList[index]?.SprcialTalkID;
    return this.sendTalkOnTable({ type: TalkType.packEmoji, id, text: String(goods), count: goods });
  }

  leaveForShop(): void {
    this.close();
  }

  /** Says something to all, and shows it at the player's own seat at once. False when he must be silent. */
  private sendTalkOnTable({ type, id = 0, text = '', count = 0 }: Talk): boolean {
    const now = clock.now() / 1000;
    const hasJustSpoken = now - this.last < ChatSendInterval;
    const refusal = muteNotice() || (hasJustSpoken && textOf('MainChat.Chat_SendTooFast'));
    if (refusal) {
      toast(refusal);
      return false;
    }
    this.last = now;
    MessageCenter.sendMessage(MessageIDS.MsgID_NotifyChat, {
      localSeatId: SELF,
      TalkType: type,
      TalkID: id,
      Msg: text,
    });
    SNSReport.notifyReport(ReportType.PlayerChatSnsType, type, count);
    const { tableId } = DataModelManager.getModel('GameInfoModel');
    const sent = type === TalkType.text ? FILLER + text : text;
    MirvoFacade.getCore().reqTalkOnTable(0, tableId, type, id, sent, (result) => {
      if (result !== 0) MirvoFacade.getLogger().error(`table talk was not passed on: ${result}`);
    });
    this.close();
    return true;
  }
}

const phrase = (index: number) => textOf(`Chat.Game_chat_content${index + 1}`);

registerComponent('ChatPanel', ChatPanel);
