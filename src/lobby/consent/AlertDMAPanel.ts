import { SceneManager } from '@/core/scene/SceneManager';
import { setText } from '@/core/ui/setText';
import { type GameNode, registerComponent, ScrollView } from '@/engine';
import { NetworkManager } from '@/hall/NetworkManager';
import { type ConsentRecord, ConsentWindow } from './ConsentWindow';
import { writeLinked } from './links';

export interface NoticeRecord extends ConsentRecord {
  Title?: string;
  /** Whether there is a title; yes unless told. */
  TitleShow?: boolean;
  /** 1: the buttons stand side by side; else one below the other, with room for longer captions. */
  Style?: number;
  /** What the link of the text opens; the window goes then. */
  Textclick?: () => void;
}

declare module '@/core/const/windowID' {
  interface WindowArgs {
    WindowID_AlertDMAPanel: NoticeRecord;
  }
}

/** Asks before something that concerns all of the player's data. */
export class AlertDMAPanel extends ConsentWindow<NoticeRecord> {
  _Title!: GameNode;
  _TitleLabel!: GameNode;
  _Style1!: GameNode;
  _Style2!: GameNode;
  _BtnYesLabel1!: GameNode;
  _BtnNoLabel1!: GameNode;
  _BtnYesLabel2!: GameNode;
  _BtnNoLabel2!: GameNode;

  protected write(): void {
    const { content = '', Title = '', TitleShow = true, Style, YesLabel = '', NoLabel = '' } = this.record;
    this.node.getComponentInChildren(ScrollView)?.scrollToTop();
    setText(this._TitleLabel, Title);
    this._Title.active = TitleShow;
    this._Style1.active = Style === 1;
    this._Style2.active = Style !== 1;
    for (const label of [this._BtnYesLabel1, this._BtnYesLabel2]) setText(label, YesLabel);
    for (const label of [this._BtnNoLabel1, this._BtnNoLabel2]) setText(label, NoLabel);
    const { Textclick } = this.record;
    writeLinked(
      this._Content,
      content,
      Textclick &&
        (() => {
          Textclick();
          this.answer();
        }),
    );
  }

  _onBtnYes1TouchEnd(): void {
    this.confirm(this.record.YesCallback);
  }
  _onBtnYes2TouchEnd(): void {
    this.confirm(this.record.YesCallback);
  }
  _onBtnNo1TouchEnd(): void {
    this.confirm(this.record.NoCallback);
  }
  _onBtnNo2TouchEnd(): void {
    this.confirm(this.record.NoCallback);
  }

  /** What follows in the lobby needs the servers. Before the login there is nothing to ask them for. */
  private confirm(then?: () => void): void {
    const isInLobby = SceneManager.getcurSceneName() === SceneManager.getSelectScene();
    if (!isInLobby || NetworkManager.onlineNetworkCheck()) this.answer(then);
  }
}
registerComponent('AlertDMAPanel', AlertDMAPanel);
