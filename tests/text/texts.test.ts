import { beforeEach, expect, it } from 'vitest';
import { GameNode, Label, RichText, world } from '@/engine';
import { LocalizedLabel, nameOfLanguage, selectTable, tableOfLanguage, textOf } from '@/text';
import { wait } from '../harness';

async function choose(table: string): Promise<void> {
  selectTable(table);
  await wait(0.1);
}

beforeEach(() => choose('English'));

it.each([
  ['5', 'French'],
  [2, 'English'],
  ['', 'English'],
  ['99', 'English'],
  ['Language', 'English'],
])('shows for the stored language %j the table %s', (stored, table) => {
  expect(tableOfLanguage(stored)).toBe(table);
});

it('looks up odd keys too, and gives nothing for one that no table holds', () => {
  expect(textOf('FriendSystem.Friend_gametime-hour', { num: 3 })).toBe('3 h ago');
  expect(textOf('Shop.Shop_First_ AidKit_Permanent')).toBe('First Aid Kit(Permanent)');
  expect(textOf('Region.Birth_Title')).toBe('Date of birth');
  expect(textOf('TaskName.task_20')).toBe('');
  expect(textOf('TaskName.task_26')).toBe('');
  expect(textOf('constructor.name')).toBe('');
});

it('puts values in as they are, whatever a player calls himself', () => {
  const name = '$& {RoomCode} $1';
  const text = textOf('ShareText.FriendRoomInviteText', { name, RoomCode: 123456 });
  expect(text).toBe(`${name} is inviting you to play Tarvo World, Room code 123456.`);
  expect(textOf('TaskName.task_21', { num: 5 })).toBe('Level up to level 5');
});

it('runs Arabic sentences to the left, also behind a Latin name', async () => {
  await choose('Arabic');
  const text = textOf('FriendSystem.Friend_invite_whoinvite', { name: 'Ann' });
  const label = new GameNode().addComponent(Label);
  const widthOf = (shown: string) => {
    label.text = shown;
    return [label.layout.rightToLeft, label.textWidth];
  };
  expect(widthOf(text)).toEqual([true, widthOf(text.slice(1))[1]]);
  expect(textOf('FriendSystem.Friend_gametime-hour', { num: 3 })).not.toContain('\u200f');
});

it('names each language in its own words, whichever is shown', () => {
  expect(['Arabic', 'French', 'Indonesian'].map(nameOfLanguage)).toEqual([' لعربية', 'Français', 'Bhs Indo']);
});

it('keeps the language chosen last when an earlier choice loads later', async () => {
  const shown: string[] = [];
  selectTable('Hindi', () => shown.push('Hindi'));
  selectTable('English', () => shown.push('English'));
  await wait(0.1);
  expect(shown).toEqual(['English']);
  expect(textOf('label_text.Button_Common_Yes')).toBe('Yes');
});

it('stays with the old texts when others cannot be had', async () => {
  const shown: boolean[] = [];
  selectTable('Klingon', (done) => shown.push(done));
  await wait(0.1);
  expect(shown).toEqual([false]);
  expect(textOf('label_text.Button_Common_Yes')).toBe('Yes');
});

it('changes the labels of the running scene, hidden ones included', async () => {
  const node = new GameNode('Localized');
  const rich = node.addComponent(RichText);
  rich.overflow = 'cut'; // only one of the two may size the node
  const plain = node.addComponent(Label);
  plain.text = 'as made';
  const localized = node.addComponent(LocalizedLabel);
  localized.dataID = 'TaskName.task_20';
  world.root.addChild(node);
  expect(plain.text).toBe('as made');
  localized.dataID = 'label_text.Button_Common_Yes';
  expect(plain.text).toBe('Yes');

  node.active = false;
  await choose('French');
  expect(plain.text).toBe('Oui');
  expect(rich.text).toBe('');

  node.destroy();
  await choose('English');
  expect(plain.text).toBe('Oui');
});
