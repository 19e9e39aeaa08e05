import { loadTable } from '@/core/config/loadTable';
import { ConstDefine } from '@/core/const/ConstDefine';
import { LocalManager } from '@/core/storage/LocalManager';
import { Version } from '@/core/util/Version';
import { type GameNode, Label } from '@/engine';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { ofLanguage } from '@/text';

/** A hint over a button of the lobby. */
export interface Bubble {
  name: string;
  isShow: boolean;
  showText: string;
  /** Stays when the button was pressed. */
  isAlwaysShow: boolean;
  /** Lowest and highest version that show it, as in "1.4.2-1.4.3". */
  version: string;
  /** A new number shows the bubble again to those who closed it. */
  id: number;
  /** When it shows, as `isOpenTime` takes it. */
  ShowTime?: string;
  /** The versions that show it, as `isShowVersion` takes them; all when absent. */
  ShowVersion?: string;
}

type BubbleTable = [
  { MainBtnBubble?: Record<string, Bubble> },
  { SelectBtnBubble?: Record<string, { classic?: Bubble; power?: Bubble }> },
];

const bubbles = new Map<string, Bubble>();

export const BubbleCfgModel = {
  /** Calls back when the bubbles are known. */
  loadBubbleSetting(callback?: () => void): void {
    loadTable<BubbleTable>(ConstDefine.ConfigsType.BubbleConfig, (table, from) => {
      readTable(table);
      callback?.();
      MirvoFacade.getLogger().info(`${from} bubbleCfgData length = ${table.length}`);
    });
  },

  getMainDatas(name: string): Bubble | null {
    return bubbles.get(name) ?? null;
  },

  /** Null for an unknown name. */
  isAwaysShow(name: string): boolean | null {
    return bubbles.get(name)?.isAlwaysShow ?? null;
  },

  /** Shows or hides the bubble over a button; its text goes to the node's own label and to a second one. */
  initBubble([node, caption, name]: [node: GameNode, caption: Label | null, name: string]): void {
    const bubble = bubbles.get(name);
    node.active = bubble !== undefined && isShown(bubble);
    if (!bubble || !node.active) return;
    for (const label of [node.getComponent(Label), caption]) {
      if (label) label.text = ofLanguage(bubble, 'showText') ?? '';
    }
  },

  /** The button under a bubble was pressed: a bubble that may go is closed for this player. */
  onStartBtnClick(name: string, node: GameNode): void {
    const bubble = bubbles.get(name);
    if (!bubble || bubble.isAlwaysShow) return;
    if (!isClosed(bubble)) LocalManager.setHideBubbleData(name, bubble.id, LocalManager.getUin());
    node.active = false;
  },

  /** The id under which this player closed a bubble. */
  getLocalBubbleData(name: string): string | null {
    return LocalManager.getHideBubbleData(name, LocalManager.getUin());
  },
};

function readTable([main, select]: BubbleTable): void {
  bubbles.clear();
  const pairs = Object.values(select?.SelectBtnBubble ?? {}).flatMap(({ classic, power }) => [
    classic,
    power,
  ]);
  for (const bubble of [...Object.values(main?.MainBtnBubble ?? {}), ...pairs]) {
    if (!bubble) continue;
    bubbles.set(bubble.name, bubble);
    const closed = Number(BubbleCfgModel.getLocalBubbleData(bubble.name));
    if (closed && closed !== bubble.id) LocalManager.clearHideBubbleData(bubble.name, LocalManager.getUin());
  }
}

function isClosed(bubble: Bubble): boolean {
  return BubbleCfgModel.getLocalBubbleData(bubble.name) !== null;
}

function isShown(bubble: Bubble): boolean {
  const [min, max] = bubble.version.split('-');
  if (!bubble.isShow || !Version.isVersion(min ?? '', max ?? '')) return false;
  return bubble.isAlwaysShow || !isClosed(bubble);
}
