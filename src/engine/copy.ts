import { Asset } from "./assets";
import { Component } from "./Component";
import { Node } from "./Node";

const FIELDS = ["x", "y", "angle", "scaleX", "scaleY", "width", "height", "anchorX", "anchorY", "opacity", "color", "zIndex"] as const;

/** Nodes and components of a template, each with its copy. */
type Twins = Map<unknown, Node | Component>;
type Fields = Record<PropertyKey, unknown>;

/**
 * Copies a node with its subtree. Components take over the template's settings. Those that point at something inside the template point at
 * its copy. A component's `#private` state and the objects that it creates for itself aren't copied.
 */
export function copy(template: Node): Node {
  const twins: Twins = new Map();
  const node = copyNodes(template, twins);
  for (const [from, to] of twins) if (to instanceof Component) copySettings(from as Component, to, twins);
  return node;
}

function copyNodes(template: Node, twins: Twins): Node {
  const node = new Node(template.name);
  twins.set(template, node);
  for (const component of template.components) {
    const twin = new (component.constructor as new () => Component)();
    twins.set(component, twin);
    node.attach(twin);
  }
  for (const child of template.children) node.addChild(copyNodes(child, twins));
  for (const field of FIELDS) node[field] = template[field];
  const { active, clips, isPart, isPrefab, isRenderGroup } = template;
  return Object.assign(node, { active, clips, isPart, isPrefab, isRenderGroup });
}

function copySettings(from: Component, to: Component, twins: Twins): void {
  const source = from as unknown as Fields;
  const target = to as unknown as Fields;
  const copyField = (key: PropertyKey): void => {
    const value = source[key];
    // Most fields still have the values of a new component.
    if (value !== target[key] && key !== "node" && isSetting(value)) target[key] = resolve(value, twins);
  };
  Object.keys(source).forEach(copyField);
  Object.getOwnPropertySymbols(source).forEach(copyField);
  if (!from.enabled) to.enabled = false;
}

const isData = (value: object): boolean => Array.isArray(value) || Object.getPrototypeOf(value) === Object.prototype;

function isSetting(value: unknown): boolean {
  if (typeof value !== "object" || value === null) return typeof value !== "function";
  return isData(value) || value instanceof Asset || value instanceof Component || value instanceof Node;
}

/** Returns a copy of a value that points at the copies of nodes and components. */
function resolve(value: unknown, twins: Twins): unknown {
  if (typeof value !== "object" || value === null) return value;
  if (!isData(value)) return twins.get(value) ?? value;
  if (Array.isArray(value)) return value.map((item) => resolve(item, twins));
  return Object.fromEntries(Object.entries(value).map(([key, field]) => [key, resolve(field, twins)]));
}
