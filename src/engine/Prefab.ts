import { ClassUtils } from "@/extension/basecore/ClassUtils";
import { port } from "@/extension/basecore/port";
import { State } from "@/extension/basecore/state";
import { Asset, fetchTexture, SpriteFrame } from "./assets";
import { assetReader, type AssetType, Bundle } from "./Bundle";
import type { Node } from "./Node";
import { isComponent, NodeBuilder } from "./NodeBuilder";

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
    return new NodeBuilder(this).build(name);
  }

  /** Returns a prefab that this one's data names: one of its own templates, or one loaded with it. */
  findPrefab(path: string, user: string): Prefab {
    const part = this.templates.get(path) ?? this.parts.get(path);
    if (part instanceof Prefab) return part;
    const data = this.data.templates?.[path];
    if (!data) throw new Error(`${this._uuid}: ${user} needs ${path}, which is neither a template here nor a loaded prefab`);
    const template = new Prefab({ templates: this.data.templates, ...data }, this.parts);
    template._uuid = `${this._uuid}/${path}`;
    this.templates.set(path, template);
    return template;
  }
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
