import { ResourceManager } from '@/core/res/ResourceManager';
import type { GameNode } from '@/engine';
import type { PowerRules, PropsComponent } from '../view/PropsComponent';

/** All that shows items. */
export const powerPrefabs = [
  'prefabs/PropsItem',
  'prefabs/PropsInfoPanel',
  'prefabs/PropsItemInfo',
  'prefabs/MoveToAniPoint',
  'prefabs/PropsAniInfoPanel',
  'prefabs/ProtectiveInfo',
  'prefabs/PropsPrompt',
  'prefabs/GameHint',
];

/** Loads all that shows items, and tells whether it has come. */
export function loadPowerPrefabs(done: (hasCome: boolean) => void): void {
  const resources = ResourceManager.getInstance();
  const hasCome = (path: string) => resources.getPrefab(path.slice(path.lastIndexOf('/') + 1)) !== null;
  resources.setLoadPrefabNames(powerPrefabs, () => done(powerPrefabs.every(hasCome)));
  resources.loadPrefab();
}

/** The part of the game panel that shows items; it is made for the first match at the table. */
export function itemView(node: GameNode, componentName: string, rules: PowerRules): PropsComponent {
  const known = node.getComponent<PropsComponent>(componentName);
  if (known) return known;
  const view = node.addComponent(componentName) as PropsComponent;
  view.init(node, rules);
  return view;
}
