import markdown from '../../../CREDITS.md?raw';

const [, ...works] = markdown.split('\n').filter((line) => line.startsWith('| '));
const [, ...licences] = markdown.split(/^## /m);

/** What the licences of other people's work have the game show: each work, then the licences in full. */
export const credits: readonly { title: string; text: string }[] = [
  ...works.map((row) => {
    const [, title = '', ...texts] = row.split('|').map((cell) => cell.trim());
    return { title, text: texts.join('\n').trim() };
  }),
  ...licences.map((section) => {
    const [title = '', ...lines] = section.split('\n');
    return { title, text: lines.join('\n').trim() };
  }),
];
