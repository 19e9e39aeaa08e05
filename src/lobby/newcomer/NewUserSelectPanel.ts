import { clack } from '@/core/audio/clack';
import { ConstDefine } from '@/core/const/ConstDefine';
import { NuboEventID } from '@/core/const/NuboEventID';
import { FriendRoom, GameTypes } from '@/core/const/PublicEnum';
import { MessageCenter } from '@/core/event/MessageCenter';
import { MessageIDS } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { SceneManager } from '@/core/scene/SceneManager';
import { LocalManager } from '@/core/storage/LocalManager';
import { setChecked } from '@/core/ui/setChecked';
import { UIBaseWindow } from '@/core/ui/UIBaseWindow';
import { UIManager } from '@/core/ui/UIManager';
import { after } from '@/core/util/after';
import type { CoinsInfo } from '@/core/widgets/CoinsInfo';
import { Animation, type GameNode, registerComponent } from '@/engine';
import { NetworkManager } from '@/hall/NetworkManager';
import { AbTestModel } from '@/login/AbTestModel';
import { NuboEventTrack } from '@/login/reports/NuboEventTrack';
import { reportEvent } from '@/login/reports/reportEvent';
import { SNSReport } from '@/login/reports/SNSReport';
import { ClickModel, ClickSubTypes, ReportType } from '@/login/reports/SnsType';
import type { RoomRow } from '@/match/online/RoomCfgModel';
import { RoomManager } from '@/match/online/RoomManager';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { rememberGame } from '../setup/enterMatch';
import { setUpOnline } from '../stakes/setUpOnline';

const { PLAYER_TWO, AbTestId, LocalSavedData } = ConstDefine;

/** Seconds after which a match should have begun. */
const PATIENCE = 20;

/** A way to play, and what it makes every set-up window begin with. */
interface Mode {
  /** As reports call it. */
  number: number;
  online: GameTypes;
  friends: number;
  computer: GameTypes;
  local: GameTypes;
  report: number;
  event: 'custom_choose_classic' | 'custom_choose_power';
}

const classic: Mode = {
  number: 1,
  online: GameTypes.GT_Online,
  friends: FriendRoom.Classic,
  computer: GameTypes.GT_Computer,
  local: GameTypes.GT_Local,
  report: ClickSubTypes.CST_BTest_Guide_Classsic,
  event: 'custom_choose_classic',
};
const power: Mode = {
  number: 2,
  online: GameTypes.GT_PropsOnline,
  friends: FriendRoom.Power,
  computer: GameTypes.GT_PropsComputer,
  local: GameTypes.GT_PropsLocal,
  report: ClickSubTypes.CST_BTest_Guide_Powerup,
  event: 'custom_choose_power',
};

const windows = () => UIManager.getInstance();
const game = () => DataModelManager.getModel('GameInfoModel');

/** A newcomer chooses what he plays first. */
export class NewUserSelectPanel extends UIBaseWindow {
  _SelectClassic!: GameNode;
  _SelectPower!: GameNode;
  /** What the match costs that the player starts from here. */
  CoinsInfo!: CoinsInfo;

  private chosen = classic;
  private room: RoomRow | undefined;

  override InitWindowOnLoad(): void {
    super.InitWindowOnLoad();
    MessageCenter.addListen(this, this.showCosts, MessageIDS.MsgID_UpdatePlayerCoin);
  }

  override ShowWindow(args?: unknown, callback?: (window: GameNode) => void): void {
    super.ShowWindow(args, callback);
    this.track(NuboEventID.tutorial_start);
    setChecked(this._SelectClassic);
    this.choose(classic);
  }

  private track(event: typeof NuboEventID.tutorial_start | typeof NuboEventID.completed_tutorial): void {
    NuboEventTrack.eventReport(event, { openid: MirvoFacade.getCore().getSelfInfoData().openid });
  }

  private choose(mode: Mode): void {
    this.chosen = mode;
    LocalManager.setString(LocalSavedData.OnlinePattern, `${mode.online},${PLAYER_TWO}`);
    LocalManager.setString(LocalSavedData.LocalSelectModelItem, mode.local);
    LocalManager.setFriendRoomType(mode.friends);
    LocalManager.setComputerType(mode.computer);
    for (const [node, isChosen] of [
      [this._SelectClassic, mode === classic],
      [this._SelectPower, mode === power],
    ] as const) {
      const toys = node.findDeep('Toys')?.getComponent(Animation);
      toys?.play(isChosen ? 'moving' : 'resting');
    }
    this.showCosts();
  }

  /** The stake suits his coins, which may come later than this window. */
  private showCosts(): void {
    this.room = RoomManager.roomFor(this.chosen.online);
    this.CoinsInfo.init(Number(this.room?.firstWin ?? 0), this.room?.minbean ?? 0);
  }

  _onSelectClassicTouchEnd(): boolean {
    return this.change(classic);
  }
  _onSelectPowerTouchEnd(): boolean {
    return this.change(power);
  }

  private change(mode: Mode): boolean {
    this.choose(mode);
    this.report(mode.report);
    reportEvent(mode.event);
    return clack();
  }

  private report(click: number, players = 0, stake = 0): void {
    const { ClickSnsType } = ReportType;
    SNSReport.notifyReport(ClickSnsType, click, ClickModel.Click_Online, this.chosen.number, players, stake);
  }

  _onBtnPlayTouchEnd(): void {
    // Without the servers the player stays here, where he can try again.
    if (!NetworkManager.otherNetworkCheck()) return;
    this.track(NuboEventID.completed_tutorial);
    reportEvent('custom_choose_lets_play');
    windows().closeGuide();
    const { online } = this.chosen;
    const { CST_BTest_Guide_LetPlay: PLAY } = ClickSubTypes;
    if (AbTestModel.getAbTestType(AbTestId.NoviceChoice) === 'A') {
      // The set-up window closes this one with itself.
      this.node.active = false;
      setUpOnline(online);
      this.report(PLAY);
      return;
    }
    this.node.active = false;
    RoomManager.onEnterOnlineGame(online, PLAYER_TWO, this.room?.id);
    rememberGame();
    // What opens by itself waits for this window: a match that does not begin must not hold it up.
    after(PATIENCE, () => {
      if (SceneManager.getDestination() !== SceneManager.Game_Scene_Name) this.close();
    });
    this.report(PLAY, PLAYER_TWO, game().roomData?.minbean ?? 0);
  }

  _onBtnCloseTouchEnd(): void {
    this.close();
  }
}
registerComponent('NewUserSelectPanel', NewUserSelectPanel);
