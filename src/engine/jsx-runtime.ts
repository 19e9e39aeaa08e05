import { Component, type ComponentClass } from './Component';
import type { GameNode } from './GameNode';
import { isPrefab, type PartData, type Prefab } from './prefab';

/** What a prefab may set of a node. */
export type NodeSettings = Partial<
  Pick<
    GameNode,
    | 'name'
    | 'x'
    | 'y'
    | 'width'
    | 'height'
    | 'anchorX'
    | 'anchorY'
    | 'rotation'
    | 'scale'
    | 'scaleX'
    | 'scaleY'
    | 'opacity'
    | 'zIndex'
    | 'active'
    | 'touchMargin'
    | 'fadesWhole'
  >
>;

type Child = Prefab | PartData | Child[] | '' | false | null | undefined;

type FieldNames<T> = {
  // biome-ignore lint/complexity/noBannedTypes: every kind of method is left out
  [K in keyof T]-?: NonNullable<T[K]> extends Function ? never : K;
}[keyof T];

/** The settings of a component: its own public fields, all of them optional. */
export type Fields<T> = Partial<Pick<T, Exclude<FieldNames<T>, 'node' | 'isValid'>>>;

export namespace JSX {
  /** A component's element is data of another kind, yet only ever stands inside a node. */
  export type Element = Prefab;
  export type ElementClass = Component;
  // biome-ignore lint/suspicious/noEmptyInterface: it tells the compiler to look at the class itself
  export interface ElementAttributesProperty {}
  export interface ElementChildrenAttribute {
    children: unknown;
  }
  export type LibraryManagedAttributes<C, P> = C extends abstract new (
    ...args: never[]
  ) => infer T
    ? Fields<T>
    : P;
  export interface IntrinsicElements {
    node: NodeSettings & { children?: Child };
  }
}

type Props = Record<string, unknown> & { children?: Child };

/** Makes the data of one element of a prefab. */
export function jsx(
  type: 'node' | ComponentClass | ((props: Props) => Prefab),
  props: Props,
): Prefab | PartData {
  if (type === 'node') return nodeData(props);
  if (type.prototype instanceof Component) {
    const { children: _, ...fields } = props;
    return { kind: type as ComponentClass, fields };
  }
  return (type as (props: Props) => Prefab)(props);
}

export const jsxs = jsx;

/** Several elements in place of one. */
export function Fragment({ children }: { children?: Child }): JSX.Element {
  return children as unknown as JSX.Element;
}

function nodeData({ children, ...node }: Props): Prefab {
  const data: Prefab = { node, parts: [], children: [] };
  const add = (child: Child): void => {
    if (Array.isArray(child)) for (const item of child) add(item);
    else if (isPrefab(child)) data.children.push(child);
    else if (child) data.parts.push(child);
  };
  add(children);
  return data;
}
