/*
 * Lets the player choose a year and a month of birth, and goes on when these make him old enough
 * for his country. Both choices are filled and preset once, when the window loads, so year and
 * month hold values before anything is touched. Continuing stores the birth time and the country
 * in the session first. After that a player who is logged in has the servers told, while anybody
 * else goes on to the login.
 */
import { assign } from '@/base/assign';
import { LogicUnitManager } from '@/core/behavior/LogicUnitManager';
import { StateConfigModel } from '@/core/config/StateConfigModel';
import { GAME_STATE_TYPE } from '@/core/const/GameStateType';
import { DataModelManager } from '@/core/model/DataModelManager';
import { UIBaseWindow } from '@/core/ui/UIBaseWindow';
import { UIManager } from '@/core/ui/UIManager';
import { clock, type GameNode, registerComponent } from '@/engine';
import { NetworkManager } from '@/hall/NetworkManager';
import { reportStage } from '@/hall/reportStage';
import { OnlineStepState } from '@/match/guide/GuidanceModel';
import { Choice } from './Choice';
import { tellUnderAge } from './questions';
import { goOnWithLogin, tellServers } from './tellServers';

const FIRST_YEAR = 1960;
const months = Array.from({ length: 12 }, (_, index) => String(index + 1));

const session = () => DataModelManager.getModel('SessionModel');

/** Asks for the year and the month in which the player was born. */
export class ChooseAgePanel extends UIBaseWindow {
  _MainLabel!: GameNode;
  _TriangleYear!: GameNode;
  _MainScrollview!: GameNode;
  _DeputyLabel!: GameNode;
  _TriangleMonth!: GameNode;
  _DeputyScrollview!: GameNode;

  /** As in a calendar: months count from 1. */
  private year = 0;
  /**
   * Written by the callbacks of the two lists, which also run for the presets.
   */
  private month = 0;
  private lists!: { year: Choice; month: Choice };

  override InitWindowOnLoad(): void {
    super.InitWindowOnLoad();
    const today = new Date(clock.now());
    const thisYear = today.getFullYear();
    // The newest year comes first, so an index is also a number of years back: in 2024 index 0 is
    // 2024 and the last, 64, is 1960.
    const years = Array.from({ length: thisYear - FIRST_YEAR + 1 }, (_, index) => thisYear - index);
    this.lists = {
      year: new Choice(
        { list: this._MainScrollview, label: this._MainLabel, arrow: this._TriangleYear },
        (index) => {
          this.year = years[index] ?? thisYear;
        },
      ),
      month: new Choice(
        { list: this._DeputyScrollview, label: this._DeputyLabel, arrow: this._TriangleMonth },
        (index) => {
          this.month = index + 1;
        },
      ),
    };
    this.lists.year.offer(years.map(String));
    // The least age serves as an index: 16 in 2024 chooses 2008. It has to follow offer, which
    // clears the choice.
    this.lists.year.choose(this.leastAge);
    this.lists.month.offer(months);
    // getMonth counts from 0 as the list does: in June it gives 5, which shows "6" and sets month
    // to 6. Together with the year this preset is just old enough.
    this.lists.month.choose(today.getMonth());
  }

  private get leastAge(): number {
    return StateConfigModel.getIdStateData(session().CountryID)?.age ?? 0;
  }

  override ShowWindow(_args?: unknown, callback?: (window: GameNode) => void): void {
    super.ShowWindow(undefined, callback);
    for (const list of Object.values(this.lists)) list.close();
    reportStage(GAME_STATE_TYPE.GST_POPUP_AGE);
  }

  _onBtnMainOptionsTouchEnd(): void {
    // Closing the other list first keeps the two from being open together.
    this.lists.month.close();
    this.lists.year.toggle();
  }
  _onBtnDeputyOptionsTouchEnd(): void {
    this.lists.year.close();
    this.lists.month.toggle();
  }

  _onBtnContinueTouchEnd(): void {
    if (!NetworkManager.onlineNetworkCheck()) return;
    // Too young a player is told so with the window still open and nothing stored, so he can
    // choose again.
    if (this.isUnderAge) {
      tellUnderAge(this.leastAge);
      return;
    }
    this.close();
    // Date counts months from 0, hence the minus one; the first of the month stands for the
    // unknown day.
    const BirthTime = new Date(this.year, this.month - 1, 1).getTime();
    assign(session(), { BirthTime, CustomCountryID: session().CountryID });
    this.finish();
  }

  /** The day of the month does not count. */
  private get isUnderAge(): boolean {
    const today = new Date(clock.now());
    const years = today.getFullYear() - this.year;
    const months = today.getMonth() + 1 - this.month;
    // With a least age of 16, in June 2024: July 2008 gives 16 years and -1 months, too young;
    // June 2008 gives 16 and 0, old enough.
    return years < this.leastAge || (years === this.leastAge && months < 0);
  }

  private finish(): void {
    reportStage(GAME_STATE_TYPE.GST_RECEIVE_AGE);
    if (session().isLoggedIn) {
      // The guide for beginners is left out for a player who has been invited.
      tellServers((isInvited) => isInvited || showLobby());
      return;
    }
    const { loginType, loginObj } = StateConfigModel;
    goOnWithLogin(() => LogicUnitManager.getBehavior('LoginBehavior').login(loginType, loginObj));
  }
}

/** Points a beginner at his first game. */
function showLobby(): void {
  if (DataModelManager.getModel('GuidanceModel').isFirstOnline()) {
    UIManager.getInstance().showGuide(0, OnlineStepState.Step1);
  }
}

registerComponent('ChooseAgePanel', ChooseAgePanel);
