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
  lain: number;
}

const SIDE = 7;
const TYPES = 4;
const HALF_CELL = { x: 48, y: 30 };
const BOARD = { x: 0, y: -120 };
/** Number of equal tiles that leave a super tile. */
const SUPER_FROM = 6;
/** Cells a second. */
const SPEED = 11;
/** Factor for tiles cleared by a super tile. */
const CROSS_FACTOR = 5;
/** Seconds lost by a tap on a single tile, so that tapping at random doesn't pay. */
const WRONG = 2;
const SECONDS = { squash: 0.2, leave: 0.25, press: 0.2 };
const PRESSED_SCALE = 0.8;
const CLOCK: Point = { x: 270, y: 0 };
const STEPS = [[1, 0], [-1, 0], [0, 1], [0, -1]] as const;
const { min, max, round, sign, abs, ceil, floor, random, hypot } = Math;

/** A tap clears equal tiles that touch, which damages the figure beside the board. */
@RefClass
export class ChessField extends bind(GameField, {
  board: Node, model: RoleSpine, damages: EffectPool, lb_time: GameLabel, touchArea: Node,
}) {
  tile: Prefab | null = null;
  private art = "";
  private base = 10;
  private total = 60;
  /** Last seconds, when the clock warns. */
  private ending = 10;
  private cells: Tile[][] = [];
  /** Tiles that the current touch would clear, and its duration in seconds. */
  private pressed: Tile[] = [];
  private held = 0;
  /** Cleared tiles that are fading out, with their remaining seconds. */
  private leaving: { tile: Tile; left: number }[] = [];
  private time = 0;
  private crowd: Crowd | undefined;

  override onEnable(): void {
    const { touchArea, board } = this.ui;
    touchArea.oneFinger = true;
    let [i, j] = [0, 0];
    this.listen(touchArea, NodeEvent.TouchStart, (touch: TouchEvent) => {
      const { x, y } = board.toLocal(touch.point);
      const [across, down] = [x / HALF_CELL.x, -y / HALF_CELL.y];
      [i, j] = [round((across + down) / 2 + (SIDE - 1) / 2), round((down - across) / 2 + (SIDE - 1) / 2)];
      this.press(i, j);
    });
    // Sliding off cancels the tap.
    this.listen(touchArea, NodeEvent.TouchMove, ({ x, y, startX, startY }: TouchEvent) => {
      if (hypot(x - startX, y - startY) > HALF_CELL.x) this.pressed = [];
    });
    this.listen(touchArea, NodeEvent.TouchEnd, () => this.pressed.length && this.hit(i, j));
    this.listen(touchArea, NodeEvent.TouchCancel, () => void (this.pressed = []));
  }

  dress(art: string): void {
    this.art = art;
  }

  override prepare({ field: { base, total, ending, avatar } }: Pick<ChessConfig, "field">): void {
    Object.assign(this, { base, total, ending });
    const { model = "ZZX_skin_01" } = AvatarLO.get(avatar ?? 0) ?? {};
    this.ui.model.source = ResPathUtils.getSkeletonPath(model);
  }

  protected override reset(): void {
    this.time = this.total;
    this.pressed = [];
    this.leaving = [];
    this.ui.damages.clear();
    this.ui.model.playAction("daiji");
    this.deal();
  }

  private deal(): void {
    do this.cells = Array.from({ length: SIDE }, (_, i) => Array.from({ length: SIDE }, (__, j) => this.spawn(i, j)));
    while (!this.canHit);
  }

  private spawn(i: number, j: number): Tile {
    return { type: 1 + floor(random() * TYPES), isSuper: false, i, j, lain: SECONDS.squash };
  }

  /** The equal tiles around one, itself included. */
  private groupOf(i: number, j: number): [i: number, j: number][] {
    const { type } = this.cells[i]![j]!;
    const found = [[i, j] as [number, number]];
    for (const [x, y] of found) {
      for (const [dx, dy] of STEPS) {
        const [a, b] = [x + dx, y + dy];
        if (this.cells[a]?.[b]?.type === type && !found.some(([c, d]) => c === a && d === b)) found.push([a, b]);
      }
    }
    return found;
  }

  private get canHit(): boolean {
    return this.cells.some((line, i) => line.some((tile, j) => tile.isSuper || this.groupOf(i, j).length > 1));
  }

  private get isStill(): boolean {
    return this.cells.every((line, i) => line.every((tile, j) => tile.i === i && tile.j === j));
  }

  /** Tiles cleared by a hit. */
  private goneAt(i: number, j: number): [i: number, j: number][] {
    if (!this.cells[i]![j]!.isSuper) return this.groupOf(i, j);
    return this.cells.flatMap((line, a) => line.flatMap((_, b): [number, number][] => (a === i || b === j ? [[a, b]] : [])));
  }

  private press(i: number, j: number): void {
    this.held = 0;
    this.pressed = this.isPlaying && this.cells[i]?.[j] ? this.goneAt(i, j).map(([a, b]) => this.cells[a]![b]!) : [];
  }

  hit(i: number, j: number): void {
    const tile = this.cells[i]?.[j];
    this.pressed = [];
    if (!this.isPlaying || !tile || !this.isStill) return;
    const isAcross = tile.isSuper;
    const gone = this.goneAt(i, j);
    if (gone.length < 2) {
      this.time -= WRONG;
      this.showLoss(WRONG, CLOCK);
      return AudioMgr.Ins.playSound(AudioConfig.Close_View);
    }
    const damage = isAcross ? this.base * CROSS_FACTOR * gone.length : (this.base * gone.length * (gone.length + 1)) / 2;
    this.strike(damage);
    const isRich = !isAcross && gone.length >= SUPER_FROM;
    for (const [a, b] of gone) {
      if (isRich && a === i && b === j) continue;
      this.leaving.push({ tile: this.cells[a]![b]!, left: SECONDS.leave });
      this.cells[a]!.splice(b, 1, undefined as never);
    }
    if (isRich) tile.isSuper = true;
    // Closes the gaps in each line, and fills it up with new tiles.
    this.cells = this.cells.map((line, a) => {
      const left = line.filter(Boolean);
      const missing = SIDE - left.length;
      return [...Array.from({ length: missing }, (_, k) => this.spawn(a, k - missing - 1)), ...left];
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
    this.held += seconds;
    this.leaving = this.leaving.flatMap(({ tile, left }) => (left > seconds ? { tile, left: left - seconds } : []));
    const go = (at: number, to: number): number => at + sign(to - at) * min(abs(to - at), SPEED * seconds);
    for (const [i, line] of this.cells.entries()) {
      for (const [j, tile] of line.entries()) {
        const lain = tile.i === i && tile.j === j ? tile.lain + seconds : 0;
        Object.assign(tile, { i: go(tile.i, i), j: go(tile.j, j), lain });
      }
    }
    if (this.time <= 0) this.end();
  }

  protected override draw(): void {
    const { board, lb_time } = this.ui;
    lb_time.string = String(max(0, ceil(this.time)));
    lb_time.node.color = this.time <= this.ending ? 0xff6b5e : 0xffffff;
    board.setPosition(BOARD.x, BOARD.y);
    this.crowd ??= new Crowd(this.tile!, board);
    const tiles = this.cells.flat().sort((a, b) => a.i + a.j - b.i - b.j);
    const press = 1 - (1 - PRESSED_SCALE) * min(1, this.held / SECONDS.press);
    this.crowd.show([...tiles, ...this.leaving.map(({ tile }) => tile)], (node, tile, index) => {
      const { i, j, type, isSuper, lain } = tile;
      node.setPosition((i - j) * HALF_CELL.x, (SIDE - 1 - i - j) * HALF_CELL.y);
      const gone = this.leaving[index - tiles.length];
      const flat = 0.2 * max(0, 1 - abs((2 * lain) / SECONDS.squash - 1));
      const size = gone ? PRESSED_SCALE + (1 - gone.left / SECONDS.leave) / 2 : this.pressed.includes(tile) ? press : 1;
      Object.assign(node, { scaleX: size * (1 + flat), scaleY: size * (1 - flat) });
      // New tiles fade in at the board's edge.
      node.opacity = gone ? (255 * gone.left) / SECONDS.leave : 255 * min(1, max(0, 1 + j));
      node.getComponent(GameSprite)!.source = `${this.art}${isSuper ? "Chess_SuperSet_Bg_" : "Chess_Normal_Item_"}${type}`;
    });
  }
}
