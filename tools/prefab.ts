// Writes a new screen's first prefab from the children that its class binds.
import { existsSync, readFileSync } from "node:fs";
import { BasePanel } from "@/core/view/BasePanel";
import type { BaseView } from "@/core/view/BaseView";
import { TextDrawable } from "@/engine/components/Label";
import { Sprite } from "@/engine/components/Sprite";
import { Node } from "@/engine/Node";
import type { NodeData } from "@/engine/Prefab";
import { type AnyClass, ClassUtils } from "@/extension/basecore/ClassUtils";
import type { Binding } from "@/extension/view/ResBase";
import { list, save } from "./files";

const COMMON = "resources/prefabs/common";
const GAP = 80;

export default async function prefab([name]: string[]): Promise<void> {
  await import("@/game");
  const screen = ClassUtils.getClass<BaseView>(name ?? "");
  if (!screen) throw new Error(`no class is named ${name}`);
  const file = `assets/${new screen().skinName}.json`;
  if (existsSync(file)) throw new Error(`${file} stands already`);
  save(file, write(firstPrefab(screen)));
  console.log(file);
}

/** Every child stands below the one before it, on what all screens share where there is something of its class. */
export function firstPrefab(screen: new () => object): NodeData {
  const isPanel = screen.prototype instanceof BasePanel;
  const brought = isPanel ? Object.keys(read(`assets/${COMMON}/dialog.json`).children!) : [];
  const elements = Object.entries((screen as unknown as Partial<Binding>).elements ?? {}).filter(([name]) => !brought.includes(name));
  const top = ((elements.length - 1) / 2) * GAP;
  const children = Object.fromEntries(elements.map(([name, type], i) => [name, { at: [0, top - i * GAP], ...child(name, type) }]));
  return { ...(isPanel ? { use: `${COMMON}/dialog`, size: [620, Math.max(400, top * 2 + 240)] } : { pin: "fill" }), children };
}

function child(name: string, type: AnyClass): NodeData {
  if ((type as unknown) === Node) return { size: [100, 60] };
  const component = ClassUtils.getClassName(type);
  if (type.prototype instanceof TextDrawable) return { [component]: { string: name } };
  if (type.prototype instanceof Sprite) return { size: [60, 60], [component]: { fit: true, source: "resources/ui/missing" } };
  // The last component at its root says what a shared prefab is.
  const shared = list(`assets/${COMMON}`).find((file) => Object.keys(read(file)).findLast((key) => ClassUtils.getClass(key)) === component);
  if (shared) return { use: shared.replace(/^assets\/|\.json$/g, "") };
  return { size: [100, 60], [component]: {} };
}

const read = (file: string): NodeData => JSON.parse(readFileSync(file, "utf8")) as NodeData;

/** A child a line. */
function write({ children, ...own }: NodeData): string {
  const inline = (value: unknown): string => JSON.stringify(value, null, 1).replace(/\n\s*/g, " ").replace(/\[ | \]/g, (edge) => edge.trim());
  const lines = Object.entries(children!).map(([name, data]) => `    ${JSON.stringify(name)}: ${inline(data)}`);
  return `{\n  ${inline(own).slice(2, -2)},\n  "children": {\n${lines.join(",\n")}\n  }\n}\n`;
}
