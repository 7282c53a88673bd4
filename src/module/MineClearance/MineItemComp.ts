import { HeroDynamicModel } from "@/component/ui/HeroDynamicModel";
import { AbyssMazeEventLO, type AbyssMazeLO } from "@/config/pve";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { ease } from "@/engine/ease";
import { Node } from "@/engine/Node";
import { stopTweens, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine, MODEL_QUALITY } from "@/extension/game/GameSpine";
import { GameSprite } from "@/extension/game/GameSprite";
import { bind } from "@/extension/view/ResBase";
import { type AbyssMazeGrid_AbyssMaze_S2C as Grid, AbyssMazeGridType_AbyssMaze_Enum as Kind } from "@/proxy/proto/AbyssMazeProto";
import { distance, entranceOf, isGuard } from "@/rules/maze";

const PATH = "MineClearance/new_ui/";
const SECONDS = { nextRing: 0.2, halfTurn: 0.1 };
const BOSS_Y = { sky: 1680, ground: -52 };
/** Colours of the number of mines around a cell. */
const COUNT_COLORS = [0xffffff, 0x9fe0ff, 0xa4ec6f, 0xffd65c, 0xff8d86];

/** A cell as the player knows it. */
export interface MineCell {
  pos: number;
  layer: AbyssMazeLO;
  /** Set once the cell is open. */
  grid?: Grid;
  isInReach: boolean;
  onTap(pos: number): void;
}

export const getMyType = (eventId = 0): Kind => AbyssMazeEventLO.get(eventId)?.type ?? Kind.None;

/** A cell of the maze: in the fog, within reach, or open with what it holds. */
@RefClass
export class MineItemComp extends bind(BaseComponent<MineCell>, {
  all: Node,
  floor: GameSprite,
  itemIcon: GameSprite,
  fog: Node,
  bossSpine: HeroDynamicModel,
  mines: Node,
  numLb: GameLabel,
  spBaseBroken: GameSpine,
  sp_use: GameSpine,
}) {
  /** New data that the cell doesn't show yet. */
  private nextCell: MineCell | undefined;
  private onExplosion: (() => void) | undefined;

  override onEnable(): void {
    this.onPress(this, () => this.data.onTap(this.data.pos));
  }

  override setData(cell: MineCell): void {
    super.setData(cell);
    this.unschedule(this.reveal);
    const { all, spBaseBroken, sp_use, bossSpine, itemIcon } = this.ui;
    for (const moving of [all, bossSpine.node]) stopTweens(moving);
    all.scaleX = 1;
    spBaseBroken.node.active = sp_use.node.active = false;
    // A door that is still opening hides it.
    itemIcon.node.active = true;
    this.draw();
  }

  /** Shows new data once the wave from the opened cell has reached this one. */
  brokenFunc(openedPos: number, cell: MineCell, onExplosion?: () => void): void {
    this.nextCell = cell;
    this.onExplosion = onExplosion;
    this.unschedule(this.reveal);
    const rings = distance(openedPos, cell.pos);
    if (rings) this.scheduleOnce(this.reveal, SECONDS.nextRing * rings);
    else this.reveal();
  }

  private readonly reveal = (): void => {
    const { nextCell, onExplosion } = this;
    if (!nextCell) return;
    this.nextCell = undefined;
    const wasOpen = !!this.data.grid;
    const kind = getMyType(nextCell.grid?.eventId);
    if (!nextCell.grid || (wasOpen && kind !== Kind.Boss)) return this.turnTo(nextCell);
    this.setData(nextCell);
    if (wasOpen) return this.openDoor();
    this.play(this.ui.spBaseBroken, "ui_symg_dkxs");
    if (kind === Kind.Boss) this.bossAction();
    if (kind === Kind.Mine) this.mazeSpine(onExplosion);
  };

  /** Turns the cell over like a card, with the new data on the other side. */
  private turnTo(cell: MineCell): void {
    const { all } = this.ui;
    const showOtherSide = (): void => {
      super.setData(cell);
      this.draw();
    };
    stopTweens(all);
    tween(all).to(SECONDS.halfTurn, { scaleX: 0 }).call(showOtherSide).to(SECONDS.halfTurn, { scaleX: 1 }).start();
  }

  private draw(): void {
    const { pos, layer, grid, isInReach } = this.data;
    const { floor, itemIcon, fog, bossSpine, mines, numLb } = this.ui;
    const kind = getMyType(grid?.eventId);
    const isGuarded = isGuard(kind) && !grid?.isDone;
    // Where nothing is left, only the way down takes taps.
    this.getComponent(GameButton)!.enabled = !grid?.isDone || kind === Kind.Boss;
    if (grid) floor.source = `${PATH}cell_open`;
    else floor.source = isInReach ? `${PATH}cell_next` : `${PATH}cell`;
    fog.active = !grid && !isInReach;
    itemIcon.source = this.iconOf(kind);
    itemIcon.node.opacity = grid ? 255 : 130;

    bossSpine.node.active = isGuarded;
    bossSpine.node.y = BOSS_Y.ground;
    bossSpine.qualityLevel = MODEL_QUALITY.LOW;
    if (isGuarded) bossSpine.code = ((kind === Kind.Boss ? layer.boss : layer.guards) ?? [])[0]?.code ?? 0;

    const { mines: count = 0 } = grid ?? {};
    mines.active = !!count;
    // The number is in the middle when the cell shows nothing else, otherwise in a corner.
    const isAlone = !itemIcon.source && !isGuarded;
    Object.assign(mines, isAlone ? { x: 0, y: 0, scaleX: 1.3, scaleY: 1.3 } : { x: 30, y: -42, scaleX: 0.8, scaleY: 0.8 });
    numLb.string = String(count);
    numLb.node.color = COUNT_COLORS[Math.min(count, COUNT_COLORS.length - 1)]!;
    if (pos === entranceOf(layer.size)) itemIcon.source = ResPathUtils.getShuzhiPath("maze/rest");
  }

  private iconOf(kind: Kind): string {
    const { grid, isInReach } = this.data;
    if (!grid) return isInReach ? `${PATH}paw` : "";
    if (kind === Kind.Boss && grid.isDone) return `${PATH}auto/symg_img_xyc2`;
    if (kind === Kind.Mine) return `${PATH}blast`;
    return !grid.isDone && !isGuard(kind) ? ResPathUtils.getShuzhiPath(AbyssMazeEventLO.get(grid.eventId ?? 0)?.icon ?? "") : "";
  }

  /** Drops the boss from above. */
  private bossAction(): void {
    const { node } = this.ui.bossSpine;
    node.y = BOSS_Y.sky;
    const { scaleY } = node;
    tween(node).to(0.5, { y: BOSS_Y.ground }, { ease: ease.inQuad }).to(0.08, { scaleY: scaleY * 0.8 }).to(0.12, { scaleY }).start();
  }

  /** Plays the mine's explosion and calls `onExplosion` in the middle of it. */
  private mazeSpine(onExplosion?: () => void): void {
    const { node } = this.ui.itemIcon;
    tween(node).to(0.15, { scaleX: 1.8, scaleY: 1.8 }).call(() => onExplosion?.()).to(0.2, { scaleX: 1, scaleY: 1 }).start();
  }

  /** Opens the way down where the boss was. */
  openDoor(): void {
    const { itemIcon, sp_use } = this.ui;
    itemIcon.node.active = false;
    sp_use.node.setPosition(-5.5, -67);
    this.play(sp_use, "ui_symg_km", () => {
      itemIcon.node.active = true;
      itemIcon.source = `${PATH}auto/symg_img_xyc2`;
    });
  }

  private play(spine: GameSpine, name: string, onEnd?: () => void): void {
    spine.node.active = true;
    spine.source = `${PATH}spine/${name}`;
    spine.setCompleteListener(() => {
      spine.setCompleteListener(null);
      spine.node.active = false;
      onEnd?.();
    });
    spine.restart(name);
  }
}
