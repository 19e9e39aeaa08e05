/*
 * Sends a report about one player and shows the verdict. ShowWindow stores whom it concerns, the
 * reason buttons change the stored reason, and confirming puts both into one request. The panel
 * closes itself only when the verdict is 0.
 */
import { clack } from '@/core/audio/clack';
import { setText } from '@/core/ui/setText';
import { toast } from '@/core/ui/toast';
import { UIBaseWindow } from '@/core/ui/UIBaseWindow';
import { getSliptText } from '@/core/util/names';
import { type GameNode, registerComponent } from '@/engine';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { textOf } from '@/text';

declare module '@/core/const/windowID' {
  interface WindowArgs {
    /** The player who is reported. */
    WindowID_ReportPanel: [uin: number, name: string];
  }
}

const NAME_LENGTH = 10;

/** Reports a player of the chat, with one of three reasons. */
export class ReportPanel extends UIBaseWindow {
  _People!: GameNode;

  private reportUin = 0;
  private reportName = '';
  /** 1 to 3; it stays chosen. */
  private reason = 1;

  override ShowWindow(player?: [uin: number, name: string]): void {
    super.ShowWindow();
    // Opened without a player, it keeps the one from before.
    if (!player) return;
    const [uin, name] = player;
    this.reportUin = uin;
    this.reportName = getSliptText(name, NAME_LENGTH, true);
    setText(this._People, textOf('ReportText.Report_People', { name: this.reportName }));
  }

  _onReason1TouchEnd(): false {
    return this.choose(1);
  }
  _onReason2TouchEnd(): false {
    return this.choose(2);
  }
  _onReason3TouchEnd(): false {
    return this.choose(3);
  }

  private choose(reason: number): false {
    this.reason = reason;
    return clack();
  }

  _onBtnCancelTouchEnd(): void {
    this.close();
  }

  _onBtnConfirmTouchEnd(): void {
    // The reason travels as text in the player's language, not as a number: reason 2 sends what
    // "ReportText.Report_Content2" says. The name is the shortened one.
    const report = {
      ReportedUin: this.reportUin,
      ReportedNick: this.reportName,
      Reason: textOf(`ReportText.Report_Content${this.reason}`),
    };
    MirvoFacade.getHallManager().reqReportMsgPara(report, (_result, answer) => {
      if (!answer) return;
      const verdict = answer.ResultID.tvalue;
      // Verdict 0 thanks the player and closes the panel. Another, such as 5, is shown behind the
      // title and leaves it open for a new try.
      const hintText =
        verdict === 0
          ? textOf('ReportText.Report_Success')
          : `${textOf('ReportText.Report_Res_Title')} ${verdict}`;
      toast(hintText);
      if (verdict === 0) this.close();
    });
  }
}

registerComponent('ReportPanel', ReportPanel);
