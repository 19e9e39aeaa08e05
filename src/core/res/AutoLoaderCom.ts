import { type AssetKind, type Assets, Component, type Loaded } from '@/engine';
import { ResourceLoader } from './ResourceLoader';

/**
 * Base of components that load by themselves: each load carries a key that tells whose it is.
 * Nothing uses it: resources are loaded with `ResourceLoader`.
 */
export class AutoLoaderCom extends Component {
  private static ResourceIndex = 0;

  createUseKey(): string {
    return `NODE_USE_KEY_${this.node.name}_${++AutoLoaderCom.ResourceIndex}`;
  }

  loadRes<K extends AssetKind>(path: string, kind: K, done: Loaded<Assets[K]>): void {
    ResourceLoader.loadRes(path, kind, done, this.createUseKey());
  }
}
