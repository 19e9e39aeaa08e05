import { clack } from '@/core/audio/clack';
import { HelpSelType } from '@/core/const/PublicEnum';
import { windowID } from '@/core/const/windowID';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { setChecked } from '@/core/ui/setChecked';
import { setText } from '@/core/ui/setText';
import { UIBaseWindow } from '@/core/ui/UIBaseWindow';
import { UIManager } from '@/core/ui/UIManager';
import { type GameNode, instantiate, type Prefab, registerComponent, ScrollView } from '@/engine';
import { AdManager } from '@/rewards/AdManager';
import { textOf } from '@/text';
import { partsOf, rules } from './rules';

declare module '@/core/const/windowID' {
  interface WindowArgs {
    /** The page to begin with; absent when the settings open it, to which it then leads back. */
    WindowID_HelpPanel: HelpSelType | undefined;
  }
}

const SCROLL_SECONDS = 0.1;

/** The rules of the game, a page for each way to play. */
export class HelpPanel extends UIBaseWindow {
  /** The prefab of one rule. */
  rule!: Prefab;

  _ScrollView!: GameNode;
  _Classic!: GameNode;
  _TeamUp!: GameNode;
  _PowerUp!: GameNode;
  _MiniMap!: GameNode;
  _ClassicItem!: GameNode;
  _TeamUpItem!: GameNode;
  _PowerUpItem!: GameNode;
  _MiniMapItem!: GameNode;

  /** Opened by another window than the settings. */
  private isOtherIn = false;

  override InitWindowOnLoad(): void {
    super.InitWindowOnLoad();
    MessageCenter.addListen(this, this.forgetTexts, MessageIDS.MsgID_ChangeLanguage);
  }

  override ShowWindow(page?: HelpSelType, callback?: (window: GameNode) => void): void {
    super.ShowWindow(page, callback);
    this.isOtherIn = page !== undefined;
    this.showPlayRule(page ?? HelpSelType.Power);
    AdManager.getInstance().closeBannerAds();
  }

  override onBackKey(): boolean {
    this._onBtnCloseTouchEnd();
    return true;
  }

  _onClassicTouchEnd = () => this.choose(HelpSelType.Classic);
  _onTeamUpTouchEnd = () => this.choose(HelpSelType.Team);
  _onPowerUpTouchEnd = () => this.choose(HelpSelType.Power);
  _onMiniMapTouchEnd = () => this.choose(HelpSelType.MiniMap);

  _onBtnCloseTouchEnd(): void {
    this.close();
    if (!this.isOtherIn) UIManager.getInstance().ShowWindow(windowID.WindowID_Setting);
  }

  private choose(page: HelpSelType): boolean {
    this.showPlayRule(page);
    return clack();
  }

  private showPlayRule(page: HelpSelType): void {
    const tabs = [this._Classic, this._TeamUp, this._PowerUp, this._MiniMap];
    setChecked(tabs[page]);
    for (const [index, node] of this.pages.entries()) node.active = index === page;
    const shown = this.pages[page];
    if (shown?.children.length === 0) this.fill(shown, rules[page]);
    this._ScrollView.getComponent(ScrollView)?.scrollToTop(SCROLL_SECONDS);
  }

  private get pages(): GameNode[] {
    return [this._ClassicItem, this._TeamUpItem, this._PowerUpItem, this._MiniMapItem];
  }

  private fill(page: GameNode, keys: string[]): void {
    for (const key of keys) {
      const { title, contents } = partsOf(textOf(key));
      const rule = instantiate(this.rule);
      const head = rule.child('Title');
      head.active = title !== '';
      setText(head, title);
      setText(rule.child('Content'), contents.join('\n'));
      page.addChild(rule);
    }
  }

  /** In another language every page is filled anew when it is shown next. */
  private forgetTexts(): void {
    for (const page of this.pages) page.destroyAllChildren();
  }
}

registerComponent('HelpPanel', HelpPanel);
