import type { Component, ComponentClass } from './Component';
import { GameNode } from './GameNode';

/** A component of a prefab with the settings it starts from. */
export interface PartData {
  kind: ComponentClass;
  fields: Record<string, unknown>;
}

/** A node tree as data, made once and instantiated many times. */
export interface Prefab {
  node: Record<string, unknown>;
  parts: PartData[];
  children: Prefab[];
}

/** A setting that names a node below the component's own; it becomes that node, or a component of it. */
export class Link {
  constructor(
    readonly path: string,
    readonly kind?: ComponentClass,
  ) {}
}

/** In a prefab's settings: the node at `path` below the component's own node, or that node's component. */
export function link(path: string): GameNode;
export function link<T extends Component>(path: string, kind: ComponentClass<T>): T;
export function link(path: string, kind?: ComponentClass): unknown {
  return new Link(path, kind);
}

/** Makes a node tree. It starts to live when it is added to the running scene. */
export function instantiate(prefab: Prefab): GameNode {
  const links: (() => void)[] = [];
  const root = build(prefab, links);
  for (const connect of links) connect();
  return root;
}

function build(data: Prefab, links: (() => void)[]): GameNode {
  const node = new GameNode();
  for (const { kind, fields } of data.parts) {
    const part = new kind();
    node.attach(part);
    setFields(part, fields, links);
  }
  // The prefab's own size holds over the one that a component took from its picture.
  Object.assign(node, data.node);
  for (const child of data.children) node.addChild(build(child, links));
  return node;
}

function setFields(part: Component, fields: object, links: (() => void)[]): void {
  const target = part as unknown as Record<string, unknown>;
  for (const [key, value] of Object.entries(fields)) {
    if (value instanceof Link) links.push(() => (target[key] = resolve(value, part.node)));
    else if (Array.isArray(value) && value.some((item) => item instanceof Link)) {
      links.push(() => {
        target[key] = value.map((item) => (item instanceof Link ? resolve(item, part.node) : item));
      });
    } else target[key] = value;
  }
}

function resolve({ path, kind }: Link, from: GameNode): unknown {
  const node = path === '' ? from : (from.find(path) ?? from.findDeep(path));
  const found = kind ? node?.getComponent(kind) : node;
  if (!found) throw new Error(`"${from.name}" links to "${path}", which it does not hold`);
  return found;
}

/** Calls back for every component of a prefab. */
export function eachPart(prefab: Prefab, visit: (part: PartData) => void): void {
  for (const part of prefab.parts) visit(part);
  for (const child of prefab.children) eachPart(child, visit);
}

export function isPrefab(value: unknown): value is Prefab {
  return typeof value === 'object' && value !== null && 'parts' in value && 'children' in value;
}
