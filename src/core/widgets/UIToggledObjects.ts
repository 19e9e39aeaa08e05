import { Component, type GameNode, registerComponent, type Toggle } from '@/engine';

/**
 * Shows a node as long as a toggle is checked, as the page of a tab.
 * Nothing uses it: windows with tabs show their pages themselves.
 */
export class UIToggledObjects extends Component {
  Toggled!: Toggle;
  activate!: GameNode;

  override onEnable(): void {
    this.Toggled.node.on('checked', this.show, this);
    this.show();
  }

  override onDisable(): void {
    this.Toggled.node.off('checked', this.show, this);
  }

  private show(): void {
    this.activate.active = this.Toggled.isChecked;
  }
}

registerComponent('UIToggledObjects', UIToggledObjects);
