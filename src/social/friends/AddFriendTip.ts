import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { ScreenAdapter } from '@/core/scene/ScreenAdapter';
import { setText } from '@/core/ui/setText';
import { toast } from '@/core/ui/toast';
import { UIBaseWindow } from '@/core/ui/UIBaseWindow';
import { getSliptText } from '@/core/util/names';
import { HeadAtlasModel } from '@/core/widgets/HeadAtlasModel';
import { EdgeAlign, type GameNode, registerComponent, Sprite } from '@/engine';
import { noteRejected } from '@/hall/rejected';
import { FriendsListTypes } from '@/login/reports/SnsType';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { OP_TYPE, SOURCE_TYPE } from '@/protocol/lobby/friends';
import { textOf } from '@/text';
import { report } from './profile';

/** Somebody at the table who wants to be a friend. */
export interface FriendRequest {
  uin: number;
  name: string;
  head: string;
  level: number;
}

declare module '@/core/event/MessageIDS' {
  interface EventPayloads {
    AddFriendTips: FriendRequest;
    /** The request on screen has been answered, or has gone by. */
    ShowNextFriendTips: undefined;
  }
}

declare module '@/core/const/windowID' {
  interface WindowArgs {
    WindowID_AddFriendTip: FriendRequest;
  }
}

/** How long a request stays; later it is found among the friends. */
const SECONDS = 8;
/** From the upper edge, clear of a tall phone's own bar. */
const TALL_MARGIN = 100;

/** A friend request during a match. */
export class AddFriendTip extends UIBaseWindow {
  _HeadItem!: GameNode;
  _Lab_nickName!: GameNode;
  _Lab_level!: GameNode;
  _Edge!: GameNode;

  private dstUin = 0;
  private shownName = '';

  override InitWindowOnLoad(): void {
    super.InitWindowOnLoad();
    const edge = this._Edge.getComponent(EdgeAlign);
    if (edge && ScreenAdapter.isIphoneX()) edge.top = TALL_MARGIN;
  }

  override ShowWindow(request?: FriendRequest): void {
    super.ShowWindow();
    if (!request) return;
    const { uin, name, head, level } = request;
    this.dstUin = uin;
    this.shownName = getSliptText(name);
    setText(this._Lab_nickName, this.shownName);
    setText(this._Lab_level, `LV.${level}`);
    const portrait = this._HeadItem.getComponentInChildren(Sprite);
    if (portrait) HeadAtlasModel.setPlayerHead(portrait, head || 'img_avatar_guest', uin);
    this.scheduleOnce(this.leave, SECONDS);
  }

  override onBackKey(): boolean {
    this.leave();
    return true;
  }

  _onAcceptBtnTouchEnd(): void {
    report(FriendsListTypes.FLT_GameAccept);
    const name = this.shownName;
    this.answer(OP_TYPE.OP_TYPE_ACCEPT, (verdict) =>
      verdict === 0
        ? textOf('Tips.Tips_Friend_AcceptSucc', { name })
        : textOf('Tips.Tips_Friend_AcceptFailed'),
    );
  }

  _onIgnoreBtnTouchEnd(): void {
    report(FriendsListTypes.FLT_GameIgnore);
    noteRejected(this.dstUin);
    this.answer(OP_TYPE.OP_TYPE_IGNORE, (verdict) =>
      verdict === undefined ? textOf('Tips.Tips_Friend_IgnoreFailed') : '',
    );
  }

  /** `say` gives what the player is told of the service's verdict, if there is one. */
  private answer(operation: number, say: (verdict?: number) => string): void {
    const { SOURCE_TYPE_ROUND } = SOURCE_TYPE;
    MirvoFacade.getHallManager().ReqOPFriendMsgPara(
      SOURCE_TYPE_ROUND,
      operation,
      this.dstUin,
      (_result, reply) => {
        // He may write at once, and is heard only as a friend.
        if (reply?.Result.tvalue === 0) DataModelManager.getModel('FriendsInfoModel').refreshFriends();
        const hintText = say(reply?.Result.tvalue);
        if (hintText) toast(hintText);
      },
    );
    this.leave();
  }

  private readonly leave = (): void => {
    this.unschedule(this.leave);
    this.close();
    MessageCenter.sendMessage(MessageIDS.MsgID_ShowNextFriendTips);
  };
}

registerComponent('AddFriendTip', AddFriendTip);
