import { GeneralConfig } from "@/core/config/GeneralConfig";
import { parseColor } from "@/engine/color";
import type { Component } from "@/engine/Component";
import type { TextDrawable } from "@/engine/components/Label";
import { Widget } from "@/engine/components/Widget";
import { Font } from "@/engine/Font";
import type { Node } from "@/engine/Node";
import { stopTweens, type Tween, tween } from "@/engine/Tween";
import { BlackEffect } from "@/extension/components/BlackEffect";
import { GrayEffect } from "@/extension/components/GrayEffect";
import { LogMgr } from "@/extension/log/LogMgr";
import { ResourceManager } from "@/extension/resources/ResourceManager";
import type { Vec3 } from "@/extension/utils/PosUtils";
import { ResPathUtils } from "./ResPathUtils";

function loadFont(path: string, label: TextDrawable, done?: (font: Font) => void): void {
  ResourceManager.sInstance.load(path, Font, (error, font) => {
    if (!font) return LogMgr.log(`font ${path}`, error);
    if (!label.isValid) return;
    done?.(font);
    label.font = font;
  });
}

/** Helpers for the nodes of screens. Returned tweens aren't started yet. */
export const UIUtils = {
  setGrey(node: Node, on: boolean): void {
    const effect = on ? UIUtils.getComponent(node, GrayEffect) : node.getComponent(GrayEffect);
    if (effect) effect.enabled = on;
  },

  /** Darkens a node. A larger factor makes it darker. */
  setBlack(node: Node, on: boolean, factor = 0.4): void {
    const effect = on ? UIUtils.getComponent(node, BlackEffect) : node.getComponent(BlackEffect);
    if (effect) Object.assign(effect, { blackFactor: factor, enabled: on });
  },

  /** Hides a node, which stays active and keeps its place. */
  setNodeRenderAble(node: Node, visible: boolean): void {
    node.opacity = visible ? 255 : 0;
  },

  setOpacity(node: Node, opacity: number): void {
    node.opacity = opacity;
  },

  setUISize(node: Node, width?: number | null, height?: number | null): void {
    node.setSize(width ?? node.width, height ?? node.height);
  },

  setWigdetHV(node: Node, horizontal: number, vertical: number): void {
    const widget = node.getComponent(Widget);
    if (widget) Object.assign(widget, { horizontalCenter: horizontal, verticalCenter: vertical });
  },

  setScaleVec3(node: Node, { x, y }: Vec3): void {
    Object.assign(node, { scaleX: x, scaleY: y });
  },

  /** Sets a bitmap font. */
  setFont(name: string, label: TextDrawable): void {
    loadFont(ResPathUtils.getFontPath(`bmf/${name}`), label, (font) => ResourceManager.sInstance.cacheAsset(font));
  },

  setCommonFont(name: string, label: TextDrawable): void {
    loadFont(`login/fonts/ttf/${name}`, label);
  },

  getComponent<T extends Component>(node: Node, type: new () => T): T {
    return node.getComponent(type) ?? node.addComponent(type);
  },

  /** Sets a text, and hides the label if it's empty. */
  showText(label: { string: string; node: Node }, text = ""): void {
    label.string = text;
    label.node.active = text !== "";
  },

  /** Shows a name in the colour of its quality. */
  showName(label: { string: string; node: Node }, thing: { readonly name: string; readonly color: number } | null | undefined): void {
    label.string = thing?.name ?? "";
    label.node.color = parseColor(GeneralConfig.getColorByColor(thing?.color ?? 0));
  },

  /** Marks a slot that can be filled. The mark blinks if there is something for it. */
  showPlus(mark: Node, isShown: boolean, { blinks = true, fadeSeconds = 1 } = {}): void {
    stopTweens(mark);
    mark.active = isShown;
    mark.opacity = 255;
    if (isShown && blinks) tween(mark).to(fadeSeconds, { opacity: 0 }).to(fadeSeconds, { opacity: 255 }).repeat().start();
  },

  /** Lets a node wag three times, over and over, or stops that. */
  wag(node: Node, isOn: boolean, angle = 5): void {
    stopTweens(node);
    node.angle = 0;
    if (!isOn) return;
    const wagging = tween(node);
    for (let i = 0; i < 3; i++) wagging.to(0.1, { angle }).to(0.1, { angle: -angle });
    wagging.to(0.05, { angle: 0 }).delay(0.4).repeat().start();
  },

  /** Lets a node rise from its place and come back, over and over. */
  bob(node: Node, height: number, seconds: number): void {
    const { y } = node;
    tween(node).to(seconds, { y: y + height }).to(seconds, { y }).repeat().start();
  },

  /** Swings from side to side. */
  shade: (node: Node, time = 0.25, angle = 10): Tween<Node> => tween(node).to(time, { angle }).to(time, { angle: -angle }).repeat(),

  /** Moves up and down around its place, each swing smaller by the damping. */
  shake(node: Node, duration: number, amplitude: number, count: number, damping: number): Tween<Node> {
    const { x, y } = node;
    const swingSeconds = duration / count;
    const shaking = tween(node).to(swingSeconds / 4, { x, y: y + amplitude });
    let height = amplitude;
    for (let i = 0; i < count; i++) {
      shaking.to(swingSeconds / 4, { x, y: y + height }).to(swingSeconds / 2, { x, y: y - height });
      height /= damping;
      shaking.to(swingSeconds / 2, { x, y: y + height });
    }
    return shaking.to(swingSeconds / 4, { x, y });
  },
};
