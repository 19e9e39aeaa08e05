import { Component, registerComponent } from '@/engine';
import { enterOffline } from './lobby';

/** A plain page knows no players: everybody plays without the servers. */
export class OfflineLaunch extends Component {
  override start(): void {
    enterOffline();
  }
}

registerComponent('OfflineLaunch', OfflineLaunch);
