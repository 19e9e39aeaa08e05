import { DataModelManager } from '@/core/model/DataModelManager';
import { LocalManager } from '@/core/storage/LocalManager';
import { input, random } from '@/engine';
import { Goods } from '@/protocol/goods';
import { addItem, countOf } from '../../server/accounts/items';
import type { GameServers } from '../../tests/gameServers';
import { game, rules } from '../../tests/match/play';

const GEMS = 500;
/** How often the player touches the button in a step in which a roll can be undone, and in any other. */
const ZEAL = { open: 0.25, closed: 0.0005 };

/** Undoes rolls for gems, and watches what that costs. */
export class Undos {
  private left: number | undefined;
  private expected = GEMS;
  private readonly wrong: string[] = [];
  count = 0;

  constructor(private readonly servers: GameServers) {
    servers.servers.accounts.change([Number(game.userUin)], (account) =>
      addItem(account, Goods.gems, GEMS - countOf(account, Goods.gems)),
    );
    DataModelManager.getModel('BackpackDataModel').gemObj.num = GEMS;
    LocalManager.setUndoSwitch(true);
  }

  /** The player's own hand at the servers' table, while he plays. */
  private get hand() {
    const uin = Number(game.userUin);
    const table = this.servers.servers.game.tableOf(uin);
    const seat = table?.people.find(({ profile }) => profile.uin === uin)?.seat ?? -1;
    return table?.live?.hands[seat];
  }

  private get gems(): number {
    const account = this.servers.servers.accounts.get(Number(game.userUin));
    return account ? countOf(account, Goods.gems) : 0;
  }

  /** Between two steps of the match. */
  step(): void {
    this.look();
    const undo = game.gameCtrl && rules().gamePanel?.undoCom;
    if (!undo?._UndoBtn?.activeInTree) return;
    if (random() > (undo._CountDownSpr.active ? ZEAL.open : ZEAL.closed)) return;
    const { x, y } = undo._UndoBtn.middle;
    input.down(1, x, y);
    input.up(1, x, y);
  }

  /** Each undo that is gone has cost what the one before it was offered for. */
  private look(): void {
    const { hand } = this;
    if (!hand || hand.undosLeft === this.left) return;
    const { prices } = this.servers.servers.game.house.settings.undo;
    for (let left = this.left ?? hand.undosLeft; left > hand.undosLeft; left--) {
      this.count++;
      this.expected -= prices[prices.length - left] ?? 0;
    }
    this.left = hand.undosLeft;
    this.judge();
  }

  private judge(): void {
    if (this.gems !== this.expected)
      this.wrong.push(`${this.count} undos left ${this.gems} gems, not ${this.expected}`);
    this.expected = this.gems;
  }

  /** What was wrong with the gems, also with those that the game shows. */
  faults(): string[] {
    this.judge();
    const shown = DataModelManager.getModel('BackpackDataModel').gemObj.num;
    if (shown !== this.gems) this.wrong.push(`the player sees ${shown} gems and has ${this.gems}`);
    return this.wrong;
  }
}
