import { Component } from "@/engine/Component";
import { Widget } from "@/engine/components/Widget";
import { Node, NodeEvent } from "@/engine/Node";
import { GameSprite } from "@/extension/game/GameSprite";
import { UIAnimationAlpha } from "@/extension/view/animation/ViewAnimation";

/** The darkening behind a panel: swallows touches and tells of taps. */
export class ViewDarkMask extends Component {
  constructor(
    readonly fade: UIAnimationAlpha,
    private readonly onTap: () => void,
  ) {
    super();
  }

  static create(alpha: number, duration: number, onTap: () => void): ViewDarkMask {
    const node = new Node("darkMask");
    node.color = 0x130d2b;
    node.attach(Object.assign(new Widget(), { left: 0, right: 0, top: 0, bottom: 0 }));
    node.attach(Object.assign(new GameSprite(), { fit: true, source: "resources/ui/common_unpack/bg/white_rect" }));
    const fade = Object.assign(new UIAnimationAlpha(), {
      toAlpha: alpha,
      openDuration: duration,
      effectByView: false,
      playCloseAnimation: true,
    });
    node.attach(fade);
    const mask = new ViewDarkMask(fade, onTap);
    node.attach(mask);
    return mask;
  }

  override onLoad(): void {
    this.node.on(NodeEvent.TouchStart, () => {});
    this.node.on(NodeEvent.TouchEnd, () => this.onTap());
    this.fade.playOpen();
  }
}
