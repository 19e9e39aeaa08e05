/*
 * Offers the item tutorial in a window: opening it outside a match reports the view and shows the
 * gift's coins, and starting it enters a local match for four before the start is reported.
 */
import { GameTypes } from '@/core/const/PublicEnum';
import { DataModelManager } from '@/core/model/DataModelManager';
import { SceneManager } from '@/core/scene/SceneManager';
import { setText } from '@/core/ui/setText';
import { UIBaseWindow } from '@/core/ui/UIBaseWindow';
import { FormatCoins2 } from '@/core/util/amounts';
import { type GameNode, registerComponent } from '@/engine';
import { reportEvent } from '@/login/reports/reportEvent';
import { SNSReport } from '@/login/reports/SNSReport';
import { ClickSubTypes, EnterTypeByPlayerExit, ReportType } from '@/login/reports/SnsType';
import { enterLocalMatch } from '../../state/enterLocalMatch';

/**
 * Merges this window's key into the shared interface; undefined means that it opens without
 * arguments.
 */
declare module '@/core/const/windowID' {
  interface WindowArgs {
    WindowID_PropGuidePanel: undefined;
  }
}

const report = (click: number) => SNSReport.notifyReport(ReportType.ClickSnsType, click);

/** Invites a new player to learn the games with items, for a gift. */
export class PropGuidePanel extends UIBaseWindow {
  _Count!: GameNode;

  override ShowWindow(): void {
    super.ShowWindow();
    // During a match the window closes again at once, and the return keeps this showing out of the
    // click reports.
    if (SceneManager.isInMatch()) {
      this.close();
      return;
    }
    report(ClickSubTypes.CST_PropGuidePanel);
    const gifts = DataModelManager.getModel('NewPlayerGiftModel');
    const coins = gifts.getGiftData(gifts.GiftPropsID)?.num[0];
    // A missing gift or an amount of 0 leaves the label's text as it was.
    if (coins) setText(this._Count, `x${FormatCoins2(coins)}`);
  }

  _onPlayBntTouchEnd(): void {
    this.showGuide();
    reportEvent('custom_powertutorial_start', { game: 'power', players: 4 }, true);
    report(ClickSubTypes.CST_Click_Start);
  }

  private showGuide(): void {
    // Set before the match is entered, so that code run by that call already finds this entry
    // type.
    DataModelManager.getModel('GameInfoModel').enterType = EnterTypeByPlayerExit.ET_NewGuide;
    // The names run from Player1 to Player4, one for each of the playerNum seats, so the two must
    // change together.
    enterLocalMatch({
      gameType: GameTypes.GT_HandGuide,
      playerNum: 4,
      color: 4,
      names: [1, 2, 3, 4].map((number) => `Player${number}`),
    });
  }

  _onCloseBtnTouchEnd(): void {
    this.close();
  }
}

registerComponent('PropGuidePanel', PropGuidePanel);
