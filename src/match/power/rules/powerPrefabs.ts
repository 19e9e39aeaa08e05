import { ResourceManager } from '@/core/res/ResourceManager';
import type { GameNode } from '@/engine';
import type { PowerRules, PropsComponent } from '../view/PropsComponent';

const names = [
  'PropsItem',
  'PropsInfoPanel',
  'PropsItemInfo',
  'MoveToAniPoint',
  'PropsAniInfoPanel',
  'ProtectiveInfo',
  'PropsPrompt',
  'GameHint',
];

/** Loads all that shows items. */
export function loadPowerPrefabs(done: () => void): void {
  const resources = ResourceManager.getInstance();
  resources.setLoadPrefabNames(
    names.map((name) => `prefabs/${name}`),
    done,
  );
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
