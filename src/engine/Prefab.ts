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
    const pendingReferences: (() => void)[] = [];
    const root = this.build(name, this.data, pendingReferences);
    // References can point at anything in the instance, so they are set once all nodes exist.
    for (const setReference of pendingReferences) setReference();
    return root;
  }

  private build(name: string, data: NodeData, pendingReferences: (() => void)[], root?: Node): Node {
    const node = data.use ? this.findPrefab(data.use, name).instantiate(name) : new Node(name);
    node.isPrefab = !!data.use;
    this.fill(node, data, pendingReferences, root ?? node);
    return node;
  }

  private fill(node: Node, data: NodeData, pendingReferences: (() => void)[], root: Node): void {
    const fillComponent = (name: string, properties: object, index = 0): void => {
      const component = this.findOrAddComponent(node, name, index);
      for (const [key, value] of Object.entries(properties)) this.setComponentProperty(component, key, value, pendingReferences, root);
    };
    const nodeProperties: [key: string, value: unknown][] = [];
    for (const [key, value] of Object.entries(data)) {
      if (key in STRUCTURE) continue;
      if (isComponent(key)) [value].flat().forEach((properties, i) => fillComponent(key, properties as object, i));
      else if (key === "row" || key === "col" || key === "grid") fillComponent("Layout", layoutOf(key, value, data));
      else if (key === "pin") fillComponent("Widget", pinOf(value));
      else nodeProperties.push([key, value]);
    }
    // Components may change their node, so its own properties come last.
    for (const [key, value] of nodeProperties) this.setProperty(node, key, value);
    for (const [name, child] of Object.entries(data.children ?? {})) node.addChild(this.build(name, child, pendingReferences, root));
    for (const [name, changes] of Object.entries(data.set ?? {})) {
      const target = node.find(name);
      if (!target) throw this.error(node, `has no ${name} to change`);
      this.fill(target, changes, pendingReferences, root);
    }
  }

  private setProperty(node: Node, key: string, value: unknown): void {
    const pair = value as [number, number];
    if (key === "size") node.setSize(...pair);
    else if (key === "at") node.setPosition(...pair);
    else if (key === "anchor") [node.anchorX, node.anchorY] = pair;
    else if (key === "color") node.color = parseColor(value as string);
    else if (typeof (node as unknown as Record<string, unknown>)[key] === typeof value) Object.assign(node, { [key]: value });
    else throw this.error(node, `has no property ${key} that could be ${JSON.stringify(value)}`);
  }

  /** Returns a node's component, or adds it. Changes to a nested prefab meet the existing one. */
  private findOrAddComponent(node: Node, name: string, index: number): Component {
    const existing = node.components.filter((component) => ClassUtils.getClassName(component) === name)[index];
    if (existing) return existing;
    const cls = ClassUtils.getClass<Component>(name);
    if (!cls) throw this.error(node, `has an unknown component ${name}`);
    const component = new cls();
    node.attach(component);
    return component;
  }

  private setComponentProperty(component: Component, key: string, value: unknown, pendingReferences: (() => void)[], root: Node): void {
    const { node } = component;
    if (!(key in component)) throw this.error(node, `has no property ${key} on its ${ClassUtils.getClassName(component)}`);
    const properties = component as unknown as Record<string, unknown>;
    if (isData(value)) {
      pendingReferences.push(() => {
        properties[key] = this.resolve(value, node, root);
      });
    } else properties[key] = typeof value === "string" && key.toLowerCase().endsWith("color") ? parseColor(value) : value;
  }

  /** Returns a copy of a value for one instance, with its references resolved. */
  private resolve(value: unknown, node: Node, root: Node): unknown {
    if (!isData(value)) return value;
    if ("$picture" in value) return this.parts.get(value.$picture as string);
    if ("$prefab" in value) return this.findPrefab(value.$prefab as string, node.name);
    if ("$" in value) {
      const [name, component] = (value.$ as string).split(".") as [string, string?];
      const targetNode = name ? root.find(name) : root;
      const target = component ? targetNode?.getComponent(component) : targetNode;
      if (!target) throw this.error(node, `points at ${value.$ as string}, which isn't there`);
      return target;
    }
    if (Array.isArray(value)) return value.map((item) => this.resolve(item, node, root));
    return Object.fromEntries(Object.entries(value).map(([key, field]) => [key, this.resolve(field, node, root)]));
  }

  private findPrefab(path: string, user: string): Prefab {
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
const toPair = (value: Amount): [across: number, down: number] => (typeof value === "number" ? [value, value] : value);

/** Returns the properties of a node's `Layout`. */
function layoutOf(key: "row" | "col" | "grid", value: unknown, { size, width, height, pin }: NodeData): object {
  const settings = (typeof value === "object" && !Array.isArray(value) ? value : { gap: value }) as { gap?: Amount; pad?: Amount };
  const { gap, pad, ...otherProperties } = settings;
  const layout: Record<string, unknown> = { type: key === "col" ? "column" : key };
  if (gap !== undefined) {
    const [spacingX, spacingY] = toPair(gap);
    Object.assign(layout, { spacingX, spacingY });
  }
  if (pad !== undefined) {
    const [x, y] = toPair(pad);
    Object.assign(layout, { paddingLeft: x, paddingRight: x, paddingTop: y, paddingBottom: y });
  }
  const edges = pin ? pinOf(pin) : {};
  if ((size ?? width) !== undefined || ("left" in edges && "right" in edges)) layout.fitWidth = false;
  if ((size ?? height) !== undefined || ("top" in edges && "bottom" in edges)) layout.fitHeight = false;
  return { ...layout, ...otherProperties };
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

/** Returns the properties of a node's `Widget`. */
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
    if (typeof value === "string" && value.includes("/") && key in PART_TYPES) yield [value, PART_TYPES[key as keyof typeof PART_TYPES]];
    else yield* partsNamedIn(value);
  }
}

/** What the path in a property names. */
const PART_TYPES = { use: Prefab, $prefab: Prefab, $picture: SpriteFrame };

/** Prefabs and pictures inside prefabs. They stay loaded, as most screens share them. */
const sharedParts = new State(() => new Map<string, Promise<Part>>());

function loadPart(path: string, type: AssetType<Part>): Promise<Part> {
  const parts = sharedParts.value;
  let loading = parts.get(path);
  if (!loading) {
    loading = Bundle.asset(path, type);
    parts.set(path, loading);
    loading.catch(() => parts.delete(path));
  }
  return loading;
}

/** Paths used by each prefab. Two that contain each other would wait for each other. */
const partsByPrefab = new State(() => new Map<string, readonly string[]>());

const contains = (path: string, part: string): boolean =>
  path === part || (partsByPrefab.value.get(path) ?? []).some((usedPath) => contains(usedPath, part));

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
  const fetchPicture = async (path: string): Promise<void> => fetch((await Bundle.asset(path, SpriteFrame)).texture);
  await Promise.allSettled([...new Set(picturesIn(data))].map(fetchPicture));
}

/** Loads the code of all further classes. */
export const loadAllClasses = port(async (): Promise<void> => {});

/** Whether a prefab uses an unknown component. */
const lacksClass = ({ children, templates, set, ...properties }: NodeData): boolean =>
  Object.keys(properties).some((key) => isComponent(key) && !ClassUtils.getClass(key)) ||
  [children, templates, set].some((nodes) => Object.values(nodes ?? {}).some(lacksClass));

/** Creates a prefab once everything that its data refer to is loaded. */
export async function makePrefab(data: NodeData, path = ""): Promise<Prefab> {
  const partTypes = new Map(partsNamedIn(data));
  const partPaths = [...partTypes.keys()];
  const circularPart = partPaths.find((partPath) => contains(partPath, path));
  if (circularPart) throw new Error(`${path} contains itself through ${circularPart}`);
  if (path) partsByPrefab.value.set(path, partPaths);
  const loadingParts = [...partTypes].map(async ([partPath, type]) => [partPath, await loadPart(partPath, type)] as const);
  const [parts] = await Promise.all([Promise.all(loadingParts), fetchPictures(data), lacksClass(data) && loadAllClasses()]);
  return new Prefab(data, new Map(parts));
}

assetReader(Prefab, async (bundle, path) => makePrefab((await bundle.readJson(path)) as NodeData, `${bundle.name}/${path}`));
