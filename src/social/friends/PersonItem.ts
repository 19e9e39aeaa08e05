import { ConstDefine } from '@/core/const/ConstDefine';
import { setText } from '@/core/ui/setText';
import { getSliptText } from '@/core/util/names';
import { HeadAtlasModel } from '@/core/widgets/HeadAtlasModel';
import { BoundComponent, type GameNode, Sprite } from '@/engine';
import { textOf } from '@/text';
import type { Person } from '../FriendsInfoModel';

/** A row of a list of people: portrait, name and level, and what a kind of list adds. */
export class PersonItem<Shown extends Person = Person> extends BoundComponent {
  _HeadItem!: GameNode;
  _Lab_nickName!: GameNode;
  _Lab_level!: GameNode;

  person: Shown | undefined;
  /** The person's place in the list. */
  index = -1;

  /** How much of a name is shown. */
  protected get nameLength(): number {
    return ConstDefine.NAME_MAX_LENGTH;
  }

  protected get name(): string {
    return getSliptText(this.person?.nickName, this.nameLength, true);
  }

  InitItem(person: Shown | undefined, index: number, withPortrait: boolean): void {
    if (!person) return;
    this.person = person;
    this.index = index;
    setText(this._Lab_nickName, this.name);
    setText(this._Lab_level, `${textOf('label_text.PersonalInfo_Level')}${person.level}`);
    if (withPortrait) this.setHead();
    else this.showPortrait('');
    this.show(person);
  }

  setHead(): void {
    this.showPortrait(this.person?.headUrl ?? '');
  }

  /** Shows what this kind of row tells besides. */
  protected show(_person: Shown): void {}

  /** Something that this row tells has changed; it may show another person by now. */
  protected showAgain(): void {
    if (this.isValid && this.person) this.show(this.person);
  }

  private showPortrait(address: string): void {
    const sprite = this._HeadItem.getComponentInChildren(Sprite);
    if (sprite) HeadAtlasModel.setPlayerHead(sprite, address, this.person?.uin);
  }
}
