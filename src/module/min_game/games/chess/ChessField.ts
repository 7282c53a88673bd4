import { AvatarLO } from "@/config/hero";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { EffectPool } from "@/component/effects/EffectPool";
import type { Point } from "@/engine/geometry";
import { Node, NodeEvent } from "@/engine/Node";
import type { Prefab } from "@/engine/Prefab";
import type { TouchEvent } from "@/engine/Touch";
import { AudioConfig } from "@/extension/audio/AudioConfig";
import { AudioMgr } from "@/extension/audio/AudioMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { GameSprite } from "@/extension/game/GameSprite";
import { RoleSpine } from "@/extension/game/RoleSpine";
import { bind } from "@/extension/view/ResBase";
import type { ChessConfig } from "@/rules/activity/skillGames";
import { Crowd } from "../../field/Crowd";
import { GameField } from "../../field/GameField";
import { ActView337DamageComp } from "../ActView337DamageComp";

interface Tile {
  type: number;
  /** Clears its row and its column. */
  isSuper: boolean;
  /** Current position on the way to its cell, in cells. */
  i: number;
  j: number;
  /** Seconds since it reached its cell. */
  restSeconds: number;
}
type Cell = readonly [i: number, j: number];

const SIDE = 7;
const TYPES = 4;
const HALF_CELL = { x: 48, y: 30 };
const BOARD = { x: 0, y: -120 };
/** Least number of equal tiles that leave a super tile. */
const TILES_FOR_SUPER = 6;
const CELLS_PER_SECOND = 11;
/** Factor for tiles cleared by a super tile. */
const SUPER_FACTOR = 5;
/** Seconds lost by a tap on a single tile, so that tapping at random doesn't pay. */
const PENALTY_SECONDS = 2;
/** Seconds in which a tile that has come to rest is flat, a cleared one fades, and a pressed one shrinks. */
const SECONDS = { squash: 0.2, fade: 0.25, press: 0.2 };
const PRESSED_SCALE = 0.8;
/** Where lost seconds are shown. */
const CLOCK: Point = { x: 270, y: 0 };
const STEPS = [[1, 0], [-1, 0], [0, 1], [0, -1]] as const;
const { min, max, round, sign, abs, ceil, floor, random, hypot } = Math;

/** A tap clears equal tiles that touch, which damages the figure beside the board. */
@RefClass
export class ChessField extends bind(GameField, {
  board: Node, model: RoleSpine, hit_spine: GameSpine, damages: EffectPool, lb_time: GameLabel, touchArea: Node,
}) {
  tile: Prefab | null = null;
  private art = "";
  private basePoints!: number;
  private totalSeconds!: number;
  /** Last seconds, when the clock warns. */
  private warningSeconds!: number;
  private cells: Tile[][] = [];
  /** Tiles that the current touch would clear. */
  private pressedTiles: Tile[] = [];
  private pressSeconds = 0;
  /** Cleared tiles that are fading out. */
  private fadingTiles: { tile: Tile; remainingSeconds: number }[] = [];
  /** Remaining seconds of the run. */
  private time = 0;
  private crowd: Crowd | undefined;

  override onEnable(): void {
    const { touchArea, board } = this.ui;
    touchArea.oneFinger = true;
    let i = 0;
    let j = 0;
    this.listen(touchArea, NodeEvent.TouchStart, (touch: TouchEvent) => {
      const { x, y } = board.toLocal(touch.point);
      // The board stands on a corner.
      const across = x / HALF_CELL.x;
      const down = -y / HALF_CELL.y;
      i = round((across + down + SIDE - 1) / 2);
      j = round((down - across + SIDE - 1) / 2);
      this.press(i, j);
    });
    // Sliding off cancels the tap.
    this.listen(touchArea, NodeEvent.TouchMove, ({ x, y, startX, startY }: TouchEvent) => {
      if (hypot(x - startX, y - startY) > HALF_CELL.x) this.pressedTiles = [];
    });
    this.listen(touchArea, NodeEvent.TouchEnd, () => {
      if (this.pressedTiles.length) this.hit(i, j);
    });
    this.listen(touchArea, NodeEvent.TouchCancel, () => {
      this.pressedTiles = [];
    });
  }

  dress(art: string): void {
    this.art = art;
  }

  override prepare({ field }: Pick<ChessConfig, "field">): void {
    this.basePoints = field.basePoints;
    this.totalSeconds = field.totalSeconds;
    this.warningSeconds = field.warningSeconds;
    const { model = "ZZX_skin_01" } = AvatarLO.get(field.avatar ?? 0) ?? {};
    this.ui.model.source = ResPathUtils.getSkeletonPath(model);
  }

  protected override reset(): void {
    this.time = this.totalSeconds;
    this.pressedTiles = [];
    this.fadingTiles = [];
    this.ui.damages.clear();
    this.ui.model.playAction("daiji");
    this.deal();
  }

  private deal(): void {
    do this.cells = Array.from({ length: SIDE }, (_, i) => Array.from({ length: SIDE }, (__, j) => this.spawn(i, j)));
    while (!this.canHit);
  }

  private spawn(i: number, j: number): Tile {
    return { type: 1 + floor(random() * TYPES), isSuper: false, i, j, restSeconds: SECONDS.squash };
  }

  /** Returns a tile's cell, and those of all equal tiles that are connected with it. */
  private groupOf(startI: number, startJ: number): Cell[] {
    const { type } = this.cells[startI]![startJ]!;
    const group: Cell[] = [[startI, startJ]];
    for (const [i, j] of group) {
      for (const [di, dj] of STEPS) {
        const nextI = i + di;
        const nextJ = j + dj;
        if (this.cells[nextI]?.[nextJ]?.type !== type) continue;
        if (!group.some(([groupI, groupJ]) => groupI === nextI && groupJ === nextJ)) group.push([nextI, nextJ]);
      }
    }
    return group;
  }

  private get canHit(): boolean {
    return this.cells.some((line, i) => line.some((tile, j) => tile.isSuper || this.groupOf(i, j).length > 1));
  }

  private get isStill(): boolean {
    return this.cells.every((line, i) => line.every((tile, j) => tile.i === i && tile.j === j));
  }

  /** Returns the cells that a hit clears. */
  private cellsClearedAt(i: number, j: number): Cell[] {
    if (!this.cells[i]![j]!.isSuper) return this.groupOf(i, j);
    const allCells = this.cells.flatMap((line, lineI) => line.map((_, lineJ): Cell => [lineI, lineJ]));
    return allCells.filter(([cellI, cellJ]) => cellI === i || cellJ === j);
  }

  private press(i: number, j: number): void {
    this.pressSeconds = 0;
    this.pressedTiles = [];
    if (!this.isPlaying || !this.cells[i]?.[j]) return;
    this.pressedTiles = this.cellsClearedAt(i, j).map(([cellI, cellJ]) => this.cells[cellI]![cellJ]!);
  }

  hit(i: number, j: number): void {
    const tile = this.cells[i]?.[j];
    this.pressedTiles = [];
    if (!this.isPlaying || !tile || !this.isStill) return;
    const clearedCells = this.cellsClearedAt(i, j);
    const count = clearedCells.length;
    if (count < 2) {
      this.time -= PENALTY_SECONDS;
      this.showLoss(PENALTY_SECONDS, CLOCK);
      return AudioMgr.Ins.playSound(AudioConfig.Close_View);
    }
    this.strike(tile.isSuper ? this.basePoints * SUPER_FACTOR * count : (this.basePoints * count * (count + 1)) / 2);
    this.ui.hit_spine.restart(tile.isSuper ? "posui_hong" : "posui_huang");
    const becomesSuper = !tile.isSuper && count >= TILES_FOR_SUPER;
    for (const [cellI, cellJ] of clearedCells) {
      if (becomesSuper && cellI === i && cellJ === j) continue;
      this.fadingTiles.push({ tile: this.cells[cellI]![cellJ]!, remainingSeconds: SECONDS.fade });
      this.cells[cellI]!.splice(cellJ, 1, undefined as never);
    }
    if (becomesSuper) tile.isSuper = true;
    // Closes the gaps in each line, and fills it up with new tiles.
    this.cells = this.cells.map((line, lineI) => {
      const remainingTiles = line.filter(Boolean);
      const missing = SIDE - remainingTiles.length;
      return [...Array.from({ length: missing }, (_, k) => this.spawn(lineI, k - missing - 1)), ...remainingTiles];
    });
    if (!this.canHit) this.deal();
  }

  private strike(damage: number): void {
    const { model } = this.ui;
    this.addScore(damage);
    AudioMgr.Ins.playSound(AudioConfig.UI_Equip);
    model.playOnceAction("shouji");
    this.showLoss(damage, { x: (random() - 0.5) * 120, y: 40 });
  }

  private showLoss(loss: number, at: Point): void {
    const { damages } = this.ui;
    const node = damages.lend(at);
    node.getComponent(ActView337DamageComp)!.play(loss, () => damages.giveBack(node));
  }

  override step(seconds: number): void {
    this.time -= seconds;
    this.pressSeconds += seconds;
    for (const fadingTile of this.fadingTiles) fadingTile.remainingSeconds -= seconds;
    this.fadingTiles = this.fadingTiles.filter(({ remainingSeconds }) => remainingSeconds > 0);
    const moveTowards = (from: number, to: number): number => from + sign(to - from) * min(abs(to - from), CELLS_PER_SECOND * seconds);
    for (const [i, line] of this.cells.entries()) {
      for (const [j, tile] of line.entries()) {
        const isInPlace = tile.i === i && tile.j === j;
        tile.restSeconds = isInPlace ? tile.restSeconds + seconds : 0;
        tile.i = moveTowards(tile.i, i);
        tile.j = moveTowards(tile.j, j);
      }
    }
    if (this.time <= 0) this.end();
  }

  protected override draw(): void {
    const { board, lb_time } = this.ui;
    lb_time.string = String(max(0, ceil(this.time)));
    lb_time.node.color = this.time <= this.warningSeconds ? 0xff6b5e : 0xffffff;
    board.setPosition(BOARD.x, BOARD.y);
    this.crowd ??= new Crowd(this.tile!, board);
    const tiles = this.cells.flat().sort((a, b) => a.i + a.j - b.i - b.j);
    const pressedScale = 1 - (1 - PRESSED_SCALE) * min(1, this.pressSeconds / SECONDS.press);
    this.crowd.show([...tiles, ...this.fadingTiles.map(({ tile }) => tile)], (node, tile, index) => {
      const { i, j, type, isSuper, restSeconds } = tile;
      node.setPosition((i - j) * HALF_CELL.x, (SIDE - 1 - i - j) * HALF_CELL.y);
      const fadingTile = this.fadingTiles[index - tiles.length];
      let scale = this.pressedTiles.includes(tile) ? pressedScale : 1;
      // New tiles fade in at the board's edge.
      let opacity = min(1, max(0, 1 + j));
      if (fadingTile) {
        opacity = fadingTile.remainingSeconds / SECONDS.fade;
        scale = PRESSED_SCALE + (1 - opacity) / 2;
      }
      // A tile that has just come to rest is flat for a moment.
      const flatness = 0.2 * max(0, 1 - abs((2 * restSeconds) / SECONDS.squash - 1));
      node.scaleX = scale * (1 + flatness);
      node.scaleY = scale * (1 - flatness);
      node.opacity = 255 * opacity;
      node.getComponent(GameSprite)!.source = `${this.art}${isSuper ? "Chess_SuperSet_Bg_" : "Chess_Normal_Item_"}${type}`;
    });
  }
}
