import { ListItemRenderComponent } from "@/component/ui/list/ListItemRenderComponent";
import { ease } from "@/engine/ease";
import { Node } from "@/engine/Node";
import { stopTweens, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameSprite } from "@/extension/game/GameSprite";
import { bind } from "@/extension/view/ResBase";

interface Box {
  index: number;
  isLight: boolean;
}

const COLOURS = 4;
const SHELF = { boxes: 4, height: 126 };
/** Height of the upper shelf above the tray. */
const FALL = 402;

/** A box on the shelf. */
@RefClass
export class ActView414Item extends bind(ListItemRenderComponent<Box>, { box: GameSprite, light: Node }) {
  override setData(data: Box): void {
    super.setData(data);
    const { box, light } = this.ui;
    this.reset();
    box.source = `activity/new_ui/414/box${(data.index + Math.floor(data.index / COLOURS)) % COLOURS}`;
    light.active = data.isLight;
  }

  /** Animates the box when it has been chosen. */
  hop(): void {
    tween(this.ui.box.node).to(0.12, { scaleX: 1.15, scaleY: 1.15 }).to(0.12, { scaleX: 1, scaleY: 1 }).start();
  }

  /** Drops the box from its shelf into the tray. */
  drop(delay: number): void {
    const { node } = this.ui.box;
    const y = Math.floor(this.data.index / SHELF.boxes) * SHELF.height - FALL;
    this.ui.light.active = false;
    tween(node)
      .delay(delay)
      .to(0.14, { y: 34, angle: 8 }, { ease: ease.outQuad })
      .to(0.34, { y, angle: -30, opacity: 0 }, { ease: ease.inQuad })
      .start();
  }

  private reset(): void {
    const { node } = this.ui.box;
    stopTweens(node);
    Object.assign(node, { y: 0, angle: 0, opacity: 255, scaleX: 1, scaleY: 1 });
  }

  override onDisable(): void {
    this.reset();
  }
}
