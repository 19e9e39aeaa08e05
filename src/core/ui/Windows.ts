import {
  application,
  attempt,
  clock,
  type GameNode,
  instantiate,
  type Prefab,
  patiently,
  reportError,
  resources,
  world,
} from '@/engine';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { type WindowArgsOf, type WindowId, WindowUrl, windowID } from '../const/windowID';
import { MessageCenter } from '../event/MessageCenter';
import { MessageIDS } from '../event/MessageIDS';
import { ResourceLoader } from '../res/ResourceLoader';
import { SelfMap } from '../util/SelfMap';
import { textOf } from '../util/textOf';
import { Overlays } from './Overlays';
import { tellLost } from './tellLost';
import { toast } from './toast';
import type { UIBaseWindow } from './UIBaseWindow';

/** What a window is asked for with, as data. */
export interface WindowRequest {
  id: WindowId;
  args?: unknown;
  parent?: GameNode | null;
  callback?: (window: GameNode) => void;
  /** Whether the back key closes the window. */
  isBackHide?: boolean;
  /** The game has put the player before it, not he himself: what comes by itself may open over it. */
  isLedTo?: boolean;
  /** It is about what the player does at the moment, and over with that. A window may say so for all that it shows. */
  isPassing?: boolean;
  /** It is seen for a moment and covers nothing: the back key passes it by. */
  isRemark?: boolean;
  /** Nobody has asked for it: a touch may still be meant for what it comes over. */
  isUnasked?: boolean;
  failed?: () => void;
}

/** The arguments of `ShowWindow` for any window. */
export type WindowCall = {
  [Id in WindowId]: [
    id: Id,
    args?: WindowArgsOf<Id>,
    parent?: GameNode | null,
    callback?: (window: GameNode) => void,
    isBackHide?: boolean,
  ];
}[WindowId];

declare module '../event/MessageIDS' {
  interface EventPayloads {
    /** As the arguments of `ShowWindow`. */
    ShowWindow: WindowCall;
  }
}

/** What opens or changes by itself takes no touch for so many ms: by then the player has seen it. */
const UNSEEN = 500;

/** Keeps touches off a node that were meant for what the player has seen there before. */
export function letBeSeen(node: GameNode): void {
  node.deafUntil = clock.elapsed() + UNSEEN;
}

/** Ms without a piece of any file after which a player waits for a window no longer. */
const PATIENCE = 6000;

/**
 * The windows of the running scene. A window is made on its first request and kept hidden afterwards; with the
 * scene all of them go.
 */
export class Windows extends Overlays {
  /** Every window made in this scene; without a node while its prefab is being loaded. */
  readonly windowList = new SelfMap<WindowId, GameNode | null>();
  /** The windows on screen, and those that are still being loaded for it. */
  readonly currentWindows = new SelfMap<WindowId, GameNode | null>();
  /** What the back key closes, the top one last. A window that refuses to close puts its id back. */
  showWindowsIds: WindowId[] = [];
  /** What each of these was asked for with, and each that is late. */
  private readonly asked = new SelfMap<WindowId, WindowRequest>();
  /** The latest load of each prefab that is on its way. */
  private readonly loading = new SelfMap<WindowId, object>();
  /** What had to make room for something more urgent, and rewards that wait for each other; what comes next is last. */
  private displaced: WindowRequest[] = [];
  /** What is asked for now opens by itself. */
  private isUnasked = false;
  /** How often the player has moved on. */
  private moves = 0;

  constructor() {
    super();
    MessageCenter.addListen(this, this.ClearAllWindow, MessageIDS.MsgID_ChangeSceneBeing);
    // Also those that were opened while the next scene was loading.
    application.on('sceneEnd', this.ClearAllWindow, this);
    MessageCenter.addListen(this, this.onShowWindow, MessageIDS.MsgID_ShowWindow);
  }

  /**
   * Shows a window; ignored while it is on screen or on its way there, except for rewards, which wait. The parent is
   * the scene's "Canvas" unless given, and stays what it was when the window was made. When the window cannot be
   * made, `failed` is called, or else the player is told.
   */
  ShowWindow<Id extends WindowId>(
    id: Id,
    args?: WindowArgsOf<Id>,
    parent?: GameNode | null,
    callback?: (window: GameNode) => void,
    isBackHide = true,
    failed?: () => void,
  ): void {
    this.request({ id, args, parent, callback, isBackHide, failed });
  }

  /** As `ShowWindow`, for a request that was kept. */
  request(request: WindowRequest): void {
    const { id } = request;
    if (!id) return;
    if (this.getCurWindow(id)) {
      // Whatever the player has got he is to see, also when two answers come together.
      if (id === windowID.WindowID_ReceiveAward) this.displaced.unshift({ ...request, isUnasked: true });
      return;
    }
    MirvoFacade.getLogger().info(`UIManager ShowWindow id = ${id}`);
    if (this.isUnasked) request = { ...request, isUnasked: true };
    this.asked.set(id, request);
    const made = this.windowList.get(id);
    if (made?.isValid) {
      this.hideLoading();
      this.open(made, request);
    } else {
      this.load(id);
    }
  }

  /** Runs what opens windows that the player has not asked for. */
  openUnasked(open: () => void): void {
    this.isUnasked = true;
    try {
      open();
    } finally {
      this.isUnasked = false;
    }
  }

  /**
   * As `request`, for what cannot wait: what the window shows makes room, and comes back when this has been closed.
   * What `isSame` holds for is replaced for good.
   */
  insist<Id extends WindowId>(
    request: WindowRequest & { id: Id },
    isSame: (args: WindowArgsOf<Id>) => boolean,
  ): void {
    const { id } = request;
    const shown = this.getCurWindow(id) && this.asked.get(id);
    this.displaced = (shown ? [...this.displaced, shown] : this.displaced).filter(
      (other) => other.id !== id || !isSame(other.args as WindowArgsOf<Id>),
    );
    if (!shown) {
      this.request(request);
      return;
    }
    this.asked.set(id, request);
    const node = this.currentWindows.get(id);
    if (node) this.open(node, request);
  }

  /** Takes back what a window was asked for, whether it is on screen, on its way or has made room. */
  withdraw<Id extends WindowId>(id: Id, isMeant: (args: WindowArgsOf<Id>) => boolean = () => true): void {
    const isIt = (request: WindowRequest) => request.id === id && isMeant(request.args as WindowArgsOf<Id>);
    this.displaced = this.displaced.filter((request) => !isIt(request));
    const asked = this.asked.get(id);
    if (asked && isIt(asked)) this.close(id);
  }

  /** The player does something else now: whatever was asked or shown about the last thing closes by itself. */
  moveOn(): void {
    this.displaced = this.displaced.filter(({ isPassing }) => !isPassing);
    this.moves++;
    for (const id of this.currentWindows.keys()) {
      const isOver = this.asked.get(id)?.isPassing ?? this.GetWindow(id)?.isPassing;
      if (isOver) this.close(id);
    }
  }

  private close(id: WindowId): void {
    if (this.loading.has(id)) this.ClearWindow(id);
    else this.HideWindow(id);
  }

  /** Hides a window and keeps it for its next show. */
  HideWindow(id: WindowId, callback?: () => void): void {
    if (!id || !this.windowList.has(id)) return;
    const node = this.windowList.get(id);
    if (!node) {
      // It shows itself all the same when it has come.
      MirvoFacade.getLogger().info(`UIManager HideWindow still loading id = ${id}`);
      this.windowList.delete(id);
      return;
    }
    this.currentWindows.delete(id);
    this.asked.delete(id);
    this.deleteShowWindowsId(id);
    if (node.isValid) windowOf(node)?.HideWindow(callback);
    else this.windowList.delete(id);
    this.goOn(id);
  }

  /** Ends a window for good; its next show makes another. */
  ClearWindow(id: WindowId, callback?: () => void): void {
    if (!id || !this.windowList.has(id)) return;
    const node = this.windowList.get(id);
    // Nobody waits for one that is late.
    if (this.loading.has(id) && this.getCurWindow(id)) this.hideLoading();
    this.forget(id);
    this.deleteShowWindowsId(id);
    if (node?.isValid) windowOf(node)?.ClearWindow(callback);
    this.goOn(id);
  }

  /** Whether any window but a bar is open, on its way, or about to come back. */
  get isAnyOpen(): boolean {
    const isOpen = (id: WindowId) => this.getCurWindow(id) && !this.GetWindow(id)?.isBar;
    return this.displaced.length > 0 || this.currentWindows.keys().some(isOpen);
  }

  /** Whether one of them lies over the place where the player stands. */
  get isPlaceCovered(): boolean {
    const isPlace = (id: WindowId) => this.asked.get(id)?.isLedTo || this.GetWindow(id)?.isPlace;
    return (
      this.displaced.length > 0 ||
      this.currentWindows.keys().some((id) => this.getCurWindow(id) && !isPlace(id))
    );
  }

  /** Whether the player has to answer first. */
  get isAsking(): boolean {
    return this.currentWindows.keys().some((id) => this.GetWindow(id)?.wantsAnswer);
  }

  /** Whether a window on screen is drawn over a node that does not belong to it, other than those that look for a place. */
  isCovered(node: GameNode, looking: readonly unknown[] = []): boolean {
    return this.currentWindows
      .values()
      .filter((window) => !looking.includes(window))
      .some((window) => window?.activeInTree && !windowOf(window)?.isBar && isInFront(window, node));
  }

  /** The window while it is on screen. */
  GetWindow(id: WindowId): UIBaseWindow | null {
    const node = this.currentWindows.get(id);
    return node?.isValid ? windowOf(node) : null;
  }

  /** Whether a window is on screen or on its way there. */
  getCurWindow(id: WindowId): boolean {
    const node = this.currentWindows.get(id);
    return node ? node.isValid : this.currentWindows.has(id);
  }

  /** Whether the back key has a window to close. */
  isShowWindow(): boolean {
    return this.showWindowsIds.length > 0;
  }

  /** Leaves the window that was opened last. The back key goes by what lies in front: see `goBack`. */
  hideNowWindow(): void {
    const id = this.showWindowsIds.at(-1);
    if (id) this.leave(id);
  }

  /** Leaves the window in front, unless it wants an answer; false when there is none that the back key leaves. */
  goBack(): boolean {
    const id = this.front;
    const window = id && this.GetWindow(id);
    if (!window) return false;
    if (window.wantsAnswer) return true;
    if (!this.showWindowsIds.includes(id)) return window.onBackKey();
    this.leave(id);
    return true;
  }

  private leave(id: WindowId): void {
    if (!this.GetWindow(id)?.onBackKey()) this.HideWindow(id);
  }

  /** What lies over all other windows. Where the player only stands, as in the lobby, he has nothing to leave. */
  private get front(): WindowId | undefined {
    const canBeLeft = (id: WindowId) => this.showWindowsIds.includes(id) || !this.GetWindow(id)?.isPlace;
    let front: { id: WindowId; node: GameNode } | undefined;
    for (const id of this.currentWindows.keys()) {
      const node = this.currentWindows.get(id);
      if (!node?.activeInTree || this.asked.get(id)?.isRemark || !canBeLeft(id)) continue;
      if (!front || isInFront(node, front.node)) front = { id, node };
    }
    return front?.id;
  }

  /** Asked later, the answer says whether the window that lies in front now is still open: what is awaited in it belongs to it. */
  noteFront(): () => boolean {
    const { front } = this;
    return () => !front || this.getCurWindow(front);
  }

  deleteShowWindowsId(id: WindowId): void {
    const index = this.showWindowsIds.indexOf(id);
    if (index >= 0) this.showWindowsIds.splice(index, 1);
  }

  /** Forgets all windows; their nodes go with the scene. */
  ClearAllWindow(): void {
    this.windowList.clear();
    this.currentWindows.clear();
    this.asked.clear();
    this.loading.clear();
    this.displaced = [];
    this.showWindowsIds = [];
  }

  /** A window has closed. What had made room in it comes back, unless the player was led elsewhere meanwhile. */
  private goOn(id: WindowId): void {
    if (this.displaced.some((request) => request.id === id)) clock.setTimeout(() => this.bringBack(id), 0);
  }

  private bringBack(id: WindowId): void {
    const index = this.displaced.findLastIndex((request) => request.id === id);
    if (index < 0 || this.getCurWindow(id)) return;
    for (const request of this.displaced.splice(index, 1)) this.request(request);
  }

  private onShowWindow([id, args, parent, callback, isBackHide]: WindowCall): void {
    this.request({ id, args, parent, callback, isBackHide });
  }

  private load(id: WindowId): void {
    const load = {};
    const { moves } = this;
    this.windowList.set(id, null);
    this.currentWindows.set(id, null);
    this.loading.set(id, load);
    const url = WindowUrl[id] ?? '';
    if (!resources.get(url, 'prefab')) this.showLoading();
    // The scene may have ended meanwhile, and the window with it.
    const getRequest = () => (this.loading.get(id) === load ? this.asked.get(id) : undefined);
    let isLate = false;
    const endWaiting = patiently(
      () => {},
      () => {
        const request = getRequest();
        if (!request) return;
        isLate = true;
        this.goOnWithout(request);
      },
      PATIENCE,
    );
    ResourceLoader.loadRes(url, 'prefab', (_error, prefab) => {
      endWaiting();
      const request = getRequest();
      if (!request) return;
      this.loading.delete(id);
      if (!isLate) this.hideLoading();
      const node = prefab && make(prefab, id);
      const window = node && windowOf(node);
      const isOver = window && moves < this.moves && (request.isPassing ?? window.isPassing);
      // He could have closed it, and has opened another one meanwhile.
      const isMissed = isLate && this.isShowWindow() && request.isBackHide !== false && !window?.wantsAnswer;
      if (isOver || isMissed) {
        node?.destroy();
        this.forget(id);
        this.goOn(id);
      } else if (node) {
        this.windowList.set(id, node);
        const parent = request.parent?.isValid ? request.parent : world.canvas;
        parent?.addChild(node);
        this.open(node, isLate ? { ...request, isUnasked: true } : request);
      } else {
        this.forget(id);
        this.goOn(id);
        tellMissing(request);
      }
    });
  }

  /**
   * A window stays away: the player is told and goes on, and may ask for it again. It still opens when it comes, unless
   * he has opened another one by then.
   */
  private goOnWithout({ id, failed }: WindowRequest): void {
    MirvoFacade.getLogger().warn(`UIManager still loading id = ${id}`);
    this.hideLoading();
    this.currentWindows.delete(id);
    if (!failed) tellLost();
  }

  private open(node: GameNode, request: WindowRequest): void {
    const { id, args, callback, isBackHide = true, isRemark, isUnasked } = request;
    this.currentWindows.set(id, node);
    node.deafUntil = 0;
    if (isUnasked) letBeSeen(node);
    // In front of the windows of its own draw order.
    node.siblingIndex = node.parent?.children.length ?? 0;
    const window = windowOf(node);
    if (window) {
      node.active = true;
      attempt(() => window.ShowWindow(args, callback));
    }
    this.raiseQuestion();
    const closesByKey = isBackHide && !isRemark && id !== windowID.WindowID_ReceiveAward;
    // It may have closed itself while it was showing.
    if (!closesByKey || !this.currentWindows.has(id)) return;
    this.deleteShowWindowsId(id);
    this.showWindowsIds.push(id);
  }

  /** Whatever opens, a question lies over it. */
  private raiseQuestion(): void {
    const question = this.currentWindows.get(windowID.WindowID_Alert);
    if (!question?.parent) return;
    const { children } = question.parent;
    const inFront = Math.max(...children.filter(({ active }) => active).map(({ zIndex }) => zIndex));
    if (question.zIndex < inFront) question.zIndex = inFront;
    question.siblingIndex = children.length;
  }

  private forget(id: WindowId): void {
    this.windowList.delete(id);
    this.currentWindows.delete(id);
    this.asked.delete(id);
    this.loading.delete(id);
  }
}

/** Who has asked for a window that cannot be made hears it, or else the player. */
function tellMissing({ id, failed }: WindowRequest): void {
  MirvoFacade.getLogger().error(`UIManager:loadRes Error, windowId = ${id}`);
  const isUnfinished =
    MirvoFacade.getCore().isNetworkStateValid() && !resources.hasPrefab(WindowUrl[id] ?? '');
  if (failed) failed();
  else if (isUnfinished) toast(textOf('Tips.Lobby_unfinish_notice'));
  else tellLost();
}

/** Whether a node is drawn over another one, outside of it. */
function isInFront(one: GameNode, other: GameNode): boolean {
  const [front, back] = [lineOf(one), lineOf(other)];
  const fork = front.findIndex((node, depth) => node !== back[depth]);
  const [mine, others] = [front[fork], back[fork]];
  if (!mine?.parent || !others) return false;
  const { drawOrder } = mine.parent;
  return drawOrder.indexOf(mine) > drawOrder.indexOf(others);
}

/** A node below all that it hangs from. */
const lineOf = (node: GameNode): GameNode[] => [...(node.parent ? lineOf(node.parent) : []), node];

/** A window's node, not active yet; null when the prefab is faulty. */
function make(prefab: Prefab, id: WindowId): GameNode | null {
  try {
    const node = instantiate(prefab);
    node.active = false;
    const window = windowOf(node);
    if (window) window.curWindowId = id;
    return node;
  } catch (error) {
    reportError(error);
    return null;
  }
}

function windowOf(node: GameNode): UIBaseWindow | null {
  const window = node.getComponent<UIBaseWindow>('UIBaseWindow');
  if (!window) MirvoFacade.getLogger().error(`UIBaseWindow = null, node = ${node.name}`);
  return window;
}
