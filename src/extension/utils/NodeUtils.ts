import { Widget } from "@/engine/components/Widget";
import type { Node } from "@/engine/Node";
import { i18n } from "../language/i18n";

type Missing = null | undefined;

/** Below 0 switches an alignment off. */
const distance = (value: number): number | null => (value < 0 ? null : value);

export const NodeUtils = {
  /** Pins a node to the given edges and centres of its parent, and to no others. */
  addWidget(node: Node | Missing, top = -1, bottom = -1, left = -1, right = -1, verticalCenter = -1, horizontalCenter = -1): Widget {
    if (!node) throw new Error(i18n("【addWidget】node不能为空"));
    const widget = node.getComponent(Widget) ?? node.addComponent(Widget);
    widget.top = distance(top);
    widget.bottom = distance(bottom);
    widget.left = distance(left);
    widget.right = distance(right);
    widget.verticalCenter = distance(verticalCenter);
    widget.horizontalCenter = distance(horizontalCenter);
    return widget;
  },

  addTransform(node: Node | Missing, width: number, height: number, anchorX = 0.5, anchorY = 0.5): Node {
    if (!node) throw new Error(i18n("【【addTransform】node不能为空"));
    node.setSize(width, height);
    node.anchorX = anchorX;
    node.anchorY = anchorY;
    return node;
  },

  /** From 0 to 255. */
  addUIOpacity(node: Node | Missing, opacity: number): void {
    if (!node) throw new Error(i18n("【addUIOpacity】node不能为空"));
    node.opacity = opacity;
  },

  /** Appends a subtree's node names in drawing order. A component's own `renderOrders` replaces the names of the children. */
  getRenderOrder(node: Node, output: string[]): void {
    output.push(node.name);
    const components: readonly { renderOrders?: readonly string[] }[] = node.components as readonly object[];
    const renderOrders = components.find((component) => component.renderOrders?.length)?.renderOrders;
    if (renderOrders) output.push(...renderOrders);
    else for (const child of node.children) NodeUtils.getRenderOrder(child, output);
  },
};
