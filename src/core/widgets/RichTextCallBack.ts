import { Component, registerComponent } from '@/engine';

/** Hands the links of the rich text beside it ("handler" and "handler2") on to its window. */
export class RichTextCallBack extends Component {
  m_click: (() => void) | null = null;
  m_click2: (() => void) | null = null;

  handler(): void {
    this.m_click?.();
  }

  handler2(): void {
    this.m_click2?.();
  }
}

registerComponent('RichTextCallBack', RichTextCallBack);
