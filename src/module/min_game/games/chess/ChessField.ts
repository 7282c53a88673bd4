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
  /** It clears its row and its column. */
  isSuper: boolean;
  /** Where it is on its way to its cell, in cells. */
  i: number;
  j: number;
}

const [SIDE, TYPES] = [7, 4];
/** Half a cell on the screen, and the board's middle. */
const [HALF_X, HALF_Y, MIDDLE]: readonly [number, number, Point] = [48, 30, { x: 0, y: -120 }];
/** So many equal ones leave a super tile; cells a second that tiles move; what those of its cross count. */
const [SUPER, SPEED, CROSS] = [6, 11, 5];
/** Seconds that a tap on a single tile costs, told beside the clock: who looks first goes further than who taps fast. */
const WRONG = 2;
const CLOCK: Point = { x: 270, y: 0 };
const STEPS = [[1, 0], [-1, 0], [0, 1], [0, -1]] as const;
const { min, max, round, sign, abs, ceil, floor, random } = Math;

/** Equal tiles that touch go at a tap, and what they leave hits whoever stands beside the board. */
@RefClass
export class ChessField extends bind(GameField, {
  board: Node, model: RoleSpine, damages: EffectPool, lb_time: GameLabel, touchArea: Node,
}) {
  tile: Prefab | null = null;
  private art = "";
  private base = 10;
  private total = 60;
  /** The last seconds, in which the clock warns. */
  private ending = 10;
  private cells: Tile[][] = [];
  private time = 0;
  private crowd: Crowd | undefined;

  override onEnable(): void {
    this.listen(this.ui.touchArea, NodeEvent.TouchStart, (touch: TouchEvent) => {
      const { x, y } = this.ui.board.toLocal(touch.point);
      const [across, down] = [x / HALF_X, -y / HALF_Y];
      this.hit(round((across + down) / 2 + (SIDE - 1) / 2), round((down - across) / 2 + (SIDE - 1) / 2));
    });
  }

  dress(art: string): void {
    this.art = art;
  }

  override prepare([, , , [base, [total, ending]], avatar]: ChessConfig): void {
    Object.assign(this, { base, total, ending });
    const { model = "ZZX_skin_01" } = AvatarLO.get(avatar ?? 0) ?? {};
    this.ui.model.source = ResPathUtils.getSkeletonPath(model);
  }

  protected override reset(): void {
    this.time = this.total;
    this.ui.damages.clear();
    this.ui.model.playAction("daiji");
    this.deal();
  }

  private deal(): void {
    do this.cells = Array.from({ length: SIDE }, (_, i) => Array.from({ length: SIDE }, (__, j) => this.spawn(i, j)));
    while (!this.canHit);
  }

  private spawn(i: number, j: number): Tile {
    return { type: 1 + floor(random() * TYPES), isSuper: false, i, j };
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

  hit(i: number, j: number): void {
    const tile = this.cells[i]?.[j];
    if (!this.isPlaying || !tile || !this.isStill) return;
    const isAcross = tile.isSuper;
    const gone = isAcross
      ? this.cells.flatMap((line, a) => line.flatMap((_, b): [number, number][] => (a === i || b === j ? [[a, b]] : [])))
      : this.groupOf(i, j);
    if (gone.length < 2) {
      this.time -= WRONG;
      this.tell(WRONG, CLOCK);
      return AudioMgr.Ins.playSound(AudioConfig.Close_View);
    }
    const damage = isAcross ? this.base * CROSS * gone.length : (this.base * gone.length * (gone.length + 1)) / 2;
    this.strike(damage);
    const isRich = !isAcross && gone.length >= SUPER;
    for (const [a, b] of gone) if (!isRich || a !== i || b !== j) this.cells[a]!.splice(b, 1, undefined as never);
    if (isRich) tile.isSuper = true;
    // Each line closes up, and new tiles follow from its end.
    this.cells = this.cells.map((line, a) => {
      const left = line.filter(Boolean);
      const missing = SIDE - left.length;
      return [...Array.from({ length: missing }, (_, k) => this.spawn(a, k - missing - 1)), ...left];
    });
    if (!this.canHit) this.deal();
  }

  private strike(damage: number): void {
    const { model } = this.ui;
    this.gain(damage);
    AudioMgr.Ins.playSound(AudioConfig.UI_Equip);
    model.playOnceAction("shouji");
    this.tell(damage, { x: (random() - 0.5) * 120, y: 40 });
  }

  private tell(loss: number, at: Point): void {
    const { damages } = this.ui;
    const node = damages.lend(at);
    node.getComponent(ActView337DamageComp)!.play(loss, () => damages.giveBack(node));
  }

  override step(seconds: number): void {
    this.time -= seconds;
    const go = (at: number, to: number): number => at + sign(to - at) * min(abs(to - at), SPEED * seconds);
    for (const [i, line] of this.cells.entries()) {
      for (const [j, tile] of line.entries()) Object.assign(tile, { i: go(tile.i, i), j: go(tile.j, j) });
    }
    if (this.time <= 0) this.end();
  }

  protected override draw(): void {
    const { board, lb_time } = this.ui;
    lb_time.string = String(max(0, ceil(this.time)));
    lb_time.node.color = this.time <= this.ending ? 0xff6b5e : 0xffffff;
    board.setPosition(MIDDLE.x, MIDDLE.y);
    this.crowd ??= new Crowd(this.tile!, board);
    const tiles = this.cells.flat().sort((a, b) => a.i + a.j - b.i - b.j);
    this.crowd.show(tiles, (node, { i, j, type, isSuper }) => {
      node.setPosition((i - j) * HALF_X, (SIDE - 1 - i - j) * HALF_Y);
      // They come in from beyond the board's edge.
      node.opacity = j < 0 ? max(0, 255 * (1 + j)) : 255;
      node.getComponent(GameSprite)!.source = `${this.art}${isSuper ? "Chess_SuperSet_Bg_" : "Chess_Normal_Item_"}${type}`;
    });
  }
}
