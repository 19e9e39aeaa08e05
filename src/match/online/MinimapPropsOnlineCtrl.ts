import { Status } from '@/core/const/PublicEnum';
import type { PayloadOf } from '@/core/event/MessageIDS';
import { DataModelManager } from '@/core/model/DataModelManager';
import { LocalKey, LocalManager } from '@/core/storage/LocalManager';
import { UIManager } from '@/core/ui/UIManager';
import { textOf } from '@/text';
import type { MiniGamePanel } from '../panel/MiniGamePanel';
import { smallQuarters } from '../power/view/serverSquares';
import { PropsOnlineCtrl } from './PropsOnlineCtrl';

/** Seconds for which a beginner reads how to win. */
const TIP = 5;

/** A power game on the small board: some tokens begin on the ring, and stars win. */
export class MinimapPropsOnlineCtrl extends PropsOnlineCtrl {
  private readonly small = DataModelManager.getModel('MiniGameModel');

  private get stars(): MiniGamePanel {
    return this.gamePanel as unknown as MiniGamePanel;
  }

  override getMapPoints() {
    return smallQuarters;
  }

  override onCastStart(): void {
    super.onCastStart();
    this.updateChessStatus();
    this.stars.showPlayerStar();
    if (LocalManager.getString(LocalKey.FirstEnterMiniGame, true) !== null) return;
    LocalManager.setString(LocalKey.FirstEnterMiniGame, 1, true);
    const num = this.small.winSettleScore;
    UIManager.getInstance().showTips({
      hintText: textOf('Tips.Common_Game_Mini_tips', { num }),
      closeTime: TIP,
    });
  }

  /** Brings the tokens out that begin on the board. */
  private updateChessStatus(): void {
    const { checkerBoard } = this;
    for (const [seat, tokens] of this.small.activeChessList.entries()) {
      for (const { chessIndex, chessPos } of tokens ?? []) {
        const chess = checkerBoard.getChess(seat, chessIndex);
        if (!chess) continue;
        chess.SetDisplay();
        checkerBoard.updateChessStatus(seat, chess, Status.Active, chessPos);
      }
    }
  }

  override onReplay(): void {
    this.stars.onReplay();
    super.onReplay();
  }

  override onRconnectInfo(restored: PayloadOf<'RconnectInfo'>): void {
    super.onRconnectInfo(restored);
    this.stars.onReconnect();
  }

  /** Nothing is suggested here. */
  protected override showPromt(): void {}
}
