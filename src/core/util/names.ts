import { assign } from '@/base/assign';
import { GameNode, Label, letters } from '@/engine';
import { ConstDefine } from '../const/ConstDefine';
import { typeOf } from './typeOf';

const KEYCAP = /.\u20e3/s;
const HIGH_SURROGATE = /[\ud800-\udbff]/;
const SIGN =
  /^[\u2100-\u27ff\u2b05-\u2b07\u2934\u2935\u3297-\u3299\u00a9\u00ae\u303d\u3030\u2b55\u2b1c\u2b1b\u2b50]$/;

/** Whether a text counts as an emoji. */
export function isEmojiCharacter(text?: string): boolean {
  return text !== undefined && (HIGH_SURROGATE.test(text) || KEYCAP.test(text) || SIGN.test(text));
}

/** Cuts a name to a display width, in which emoji and Chinese characters count twice. */
export function getSliptText(
  text: unknown,
  width: number = ConstDefine.NAME_MAX_LENGTH,
  ellipsis = false,
): string {
  if (typeof text !== 'string') return typeOf(text);
  let end = 0;
  for (let used = 0; end < text.length; ) {
    const unit = text.charAt(end);
    const isEmoji = isEmojiCharacter(unit);
    used += isEmoji || /[\u4e00-\u9fa5]/.test(unit) ? 2 : 1;
    if (used > width) break;
    end += isEmoji ? 2 : 1;
  }
  return text.slice(0, end) + (ellipsis && end < text.length ? '...' : '');
}

/** The beginning of a text, without half an emoji at its end. */
function firstUnits(text: string, count: number): string {
  return text.slice(0, Math.max(0, count)).replace(/[\ud800-\udbff]$/, '');
}

/** Shows a text that fits into the width, in units, or as much of it as its average letter lets in. */
export function setLabelByWidth(label: Label | null, text: string, width: number, ellipsis = false): void {
  if (!label) return;
  label.text = text;
  const whole = label.textWidth;
  if (whole <= width) return;
  const letter = Math.ceil(whole / text.length);
  label.text = firstUnits(text, Math.floor(width / letter - 1)) + (ellipsis ? '...' : '');
}

/** Shows a text that is no wider than so many units together with the "..." that a cut one ends in. */
export function labelMaxWidth(label: Label, text: string, width: number): void {
  const measure = new GameNode().addComponent(Label);
  assign(measure, { look: label.look, size: label.size, weight: label.weight });
  measure.text = `${text}...`;
  if (measure.textWidth <= width) {
    label.text = text;
    return;
  }
  let shown = '';
  // Letters of many scripts are wider alone than beside others: the text is measured as it stands.
  for (const letter of letters(text)) {
    measure.text = `${shown}${letter}...`;
    if (measure.textWidth > width) break;
    shown += letter;
  }
  label.text = `${shown}...`;
}

/** Breaks a text into lines of at most so many characters, between words where it can. */
export function autoLine(text: string, length: number): string {
  const lines: string[] = [];
  let rest = text;
  while (rest.length > length && rest.length > 1) {
    let cut = length;
    if (rest.charAt(cut) !== ' ' && rest.charAt(cut - 1) !== ' ') {
      const blank = rest.lastIndexOf(' ', cut);
      if (blank > 0) cut = blank;
    }
    const line = firstUnits(rest, cut) || rest.slice(0, 2);
    lines.push(line.trim());
    rest = rest.slice(line.length).trim();
  }
  return [...lines, rest.trim()].join('\n');
}
