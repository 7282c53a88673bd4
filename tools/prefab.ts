// Generates a first prefab for a new screen from the children that its class binds, and for the items of its lists: SCREEN ITEM…
import { existsSync, readFileSync } from "node:fs";
import { BaseItem } from "@/component/ui/item/BaseItem";
import { ItemsComponent } from "@/component/ui/list/ItemsComponent";
import { ListView } from "@/component/ui/list/ListView";
import { BasePanel } from "@/core/view/BasePanel";
import { BaseView } from "@/core/view/BaseView";
import { TextDrawable } from "@/engine/components/Label";
import { Sprite } from "@/engine/components/Sprite";
import { Node } from "@/engine/Node";
import type { NodeData } from "@/engine/Prefab";
import { type AnyClass, ClassUtils } from "@/extension/basecore/ClassUtils";
import type { Binding } from "@/extension/view/ResBase";
import { Advice } from "./Advice";
import { list, save } from "./files";

const COMMON = "resources/prefabs/common";
const GAP = 16;

export default async function prefab([name = "", ...cells]: string[]): Promise<void> {
  await import("@/screens");
  const findClass = (className: string): new () => object => {
    const cls = ClassUtils.getClass<object>(className);
    if (!cls) throw new Advice(`no class is named ${className}`);
    return cls;
  };
  const screen = findClass(name);
  if (!(screen.prototype instanceof BaseView)) throw new Advice(`${name} is no screen; give the screen first, then the items of its lists`);
  const file = `assets/${(new screen() as BaseView).skinName}.json`;
  if (existsSync(file)) throw new Advice(`${file} stands already`);
  save(file, `${write(firstPrefab(screen, cells.map(findClass)))}\n`);
  console.log(file);
}

/** Returns a prefab with the children in a column. Uses the common prefab for each class that has one; lists get the items in order. */
export function firstPrefab(screen: new () => object, cells: readonly (new () => object)[] = []): NodeData {
  const elements = elementsOf(screen);
  const isPanel = screen.prototype instanceof BasePanel;
  const frame = `${COMMON}/${isPanel ? "dialog" : "screen"}`;
  const framePrefab = read(`assets/${frame}.json`);
  const inFrame = elements.map(({ name }) => name).filter((name) => hasChild(framePrefab, name));
  const children = childrenOf(screen, inFrame);
  const lists = elements.filter(({ type }) => type.prototype instanceof ItemsComponent);
  for (const [i, { name, type }] of lists.slice(0, cells.length).entries()) {
    Object.assign(children[name]!, { [type.name]: { itemPrefab: { $prefab: cells[i]!.name } } });
  }
  const templates = cells.map((cell) => [
    cell.name,
    { use: `${COMMON}/row`, [cell.name]: {}, children: { all: { row: GAP, children: childrenOf(cell) } } },
  ]);
  return {
    // Pages within another screen have no frame.
    ...(isPanel || inFrame.length ? { use: frame } : { pin: "fill" }),
    ...(isPanel && { size: [660, 900] }),
    ...(cells.length && { templates: Object.fromEntries(templates) as Record<string, NodeData> }),
    children: { all: { pin: { top: isPanel ? 80 : 112 }, col: GAP, children } },
  };
}

const hasChild = ({ children = {} }: NodeData, name: string): boolean =>
  name in children || Object.values(children).some((child) => hasChild(child, name));

/** Returns the children that a class binds. */
const elementsOf = (cls: unknown): { name: string; type: AnyClass }[] =>
  Object.entries((cls as Partial<Binding>).elements ?? {}).map(([name, type]) => ({ name, type }));

function childrenOf(cls: unknown, omitted: readonly string[] = []): Record<string, NodeData> {
  const elements = elementsOf(cls).filter(({ name }) => !omitted.includes(name));
  return Object.fromEntries(elements.map(({ name, type }) => [name, newChild(name, type)]));
}

function newChild(name: string, type: AnyClass): NodeData {
  if ((type as unknown) === Node) return { size: [100, 60] };
  const component = ClassUtils.getClassName(type);
  if (type.prototype instanceof TextDrawable) return { [component]: { string: name } };
  if (type.prototype instanceof Sprite) return { size: [60, 60], [component]: { fit: true, source: "resources/ui/missing" } };
  if (type === BaseItem) return { use: `${COMMON}/item`, size: [100, 100] };
  if (type === ListView) return { col: GAP, ListView: {} };
  // The last component at a common prefab's root is its class.
  const shared = list(`assets/${COMMON}`).find((file) => Object.keys(read(file)).findLast((key) => ClassUtils.getClass(key)) === component);
  if (!shared) return { size: [100, 60], [component]: {} };
  const caption = read(shared).children?.caption && { set: { caption: { GameLabel: { string: name } } } };
  return { use: shared.replace(/^assets\/|\.json$/g, ""), ...caption };
}

const read = (file: string): NodeData => JSON.parse(readFileSync(file, "utf8")) as NodeData;

/** Formats a value as JSON, on one line where it fits. */
function write(value: unknown, indent = ""): string {
  const line = JSON.stringify(value, null, 1).replace(/\n\s*/g, " ").replace(/\[ | \]/g, (edge) => edge.trim());
  if (indent && indent.length + line.length < 130) return line;
  const inner = `${indent}  `;
  const entries = Object.entries(value as object).map(([key, field]) => `${inner}${JSON.stringify(key)}: ${write(field, inner)}`);
  return `{\n${entries.join(",\n")}\n${indent}}`;
}
