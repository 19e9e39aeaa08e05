import { setText } from '@/core/ui/setText';
import { LoopScrow } from '@/core/widgets/LoopScrow';
import { type GameNode, Label } from '@/engine';

const colours = { chosen: 0xffffff, other: 0xb1badc };
const SCROLL_SECONDS = 0.1;

interface Parts {
  /** The list, hidden until it is unfolded. */
  list: GameNode;
  /** Of the button above it: what is chosen, and the arrow. */
  label: GameNode;
  arrow: GameNode;
  /** The row that an unfolded list begins with. */
  first?: number;
}

/** One of many texts, chosen from a list that unfolds below a button. */
export class Choice {
  private texts: string[] = [];
  /** -1 while nothing is chosen. */
  private chosen = -1;
  /** What each row of the list shows. */
  private readonly shown = new Map<GameNode, number>();

  constructor(
    private readonly parts: Parts,
    private readonly onChosen: (index: number) => void,
  ) {}

  private get rows(): LoopScrow | null {
    return this.parts.list.getComponentInChildren(LoopScrow);
  }

  /** Offers other texts; none of them is chosen. */
  offer(texts: string[]): void {
    this.texts = texts;
    this.mark(-1);
    this.rows?.initData(texts.length, (_slot, index, row) => this.fillRow(row, index));
  }

  /** Chooses a text as the player does. */
  choose(index: number): void {
    this.mark(index);
    this.close();
    this.onChosen(index);
  }

  /** Shows which text is chosen. */
  mark(index: number): void {
    this.chosen = index;
    setText(this.parts.label, this.texts[index] ?? '');
    for (const row of this.shown.keys()) this.colour(row);
  }

  /** Unfolds the list, or folds it. */
  toggle(): void {
    const isOpen = !this.parts.list.active;
    this.show(isOpen);
    const { first = 0 } = this.parts;
    if (isOpen) this.rows?.scrollTo(first * this.rows.pitch, first ? 0 : SCROLL_SECONDS);
  }

  close(): void {
    this.show(false);
  }

  private show(isOpen: boolean): void {
    this.parts.list.active = isOpen;
    this.parts.arrow.rotation = isOpen ? 180 : 0;
  }

  private fillRow(row: GameNode, index: number): void {
    if (!this.shown.has(row)) row.on('click', () => this.choose(this.shown.get(row) ?? -1));
    this.shown.set(row, index);
    setText(row.child('_Label'), this.texts[index] ?? '');
    this.colour(row);
  }

  private colour(row: GameNode): void {
    const isChosen = this.shown.get(row) === this.chosen;
    const back = row.findDeep('_SelectBg');
    if (back) back.active = isChosen;
    const label = row.getComponentInChildren(Label);
    if (label) label.color = isChosen ? colours.chosen : colours.other;
  }
}
