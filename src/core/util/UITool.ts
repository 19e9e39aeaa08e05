import { type Component, type ComponentKind, clock, environment, type GameNode } from '@/engine';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { LoadHead, LoadSprite, loadIcon } from '../res/remotePictures';
import { isUinCtrl, isVersionCtrl } from './allowLists';
import { FormatCoins1, FormatCoins2, FormatGoods3, FormatNum } from './amounts';
import { byteToString, stringToByte } from './bytes';
import { getCoolingTimeStr } from './durations';
import { host } from './host';
import { CurveMotion, LinearMotion } from './motions';
import { getSliptText, isEmojiCharacter, setLabelByWidth } from './names';

const FRONT = 500;
let since = 0;

/** The node found by searching for each name in turn, level by level, below the one found before. */
export function SearchNode(root: GameNode, ...names: string[]): GameNode | null {
  return names.reduce<GameNode | null>((node, name) => node?.findDeep(name) ?? null, root);
}

export function SearchComp<T extends Component>(
  root: GameNode,
  name: string,
  kind: ComponentKind<T> | string,
): T | null {
  return root.findDeep(name)?.getComponent<T>(kind) ?? null;
}

/** Small helpers of nearly every window. */
export const UITool = {
  SearchNode,
  SearchComp,
  FormatCoins1,
  FormatCoins2,
  FormatGoods3,
  FormatNum,
  getCoolingTimeStr,
  getSliptText,
  isEmojiCharacter,
  setLabelByWidth,
  stringToByte,
  byteToString,
  isUinCtrl,
  isVersionCtrl,
  LoadSprite,
  LoadHead,
  loadIcon,
  CurveMotion,
  LinearMotion,

  /** Whether this is the Instant Games build. */
  isMini: () => host.isInstantGame(),
  isMiniIos: () => host.isInstantGame() && environment.system === 'ios',
  isAndroid: () => !host.isInstantGame() && environment.system === 'android',
  isIos: () => !host.isInstantGame() && environment.system === 'ios',

  /** Draws what stands lower on the screen in front; the offset lifts it further. */
  SetNodeLevel(node: GameNode | null, offset: number): void {
    if (node) node.zIndex = FRONT - node.y + offset;
  },
  SetNodeByNumber(node: GameNode | null, value: number): void {
    if (node) node.zIndex = value;
  },

  /** Starts a measurement, or logs how long it took. */
  checkCostTime(start: boolean, label: string): void {
    if (start) since = clock.elapsed();
    else MirvoFacade.getLogger().info(`${label} took ${Math.round(clock.elapsed() - since)} ms`);
  },
};
