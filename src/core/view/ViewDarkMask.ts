import { Component } from "@/engine/Component";
import { Dim } from "@/engine/components/Dim";
import { Widget } from "@/engine/components/Widget";
import { Node, NodeEvent } from "@/engine/Node";
import { UIAnimationAlpha } from "@/extension/view/animation/ViewAnimation";

const SHADE = 178;

/** The darkening behind a panel: swallows touches and tells of taps. */
export class ViewDarkMask extends Component {
  onTap: () => void = () => {};

  static create(duration: number, onTap: () => void): ViewDarkMask {
    const node = new Node("darkMask");
    node.attach(Object.assign(new Widget(), { left: 0, right: 0, top: 0, bottom: 0 }));
    node.color = 0;
    node.addComponent(Dim);
    const fade = node.addComponent(UIAnimationAlpha);
    fade.toAlpha = SHADE;
    fade.openDuration = duration;
    const mask = node.addComponent(ViewDarkMask);
    mask.onTap = onTap;
    return mask;
  }

  override onLoad(): void {
    this.node.on(NodeEvent.TouchStart, () => {});
    this.node.on(NodeEvent.TouchEnd, () => this.onTap());
    this.getComponent(UIAnimationAlpha)!.playOpen();
  }
}
