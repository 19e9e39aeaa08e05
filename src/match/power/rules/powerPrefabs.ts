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

/** Loads all that shows items. */
export function loadPowerPrefabs(done: () => void): void {
  const resources = ResourceManager.getInstance();
  resources.setLoadPrefabNames(powerPrefabs, done);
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
