import { ClassUtils } from "@/extension/basecore/ClassUtils";
import { parseColor } from "./color";
import "./components/Layout";
import "./components/FitHeight";
import "./components/FitLists";
import "./components/Widget";
import type { Component } from "./Component";
import { Node } from "./Node";
import type { NodeData, Prefab } from "./Prefab";

/** Builds one instance of a prefab. */
export class NodeBuilder {
  /** Properties with objects or lists, which may refer to other parts of the instance. */
  private readonly references: { component: Component; key: string; value: object }[] = [];

  constructor(private readonly prefab: Prefab) {}

  build(name: string): Node {
    const root = this.buildNode(name, this.prefab.data);
    // They can point at anything in the instance, so they are set once all nodes exist.
    for (const { component, key, value } of this.references) {
      Object.assign(component, { [key]: this.resolve(value, component.node, root) });
    }
    return root;
  }

  private buildNode(name: string, data: NodeData): Node {
    const node = data.use ? this.prefab.findPrefab(data.use, name).instantiate(name) : new Node(name);
    node.isPrefab = !!data.use;
    this.fill(node, data);
    return node;
  }

  private fill(node: Node, data: NodeData): void {
    const nodeProperties: [key: string, value: unknown][] = [];
    for (const [key, value] of Object.entries(data)) {
      if (key in STRUCTURE) continue;
      if (isComponent(key)) [value].flat().forEach((properties, i) => this.fillComponent(node, key, properties as object, i));
      else if (key === "row" || key === "col" || key === "grid") this.fillComponent(node, "Layout", layoutOf(key, value, data));
      else if (key === "pin") this.fillComponent(node, "Widget", pinOf(value));
      else nodeProperties.push([key, value]);
    }
    // Components may change their node, so its own properties come last.
    for (const [key, value] of nodeProperties) this.setNodeProperty(node, key, value);
    for (const [name, child] of Object.entries(data.children ?? {})) node.addChild(this.buildNode(name, child));
    for (const [name, changes] of Object.entries(data.set ?? {})) {
      const target = node.find(name);
      if (!target) throw this.error(node, `has no ${name} to change`);
      this.fill(target, changes);
    }
  }

  private setNodeProperty(node: Node, key: string, value: unknown): void {
    const pair = value as [number, number];
    if (key === "size") node.setSize(...pair);
    else if (key === "at") node.setPosition(...pair);
    else if (key === "anchor") [node.anchorX, node.anchorY] = pair;
    else if (key === "color") node.color = parseColor(value as string);
    else if (typeof (node as unknown as Record<string, unknown>)[key] === typeof value) Object.assign(node, { [key]: value });
    else throw this.error(node, `has no property ${key} that could be ${JSON.stringify(value)}`);
  }

  private fillComponent(node: Node, name: string, properties: object, index = 0): void {
    const component = this.findOrAddComponent(node, name, index);
    for (const [key, value] of Object.entries(properties)) {
      if (!(key in component)) throw this.error(node, `has no property ${key} on its ${name}`);
      const isColor = typeof value === "string" && key.toLowerCase().endsWith("color");
      if (isData(value)) this.references.push({ component, key, value });
      else Object.assign(component, { [key]: isColor ? parseColor(value) : value });
    }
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

  /** Returns a copy of a value for one instance, with its references resolved. */
  private resolve(value: unknown, node: Node, root: Node): unknown {
    if (!isData(value)) return value;
    if ("$picture" in value) return this.prefab.parts.get(value.$picture as string);
    if ("$prefab" in value) return this.prefab.findPrefab(value.$prefab as string, node.name);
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

  private error(node: Node, text: string): Error {
    return new Error(`${this.prefab._uuid}: ${node.name} ${text}`);
  }
}

/** What `fill` doesn't take for a property. */
const STRUCTURE = { use: 1, set: 1, children: 1, templates: 1 };

/** Whether a property is a component with its own ones. */
export const isComponent = (key: string): boolean => (key[0]! >= "A" && key[0]! <= "Z") || !!ClassUtils.getClass(key);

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
