import { ClassUtils } from "@/extension/basecore/ClassUtils";
import { Asset } from "./assets";
import { assetReader, Bundle } from "./Bundle";
import "./components/Layout";
import "./components/Widget";
import type { Component } from "./Component";
import { Node } from "./Node";

/**
 * A node as data. Names beginning with a capital are components with their properties, the rest is the node's own:
 * fields of `Node`, `size`, `at` and `anchor` as pairs, `color` as "#rrggbb", `children` by name in order, `use` for
 * a prefab to stand here, and `set` for changes to what that prefab brings along, by name.
 *
 * `row`, `col` and `grid` arrange the children with a `Layout`: the gap alone, or a record of its properties with
 * `gap` (a number or across and down) and `pad` (a number or across and down). The node takes the size of its content
 * where it has none of its own: `{ "row": 10 }`, `{ "grid": { "gap": [8, 12], "columns": 4, "pad": 20 } }`.
 * `pin` holds the node at its parent's edges with a `Widget`: "fill", "safe" (fill, clear of what the device covers),
 * any of "top bottom left right center", or a record of its properties: `{ "top": 20, "right": 10 }`.
 *
 * A property `{ "$": "name" }` or `{ "$": "name.Component" }` points at a node or component of the same prefab,
 * `{ "$prefab": "path" }` at a prefab or at one of this prefab's own `templates`.
 */
export interface NodeData {
  use?: string;
  set?: Record<string, NodeData>;
  children?: Record<string, NodeData>;
  templates?: Record<string, NodeData>;
  [property: string]: unknown;
}

const isComponent = (key: string): boolean => key[0]! >= "A" && key[0]! <= "Z";

/** A tree of nodes to make instances of. */
export class Prefab extends Asset {
  constructor(
    readonly data: NodeData,
    /** The prefabs it names, by path. */
    readonly parts: ReadonlyMap<string, Prefab> = new Map(),
  ) {
    super();
  }

  /** A new instance; its components wait for it to be put into the scene. */
  instantiate(name = this._uuid.split("/").at(-1) ?? ""): Node {
    const later: (() => void)[] = [];
    const root = this.build(name, this.data, later);
    // References can point at anything of the instance, so they are set once all of it stands.
    for (const link of later) link();
    return root;
  }

  private build(name: string, data: NodeData, later: (() => void)[], top?: Node): Node {
    const node = data.use ? this.part(data.use).instantiate(name) : new Node(name);
    node.isPrefab = !!data.use;
    this.fill(node, data, later, top ?? node);
    return node;
  }

  private fill(node: Node, data: NodeData, later: (() => void)[], top: Node): void {
    for (const [key, value] of Object.entries(data)) {
      if (isComponent(key)) for (const properties of [value].flat()) this.component(node, key, properties as object, later, top);
      else if (key === "row" || key === "col" || key === "grid") this.component(node, "Layout", layoutOf(key, value, data), later, top);
      else if (key === "pin") this.component(node, "Widget", pinOf(value), later, top);
      else this.property(node, key, value);
    }
    for (const [name, child] of Object.entries(data.children ?? {})) node.addChild(this.build(name, child, later, top));
    for (const [name, changes] of Object.entries(data.set ?? {})) {
      const target = node.find(name);
      if (!target) throw new Error(`${this._uuid}: ${data.use} has no ${name}`);
      this.fill(target, changes, later, top);
    }
  }

  private property(node: Node, key: string, value: unknown): void {
    const pair = value as [number, number];
    if (key === "size") node.setSize(...pair);
    else if (key === "at") node.setPosition(...pair);
    else if (key === "anchor") [node.anchorX, node.anchorY] = pair;
    else if (key === "color") node.color = parseColor(value as string);
    else if (key in node && !(key in STRUCTURE)) Object.assign(node, { [key]: value });
    else if (!(key in STRUCTURE)) throw new Error(`${this._uuid}: ${node.name} has an unknown property ${key}`);
  }

  private component(node: Node, name: string, properties: object, later: (() => void)[], top: Node): void {
    // Changes to a nested prefab meet the component that it brought.
    let one = node.components.find((c) => ClassUtils.getClassName(c) === name);
    if (!one) {
      const cls = ClassUtils.getClass<Component>(name);
      if (!cls) throw new Error(`${this._uuid}: ${node.name} has an unknown component ${name}`);
      node.attach((one = new cls()));
    }
    const target = one as unknown as Record<string, unknown>;
    for (const [key, value] of Object.entries(properties)) {
      if (!(key in target)) throw new Error(`${this._uuid}: ${name} of ${node.name} has no property ${key}`);
      if (isLink(value)) later.push(() => void (target[key] = this.resolve(value, top)));
      else target[key] = typeof value === "string" && key.toLowerCase().endsWith("color") ? parseColor(value) : value;
    }
  }

  private resolve(link: Link, top: Node): unknown {
    if (Array.isArray(link)) return link.map((one) => this.resolve(one, top));
    if ("$prefab" in link) return this.part(link.$prefab);
    const [name, component] = link.$.split(".") as [string, string?];
    const node = top.name === name ? top : top.find(name);
    const found = component ? node?.getComponent(component) : node;
    if (!found) throw new Error(`${this._uuid}: no ${link.$} to point at`);
    return found;
  }

  private part(path: string): Prefab {
    const template = this.data.templates?.[path];
    const part = template ? new Prefab(template, this.parts) : this.parts.get(path);
    if (!part) throw new Error(`${this._uuid}: no prefab ${path}`);
    if (template) part._uuid = `${this._uuid}/${path}`;
    return part;
  }
}

type Amount = number | [across: number, down: number];
const both = (value: Amount): [number, number] => (typeof value === "number" ? [value, value] : value);

function layoutOf(key: "row" | "col" | "grid", value: unknown, { size, width, height }: NodeData): object {
  const { gap, pad, ...rest } = (typeof value === "object" && !Array.isArray(value) ? value : { gap: value }) as { gap?: Amount; pad?: Amount };
  const [spacingX, spacingY] = both(gap ?? 0);
  const [x, y] = both(pad ?? 0);
  return {
    type: key === "col" ? "column" : key,
    ...(gap !== undefined && { spacingX, spacingY }),
    ...(pad !== undefined && { paddingLeft: x, paddingRight: x, paddingTop: y, paddingBottom: y }),
    ...((size ?? width) !== undefined && { fitWidth: false }),
    ...((size ?? height) !== undefined && { fitHeight: false }),
    ...rest,
  };
}

const FILL = { left: 0, right: 0, top: 0, bottom: 0 };
const PINS: Record<string, object> = {
  fill: FILL,
  safe: { ...FILL, safeTop: true, safeBottom: true },
  left: { left: 0 },
  right: { right: 0 },
  top: { top: 0 },
  bottom: { bottom: 0 },
  center: { horizontalCenter: 0, verticalCenter: 0 },
};

function pinOf(value: unknown): object {
  if (typeof value !== "string") return value as object;
  // An unknown word stays as a property that no widget has, and is reported as such.
  return Object.assign({}, ...value.split(" ").map((word) => PINS[word] ?? { [word]: 0 })) as object;
}

const STRUCTURE = { use: 1, set: 1, children: 1, templates: 1 };

type Link = { $: string } | { $prefab: string } | Link[];
const isLink = (value: unknown): value is Link =>
  typeof value === "object" && value !== null && (Array.isArray(value) ? value.length > 0 && value.every(isLink) : "$" in value || "$prefab" in value);

export const parseColor = (text: string): number => Number.parseInt(text.replace("#", ""), 16);

/** The paths of other prefabs that a prefab's data names. */
function* named(data: unknown): Generator<string> {
  if (typeof data !== "object" || data === null) return;
  for (const [key, value] of Object.entries(data)) {
    if ((key === "use" || key === "$prefab") && typeof value === "string" && value.includes("/")) yield value;
    else yield* named(value);
  }
}

/** Splits "bundle/path". */
export function splitPath(path: string): [bundle: string, rest: string] {
  const slash = path.indexOf("/");
  return [path.slice(0, slash), path.slice(slash + 1)];
}

assetReader(Prefab, async (bundle, path) => {
  const data = (await bundle.readJson(path)) as NodeData;
  const parts = new Map<string, Prefab>();
  for (const name of new Set(named(data))) {
    const [other, rest] = splitPath(name);
    parts.set(name, await (await Bundle.load(other)).load(rest, Prefab));
  }
  return new Prefab(data, parts);
});
