import { Component } from './Component';

/** Swallows every touch in the node's box, however transparent the node is. */
export class TouchBlocker extends Component {
  override get takesTouches(): boolean {
    return true;
  }
}
