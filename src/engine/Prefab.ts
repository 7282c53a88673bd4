import { ClassUtils } from "@/extension/basecore/ClassUtils";
import { port } from "@/extension/basecore/port";
import { State } from "@/extension/basecore/state";
import { Asset, fetchTexture, SpriteFrame } from "./assets";
import { assetReader, type AssetType, Bundle } from "./Bundle";
import { parseColor } from "./color";
import "./components/Layout";
import "./components/FitHeight";
import "./components/FitLists";
import "./components/Widget";
import type { Component } from "./Component";
import { Node } from "./Node";

/**
 * A node as data. Names of classes are components with their properties, the rest is the node's own:
 * fields of `Node`, `size`, `at` and `anchor` as pairs, `color` as "#rrggbb", `children` by name in order, `use` for
 * a prefab to stand here, and `set` for changes to what that prefab brings along, by name.
 *
 * `row`, `col` and `grid` arrange the children with a `Layout`: the gap alone, or a record of its properties with
 * `gap` (a number or across and down) and `pad` (a number or across and down). The node takes the size of its content
 * where neither `size` nor `pin` gives it one: `{ "row": 10 }`, `{ "grid": { "gap": [8, 12], "columns": 4, "pad": 20 } }`.
 * `pin` holds the node at its parent's edges with a `Widget`: "fill", "safe" (fill, clear of what the device covers),
 * "fit" (scaled to fit in whole), "cover" (scaled to leave nothing bare), any of "top bottom left right center", or a record of its
 * properties: `{ "top": 20, "right": 10 }`.
 *
 * A property `{ "$": "name" }` or `{ "$": "name.Component" }` points at a node or component of the same prefab, with no
 * name at its root (`{ "$": ".Component" }`); `{ "$prefab": "path" }` at a prefab or one of this prefab's own `templates`;
 * `{ "$picture": "path" }` at a picture.
 */
export interface NodeData {
  use?: string;
  set?: Record<string, NodeData>;
  children?: Record<string, NodeData>;
  templates?: Record<string, NodeData>;
  [property: string]: unknown;
}

const isComponent = (key: string): boolean => (key[0]! >= "A" && key[0]! <= "Z") || !!ClassUtils.getClass(key);

/** A tree of nodes to make instances of. */
export class Prefab extends Asset {
  private readonly templates = new Map<string, Prefab>();

  constructor(
    readonly data: NodeData,
    /** The prefabs and pictures it names, by path. */
    readonly parts: ReadonlyMap<string, Part> = new Map(),
  ) {
    super();
  }

  /** Name of its file, and by default of its instances. */
  get name(): string {
    return this._uuid.split("/").at(-1)!;
  }

  /** A new instance; its components wait for it to be put into the scene. */
  instantiate(name = this.name): Node {
    const later: (() => void)[] = [];
    const root = this.build(name, this.data, later);
    // References can point at anything in the instance, so they are set once all nodes exist.
    for (const link of later) link();
    return root;
  }

  private build(name: string, data: NodeData, later: (() => void)[], top?: Node): Node {
    const node = data.use ? this.part(data.use, name).instantiate(name) : new Node(name);
    node.isPrefab = !!data.use;
    this.fill(node, data, later, top ?? node);
    return node;
  }

  private fill(node: Node, data: NodeData, later: (() => void)[], top: Node): void {
    const add = (name: string, properties: object, index = 0): void => {
      const one = this.component(node, name, index);
      for (const [key, value] of Object.entries(properties)) this.assign(one, key, value, later, top);
    };
    const own: [key: string, value: unknown][] = [];
    for (const [key, value] of Object.entries(data)) {
      if (key in STRUCTURE) continue;
      if (isComponent(key)) [value].flat().forEach((properties, i) => add(key, properties as object, i));
      else if (key === "row" || key === "col" || key === "grid") add("Layout", layoutOf(key, value, data));
      else if (key === "pin") add("Widget", pinOf(value));
      else own.push([key, value]);
    }
    // Components may change their node, so its own data come last.
    for (const [key, value] of own) this.property(node, key, value);
    for (const [name, child] of Object.entries(data.children ?? {})) node.addChild(this.build(name, child, later, top));
    for (const [name, changes] of Object.entries(data.set ?? {})) {
      const target = node.find(name);
      if (!target) throw this.error(node, `has no ${name} to change`);
      this.fill(target, changes, later, top);
    }
  }

  private property(node: Node, key: string, value: unknown): void {
    const pair = value as [number, number];
    if (key === "size") node.setSize(...pair);
    else if (key === "at") node.setPosition(...pair);
    else if (key === "anchor") [node.anchorX, node.anchorY] = pair;
    else if (key === "color") node.color = parseColor(value as string);
    else if (typeof (node as unknown as Record<string, unknown>)[key] === typeof value) Object.assign(node, { [key]: value });
    else throw this.error(node, `has no property ${key} that could be ${JSON.stringify(value)}`);
  }

  /** Returns a node's component, or adds it. Changes to a nested prefab meet the existing one. */
  private component(node: Node, name: string, index: number): Component {
    const there = node.components.filter((c) => ClassUtils.getClassName(c) === name)[index];
    if (there) return there;
    const cls = ClassUtils.getClass<Component>(name);
    if (!cls) throw this.error(node, `has an unknown component ${name}`);
    const one = new cls();
    node.attach(one);
    return one;
  }

  private assign(one: Component, key: string, value: unknown, later: (() => void)[], top: Node): void {
    if (!(key in one)) throw this.error(one.node, `has no property ${key} on its ${ClassUtils.getClassName(one)}`);
    const target = one as unknown as Record<string, unknown>;
    if (isData(value)) later.push(() => void (target[key] = this.resolve(value, one.node, top)));
    else target[key] = typeof value === "string" && key.toLowerCase().endsWith("color") ? parseColor(value) : value;
  }

  /** Returns a copy of a value for one instance, with its references resolved. */
  private resolve(value: unknown, node: Node, top: Node): unknown {
    if (!isData(value)) return value;
    if ("$picture" in value) return this.parts.get(value.$picture as string);
    if ("$prefab" in value) return this.part(value.$prefab as string, node.name);
    if ("$" in value) {
      const [name, component] = (value.$ as string).split(".") as [string, string?];
      const target = name ? top.find(name) : top;
      const found = component ? target?.getComponent(component) : target;
      if (!found) throw this.error(node, `points at ${value.$ as string}, which isn't there`);
      return found;
    }
    if (Array.isArray(value)) return value.map((one) => this.resolve(one, node, top));
    return Object.fromEntries(Object.entries(value).map(([key, one]) => [key, this.resolve(one, node, top)]));
  }

  private part(path: string, user: string): Prefab {
    const part = this.templates.get(path) ?? this.parts.get(path);
    if (part instanceof Prefab) return part;
    const data = this.data.templates?.[path];
    if (!data) throw new Error(`${this._uuid}: ${user} needs ${path}, which is neither a template here nor a loaded prefab`);
    const template = new Prefab({ templates: this.data.templates, ...data }, this.parts);
    template._uuid = `${this._uuid}/${path}`;
    this.templates.set(path, template);
    return template;
  }

  private error(node: Node, text: string): Error {
    return new Error(`${this._uuid}: ${node.name} ${text}`);
  }
}

const STRUCTURE = { use: 1, set: 1, children: 1, templates: 1 };

const isData = (value: unknown): value is Record<string, unknown> =>
  Array.isArray(value) || (typeof value === "object" && value !== null && Object.getPrototypeOf(value) === Object.prototype);

type Amount = number | [across: number, down: number];
const both = (value: Amount): [number, number] => (typeof value === "number" ? [value, value] : value);

function layoutOf(key: "row" | "col" | "grid", value: unknown, { size, width, height, pin }: NodeData): object {
  const given = (typeof value === "object" && !Array.isArray(value) ? value : { gap: value }) as { gap?: Amount; pad?: Amount };
  const { gap, pad, ...rest } = given;
  const [spacingX, spacingY] = both(gap ?? 0);
  const [x, y] = both(pad ?? 0);
  const held = pin ? pinOf(pin) : {};
  return {
    type: key === "col" ? "column" : key,
    ...(gap !== undefined && { spacingX, spacingY }),
    ...(pad !== undefined && { paddingLeft: x, paddingRight: x, paddingTop: y, paddingBottom: y }),
    ...(((size ?? width) !== undefined || ("left" in held && "right" in held)) && { fitWidth: false }),
    ...(((size ?? height) !== undefined || ("top" in held && "bottom" in held)) && { fitHeight: false }),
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
  fit: { horizontalCenter: 0, verticalCenter: 0, fit: true },
  cover: { horizontalCenter: 0, verticalCenter: 0, cover: true },
};

function pinOf(value: unknown): object {
  if (typeof value !== "string") return value as object;
  // An unknown word stays as a property that no widget has, and is reported as such.
  return Object.assign({}, ...value.split(" ").map((word) => PINS[word] ?? { [word]: 0 })) as object;
}

type Part = Prefab | SpriteFrame;

/** The paths of other prefabs and of pictures that a prefab's data names. */
function* partsNamedIn(data: unknown): Generator<[path: string, type: AssetType<Part>]> {
  if (typeof data !== "object" || data === null) return;
  for (const [key, value] of Object.entries(data)) {
    if (typeof value === "string" && value.includes("/") && key in NAMING) yield [value, NAMING[key as keyof typeof NAMING]];
    else yield* partsNamedIn(value);
  }
}

const NAMING = { use: Prefab, $prefab: Prefab, $picture: SpriteFrame };

/** Prefabs and pictures inside prefabs. They stay loaded, as most screens share them. */
const sharedParts = new State(() => new Map<string, Promise<Part>>());

function loadPart(path: string, type: AssetType<Part>): Promise<Part> {
  const known = sharedParts.value;
  let loading = known.get(path);
  if (!loading) {
    known.set(path, (loading = Bundle.asset(path, type)));
    loading.catch(() => known.delete(path));
  }
  return loading;
}

/** Paths used by each prefab. Two that contain each other would wait for each other. */
const partsByPrefab = new State(() => new Map<string, readonly string[]>());

const contains = (path: string, part: string): boolean =>
  path === part || (partsByPrefab.value.get(path) ?? []).some((one) => contains(one, part));

/** Yields the pictures with which a prefab's sprites begin. */
function* picturesIn(data: unknown): Generator<string> {
  if (typeof data !== "object" || data === null) return;
  for (const [key, value] of Object.entries(data)) {
    if (key === "source" && typeof value === "string" && value.includes("/")) yield value;
    else yield* picturesIn(value);
  }
}

/** Loads these pictures, so that a screen doesn't appear bit by bit. The sprites report missing ones. */
async function fetchPictures(data: NodeData): Promise<void> {
  const fetch = fetchTexture.value;
  if (!fetch) return;
  const one = async (path: string): Promise<void> => fetch((await Bundle.asset(path, SpriteFrame)).texture);
  await Promise.allSettled([...new Set(picturesIn(data))].map(one));
}

/** Loads the code of all further classes. */
export const loadAllClasses = port(async (): Promise<void> => {});

/** Whether a prefab uses an unknown component. */
const lacksClass = ({ children, templates, set, ...own }: NodeData): boolean =>
  Object.keys(own).some((key) => isComponent(key) && !ClassUtils.getClass(key)) ||
  [children, templates, set].some((nodes) => Object.values(nodes ?? {}).some(lacksClass));

/** Creates a prefab once everything that its data refer to is loaded. */
export async function makePrefab(data: NodeData, path = ""): Promise<Prefab> {
  const names = new Map(partsNamedIn(data));
  const circle = [...names.keys()].find((part) => contains(part, path));
  if (circle) throw new Error(`${path} contains itself through ${circle}`);
  if (path) partsByPrefab.value.set(path, [...names.keys()]);
  const parts = [...names].map(async ([part, type]) => [part, await loadPart(part, type)] as const);
  const [loaded] = await Promise.all([Promise.all(parts), fetchPictures(data), lacksClass(data) && loadAllClasses()]);
  return new Prefab(data, new Map(loaded));
}

assetReader(Prefab, async (bundle, path) => makePrefab((await bundle.readJson(path)) as NodeData, `${bundle.name}/${path}`));
