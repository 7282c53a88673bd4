import { ColorOffsetEffect } from "@/component/effects/ColorOffsetEffect";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameSprite } from "@/extension/game/GameSprite";
import type { IPoolInstance } from "@/extension/pool/PoolMgr";
import type { Offset } from "@/rules/guildFortress/GuildFortressMapUtil";
import type { GuildFortressMapBaseTileVo } from "@/rules/guildFortress/mapData";
import type { GuildFortressMapBase, GuildFortressMapBaseTileBrushVo } from "./GuildFortressMapBase";

export type Place = Pick<GuildFortressMapBaseTileVo, "q" | "r" | "s">;

/** Picture of a tile. Hidden ones stay in the scene until the pool hands them out again. */
export class GuildFortressMapBaseTile<Tile extends Place = GuildFortressMapBaseTileVo> implements IPoolInstance {
  root: Node | undefined;
  protected map: GuildFortressMapBase | undefined;
  protected tile: Tile | undefined;
  protected picture: GameSprite | undefined;
  private isShown = false;

  get active(): boolean {
    return this.isShown;
  }

  set active(value: boolean) {
    this.isShown = value;
    if (!this.root) return;
    this.root.opacity = value ? 255 : 0;
    this.root.culled = !value;
  }

  get offsetPos(): Offset {
    return this.map && this.tile ? this.map.getOffsetPosByIndex(this.index) : [-1, -1];
  }

  get index(): number {
    return this.map && this.tile ? this.map.getIndexPosByCube(this.tile.q, this.tile.r, this.tile.s) : -1;
  }

  protected get brush(): GuildFortressMapBaseTileBrushVo | undefined {
    const { brushName } = (this.tile ?? {}) as Partial<GuildFortressMapBaseTileVo>;
    return brushName ? this.map?.getBrushVo(brushName) : undefined;
  }

  impl(): void {}

  init(map: GuildFortressMapBase, layer: Node): void {
    this.map = map;
    if (!this.root?.isValid) {
      this.root = new Node(this.constructor.name);
      this.picture = undefined;
      this.createNodes(this.root);
    }
    if (this.root.parent !== layer) layer.addChild(this.root);
    this.active = false;
  }

  /** Creates the nodes, once per instance. */
  protected createNodes(root: Node): void {
    const render = new Node("renderNode");
    root.addChild(render);
    this.picture = render.addComponent(GameSprite);
  }

  updateTileVo(tile: Tile): void {
    this.tile = tile;
    const { map, root } = this;
    if (!map || !root) return;
    const at = { x: root.x, y: root.y };
    map.getTileLocalPositionByCube(tile.q, tile.r, tile.s, at);
    root.setPosition(at.x, at.y);
    root.zIndex = map.getZIndex(tile.q, tile.r, tile.s);
    this.draw();
  }

  refresh(): void {
    if (this.tile) this.updateTileVo(this.tile);
  }

  /** Tints the picture. Without a colour it gets that of the brush. */
  overlyColor(color?: number): void {
    const { brush, picture } = this;
    if (!brush || !picture) return;
    picture.node.color = color ?? brush.spriteColor;
    picture.node.opacity = color === undefined ? brush.spriteOpacity : 255;
  }

  protected draw(): void {
    const { brush, picture } = this;
    if (!picture) return;
    picture.updateSpriteFrameAndRefCount(brush?.spriteFrame);
    if (!brush) return;
    picture.node.angle = brush.spritRotate;
    picture.node.setPosition(brush.spritPosOffset.x, brush.spritPosOffset.y);
    this.overlyColor();
  }

  recover(): void {
    this.active = false;
    this.map = this.tile = undefined;
  }

  destroy(): void {
    this.root?.destroy();
    this.root = this.picture = undefined;
  }
}

const TINT = "guildFortress/new_ui/tile/blz_img_fangkuaik";

/** The ground, in the colour of the guild that holds it. */
@RefClass
export class GuildFortressMapGroundTile extends GuildFortressMapBaseTile {
  private tint!: GameSprite;

  protected override createNodes(root: Node): void {
    super.createNodes(root);
    const color = new Node("colorNode");
    root.addChild(color);
    this.tint = color.addComponent(GameSprite);
  }

  override init(map: GuildFortressMapBase, layer: Node): void {
    super.init(map, layer);
    this.updateColor();
  }

  updateColor(color?: number): void {
    this.tint.node.active = color !== undefined;
    if (color === undefined) return;
    this.tint.source = TINT;
    this.tint.node.color = color;
  }
}

/** A building, which pulses while it's chosen. */
@RefClass
export class GuildFortressMapBuildTile extends GuildFortressMapBaseTile {
  private pulse!: ColorOffsetEffect;
  private isChosen = false;

  get isSelect(): boolean {
    return this.isChosen;
  }

  set isSelect(value: boolean) {
    this.isChosen = value;
    if (this.root) this.pulse.enabled = value;
  }

  protected override createNodes(root: Node): void {
    super.createNodes(root);
    this.pulse = this.picture!.node.addComponent(ColorOffsetEffect);
    Object.assign(this.pulse, { minFactor: 0, maxFactor: 0.7, cycleTime: 0.3, enabled: this.isChosen });
  }

  override recover(): void {
    super.recover();
    this.isSelect = false;
  }
}
