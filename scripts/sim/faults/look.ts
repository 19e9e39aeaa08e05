import { Label, world } from '@/engine';
import { pathOf, visible } from '../../../tests/harness';

/** The lobby below all windows, and what comes and goes by itself, such as the dots at what is new. */
const AMBIENT = /Dot$|GameGuide|MainChatEntry|TipsPromt|MainSelectPanel1|Notes|GameManager|Tips|Loading/;
const withoutNumbers = (text: string) => text.replace(/\d[\d.,:]*/g, '#');

/** What stands on the screen: nodes and texts, without their numbers. */
export function look(): Set<string> {
  const nodes = visible().filter((path) => !AMBIENT.test(path));
  const texts = world.root
    .getComponentsInChildren(Label)
    .filter(({ node, text }) => node.activeInTree && text && !AMBIENT.test(pathOf(node)))
    .map(({ text }) => `"${text}"`);
  return new Set([...nodes, ...texts].map(withoutNumbers));
}
