import { Component } from "@/engine/Component";
import { Widget } from "@/engine/components/Widget";
import { Node, NodeEvent } from "@/engine/Node";
import { GameSprite } from "@/extension/game/GameSprite";
import { UIAnimationAlpha } from "@/extension/view/animation/ViewAnimation";

/** The dark backdrop of a panel. Blocks touches and reports taps. */
export class ViewDarkMask extends Component {
  /** Keeps the darkness of several backdrops, given from front to back, from adding up. */
  static share(masks: readonly ViewDarkMask[]): void {
    let opacityInFront = 0;
    for (const { shade, node, fade } of masks) {
      shade.opacity = 255 * (1 - Math.min(opacityInFront / (fade.toAlpha || 1), 1));
      opacityInFront = Math.max(opacityInFront, node.opacity);
    }
  }

  constructor(
    readonly fade: UIAnimationAlpha,
    private readonly shade: Node,
    private readonly onTap: () => void,
  ) {
    super();
  }

  static create(alpha: number, duration: number, onTap: () => void): ViewDarkMask {
    const node = new Node("darkMask");
    const shade = Object.assign(new Node("shade"), { color: 0x130d2b });
    shade.attach(Object.assign(new GameSprite(), { fit: true, source: "resources/ui/common_unpack/bg/white_rect" }));
    for (const stretched of [node, shade]) stretched.attach(Object.assign(new Widget(), { left: 0, right: 0, top: 0, bottom: 0 }));
    node.addChild(shade);
    const fade = Object.assign(new UIAnimationAlpha(), {
      toAlpha: alpha,
      openDuration: duration,
      effectByView: false,
      playCloseAnimation: true,
    });
    node.attach(fade);
    const mask = new ViewDarkMask(fade, shade, onTap);
    node.attach(mask);
    return mask;
  }

  override onLoad(): void {
    this.node.on(NodeEvent.TouchStart, () => {});
    this.node.on(NodeEvent.TouchEnd, () => this.onTap());
    this.fade.playOpen();
  }
}
