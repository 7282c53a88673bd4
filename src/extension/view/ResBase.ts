import type { Component } from "@/engine/Component";
import { Node } from "@/engine/Node";
import type { AnyClass } from "../basecore/ClassUtils";
import { LogMgr } from "../log/LogMgr";

/** Finds the children of a prefab instance by name. */
export class ResBase {
  constructor(readonly Root: Node) {}

  getNode(name: string): Node | null {
    return ResBase.getNode(this.Root, name);
  }

  getComponent<T extends Component>(name: string, type: AnyClass<T>): T | null {
    return this.getNode(name)?.getComponent(type) ?? null;
  }

  static getNode(root: Node, name: string): Node | null {
    return root.name === name ? root : root.find(name);
  }
}

/** Children by node name: the component expected there, or `Node`. */
export type Elements = Record<string, AnyClass<Node | Component>>;
export type Bound<E extends Elements> = { readonly [K in keyof E]: InstanceType<E[K]> };

/** A class that declares the children it looks up in its prefab; tests check the names against the prefab. */
export interface Binding {
  readonly elements: Elements;
}

/**
 * Declares the children that a class binds: `class TipPanel extends bind(BasePanel, { btn_close: GameButton }) {}` finds them as
 * `this.ui.btn_close`, typed, once the prefab instance exists. Views, sub-views and components bind alike.
 */
export function bind<B extends AnyClass<object>, const E extends Elements>(
  Base: B,
  elements: E,
): B & AnyClass<{ readonly ui: Bound<E> }> & Binding {
  abstract class Bound extends Base {
    static readonly elements = { ...(Base as Partial<Binding>).elements, ...elements };

    // Bound on first use, since a list cell may get its data before it's in the scene.
    get ui(): Record<string, Node | Component> {
      const { root, node } = this as { root?: Node; node?: Node };
      return bindElements(this, (root ?? node)!);
    }
  }
  return Bound as never;
}

/** Looks up all children that an object's class declares. Missing ones are logged and replaced, so that the game goes on. */
export function bindElements(host: object, root: Node): Record<string, Node | Component> {
  const { elements = {} } = host.constructor as Partial<Binding>;
  const ui: Record<string, Node | Component> = {};
  for (const [name, type] of Object.entries(elements)) {
    const node = ResBase.getNode(root, name);
    const element = isNode(type) ? node : node?.getComponent(type as AnyClass<Component>);
    if (!element) LogMgr.logError(`${host.constructor.name}: ${root.name} has no ${name} (${type.name})`);
    ui[name] = element ?? placeholder(name, type);
  }
  Object.defineProperty(host, "ui", { value: ui });
  return ui;
}

const isNode = (type: AnyClass): boolean => type === Node;

function placeholder(name: string, type: AnyClass<Node | Component>): Node | Component {
  const node = new Node(name);
  return isNode(type) ? node : node.addComponent(type as unknown as new () => Component);
}
