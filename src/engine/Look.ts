import { Component } from './Component';
import { Change } from './Placed';

/** A component that is seen. */
export abstract class Look extends Component {
  /** Has the renderer draw the component anew. */
  protected changed(): void {
    this.node?.view?.change(Change.Look);
  }
}
