import { Node } from "@/engine/Node";
import { type Tween, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { GameSprite } from "@/extension/game/GameSprite";
import { GuildFortressMapBaseTile, type Place } from "./base/GuildFortressMapBaseTile";

/** Overlay above a tile: a picture, an animated model, or a text. */
export interface Overlay {
  imgSource?: string;
  effectSource?: string;
  effectAnim?: string;
  string?: string;
  offsetX?: number;
  offsetY?: number;
  /** Height of the movement up and down. */
  flowRange?: number;
}

/** Duration of a movement up or down. */
const BOB_SECONDS = 0.5;

@RefClass
export class GuildFortressMapOverlayTile extends GuildFortressMapBaseTile<Place> {
  private overlay: Overlay = {};
  private holder!: Node;
  private model!: GameSpine;
  private label!: GameLabel;
  private bobbing: Tween<Node> | undefined;

  protected override createNodes(root: Node): void {
    this.holder = new Node("overlay");
    root.addChild(this.holder);
    const addPart = (name: string): Node => {
      const node = new Node(name);
      this.holder.addChild(node);
      return node;
    };
    this.picture = addPart("img").addComponent(GameSprite);
    this.model = addPart("effect").addComponent(GameSpine);
    this.label = addPart("label").addComponent(GameLabel);
    Object.assign(this.label, { style: "number", fontSize: 40 });
  }

  show(tile: Place, overlay: Overlay): void {
    this.overlay = overlay;
    this.updateTileVo(tile);
  }

  protected override draw(): void {
    const { imgSource = "", effectSource = "", effectAnim = "", string = "", offsetX = 0, offsetY = 0, flowRange = 0 } = this.overlay;
    this.picture!.source = imgSource;
    this.model.source = effectSource;
    if (effectAnim) this.model.repeat(effectAnim);
    this.label.string = string;
    this.bobbing?.stop();
    const { holder } = this;
    holder.setPosition(offsetX, offsetY);
    if (!flowRange) return;
    this.bobbing = tween(holder).to(BOB_SECONDS, { y: offsetY + flowRange }).to(BOB_SECONDS, { y: offsetY - flowRange }).repeat().start();
  }

  override recover(): void {
    super.recover();
    this.bobbing?.stop();
  }
}
