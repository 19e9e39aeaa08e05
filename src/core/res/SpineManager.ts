import { Animation, type GameNode, instantiate, resources } from '@/engine';
import { MirvoFacade } from '@/mirvo/MirvoFacade';
import { safeLoadRes } from './SafeLoader';

/** How an animation is driven. Ours are all clips; the names are those of the tables. */
export const AnimationType = { Spine: 'Spine', FrameAnimation: 'FrameAnimation' } as const;

export interface MadeAnimation {
  /** Absent when the prefab has no animation. */
  animationType?: keyof typeof AnimationType;
  animationCom?: Animation;
}

type Made = (made: MadeAnimation) => void;

const IN_FRONT = 2;

/** Makes the animations that tables and other players name, such as gifts and emoji. Each use gets its own node. */
export class SpineManager {
  private static instance?: SpineManager;

  static getInstance(): SpineManager {
    SpineManager.instance ??= new SpineManager();
    return SpineManager.instance;
  }

  getCharmPrefabUrl(name: string): string {
    return `prefabs/Spine/${name}`;
  }

  /** Loads an animation ahead of its use; calls back only when it has come. */
  preLoadRes(path: string, callback?: () => void): void {
    safeLoadRes(path, (error) => {
      if (!error) callback?.();
    });
  }

  /** Makes a loaded animation below a node, in front of its other children unless told otherwise. */
  nameGetSpine(path: string, parent: GameNode, callback: Made, raise = true): void {
    const prefab = resources.get(path, 'prefab');
    if (!prefab) {
      MirvoFacade.getLogger().error(`SpineManager nameGetSpine name = ${path} spineObj = null`);
      return;
    }
    const node = instantiate(prefab);
    node.active = true;
    parent.addChild(node, raise ? IN_FRONT : node.zIndex);
    const animationCom = node.getComponent(Animation);
    callback(animationCom ? { animationType: 'FrameAnimation', animationCom } : {});
  }

  /** Makes an animation below a node, loading it first where necessary. */
  getSpineByName(path: string, parent: GameNode, callback: Made): void {
    const make = () => parent.isValid && this.nameGetSpine(path, parent, callback, false);
    if (resources.get(path, 'prefab')) make();
    else this.preLoadRes(path, make);
  }

  recycleSpine(_path: string, node: GameNode): void {
    node.destroy();
  }
}
