import { type WindowId, windowID } from '@/core/const/windowID';
import { SceneManager } from '@/core/scene/SceneManager';
import { UIManager } from '@/core/ui/UIManager';
import { Label } from '@/engine';
import { time } from '../../../tests/harness';
import { game } from '../../../tests/match/play';

/** Ms for which a question may outlive what it was about. */
const GRACE = 3000;

/** A text of a window, where it is to be seen. */
function textIn(id: WindowId, name: string): string | undefined {
  const node = UIManager.getInstance().GetWindow(id)?.node.findDeep(name);
  return node?.activeInTree ? node.getComponent(Label)?.text : undefined;
}

/** Where he is, as he would say it; a way into a room is one with the lobby, where some questions are asked first. */
function place(): string {
  if (!SceneManager.isInMatch()) return 'the lobby';
  if (game.isFinishGame) return 'a result';
  return game.gameStartTime > 0 ? 'a match' : 'a room';
}

/** Sees what cannot be right, whatever the servers say. */
export class Eye {
  private text: string | undefined;
  private asked = '';
  private place = '';
  private since = 0;
  /** What he had before he was offered another match. */
  private coins = 0;

  /** Tells what is wrong; `coins` are those that his game knows of. */
  look(coins: number): string | undefined {
    return this.findOldQuestion() ?? this.findDearOffer(coins);
  }

  /** What he is to try had a price that he could pay when it was offered. */
  private findDearOffer(coins: number): string | undefined {
    const price = Number(textIn(windowID.WindowID_AlertForABtest, 'EntryCoins')?.replace(/\D/g, '') || 0);
    if (price === 0) this.coins = coins;
    return price > this.coins ? `he had ${this.coins} coins, and is to try a match for ${price}` : undefined;
  }

  /** A question about a room is gone when its match begins, and one about a match when that has ended. */
  private findOldQuestion(): string | undefined {
    // What can be answered; a mere notice may be read later.
    const isQuestion = textIn(windowID.WindowID_Alert, '_ConfirmBtnLabel') !== undefined;
    const text = isQuestion ? textIn(windowID.WindowID_Alert, '_MessageLab') : undefined;
    const here = place();
    if (text !== this.text) this.asked = here;
    if (text !== this.text || here !== this.place) this.since = time.elapsed();
    Object.assign(this, { text, place: here });
    const isOld = text && here !== this.asked && time.elapsed() - this.since > GRACE;
    return isOld ? `"${text}" was asked in ${this.asked}, and stays in ${here}` : undefined;
  }
}
