import { Node, NodeEvent } from "@/engine/Node";
import { angleTo, type Point } from "@/engine/geometry";
import type { Prefab } from "@/engine/Prefab";
import type { TouchEvent } from "@/engine/Touch";
import { AudioConfig } from "@/extension/audio/AudioConfig";
import { AudioMgr } from "@/extension/audio/AudioMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { Mathf } from "@/extension/utils/Mathf";
import { bind } from "@/extension/view/ResBase";
import type { SnakeConfig } from "@/rules/activity/skillGames";
import { PlayerModule } from "../../../player/PlayerModule";
import { Crowd } from "../../field/Crowd";
import { GameField } from "../../field/GameField";

export interface SnakeArt {
  foodSp: string;
  bulletSp: string;
  topBatterSp: string;
  bottomBatterSp: string;
  /** A number from 1 to 3 is appended. */
  obstacleSp: string;
  bodySp: string;
  headSp: string;
  /** Size and colour of the count and the name. */
  labSize: number;
  labSizeColor: number;
  labname: number;
  labnameColor: number;
  bgSp: string;
}

type Range = readonly [min: number, max: number];
interface Bullet extends Point {
  vx: number;
  vy: number;
}
interface Turret extends Point {
  /** Seconds until the next shot, and that shot's index in the timing list. */
  wait: number;
  turn: number;
}

const { floor, random, abs, hypot, atan2, PI } = Math;
const between = ([least, most]: Range): number => least + floor(random() * (most - least + 1));
const EDGE = 26;
const HALF_SIDE = { stone: 44, bullet: 30, food: 46 };
const SAFE_SECONDS = 3;
/** Least distance of new things to the head, and to others. */
const FREE = { head: 230, others: 130 };
const SEGMENT_STEPS = 18;
/** Attempts to find a free place. */
const TRIES = 200;
/** The joystick's reach. */
const REACH = 70;

/** A snake eats its way over a map, past stones and turrets. */
@RefClass
export class SnakeMain extends bind(GameField, {
  mapBg: GameSprite, foodLayer: Node, bodyLayer: Node, obstacleLayer: Node, batterLayer: Node, bulletLayer: Node, snake: GameSprite,
  labSize: GameLabel, lab_name: GameLabel, touchArea: Node, ndJoystick: Node, knob: Node,
}) {
  piece: Prefab | null = null;
  private art: SnakeArt | undefined;
  private settings: SnakeConfig["field"] = {
    food: [20, 20], obstacles: [5, 5], turrets: [2, 2], seconds: [3], speed: 200, turning: 150, bulletSpeed: 0,
  };
  private head: Point = { x: 0, y: 0 };
  /** Current direction; undefined until the player steers. */
  private dir: Point | undefined;
  private angle = 0;
  private trail: Point[] = [];
  private food: Point[] = [];
  private obstacles: (Point & { look: number })[] = [];
  private turrets: Turret[] = [];
  private bullets: Bullet[] = [];
  private invincibleTimePassTime = 0;
  private readonly crowds = new Map<Node, Crowd>();

  override onEnable(): void {
    const { touchArea, ndJoystick } = this.ui;
    const { TouchStart, TouchMove, TouchEnd, TouchCancel } = NodeEvent;
    touchArea.oneFinger = true;
    this.listen(touchArea, TouchStart, (touch: TouchEvent) => {
      Object.assign(ndJoystick, this.node.toLocal(touch.point), { active: this.isPlaying });
      this.ui.knob.setPosition(0, 0);
    });
    this.listen(touchArea, TouchMove, (touch: TouchEvent) => this.steer(ndJoystick.toLocal(touch.point)));
    this.listen(touchArea, [TouchEnd, TouchCancel], () => void (ndJoystick.active = false));
  }

  steer({ x, y }: Point): void {
    const far = hypot(x, y);
    if (far < 8) return;
    this.dir = { x: x / far, y: y / far };
    const reach = Math.min(far, REACH);
    this.ui.knob.setPosition(this.dir.x * reach, this.dir.y * reach);
  }

  dress(art: SnakeArt): void {
    this.art = art;
    this.ui.mapBg.source = art.bgSp;
    this.ui.snake.source = art.headSp;
    const { labSize, lab_name } = this.ui;
    labSize.fontSize = art.labSize;
    labSize.node.color = art.labSizeColor;
    lab_name.fontSize = art.labname;
    lab_name.node.color = art.labnameColor;
    lab_name.string = PlayerModule.Ins.playerInfo?.name ?? "";
  }

  override prepare({ field }: SnakeConfig): void {
    this.settings = field;
  }

  protected override reset(): void {
    const { food, obstacles, turrets, seconds } = this.settings;
    Object.assign(this, { head: { x: 0, y: 0 }, dir: undefined, angle: 0, trail: [], bullets: [], invincibleTimePassTime: 0 });
    const some = <T extends object>(range: Range, more: (i: number) => T): (Point & T)[] =>
      Array.from({ length: between(range) }, (_, i) => ({ ...this.getMapRandomPos(), ...more(i) }));
    Object.assign(this, { obstacles: [], turrets: [] });
    this.obstacles = some(obstacles, () => ({ look: between([1, 3]) }));
    this.turrets = some(turrets, (i) => ({ wait: seconds[0]! + i * 0.7, turn: 0 }));
    this.food = some(food, () => ({}));
    this.ui.ndJoystick.active = false;
  }

  private getMapRandomPos(): Point {
    const { width, height } = this.ui.mapBg.node;
    const place = (size: number): number => (random() - 0.5) * (size - 160);
    let at = { x: place(width), y: place(height) };
    const isNear = (one: Point, far: number): boolean => hypot(at.x - one.x, at.y - one.y) < far;
    const others = [...this.obstacles, ...this.turrets];
    const isTaken = (): boolean => isNear(this.head, FREE.head) || others.some((one) => isNear(one, FREE.others));
    for (let i = 0; i < TRIES && isTaken(); i++) at = { x: place(width), y: place(height) };
    return at;
  }

  override step(seconds: number): void {
    const { head, dir } = this;
    const { speed, turning } = this.settings;
    if (dir) {
      const wanted = (atan2(dir.y, dir.x) * 180) / PI;
      const turn = ((wanted - this.angle + 540) % 360) - 180;
      this.angle += Mathf.clamp(turn, -turning * seconds, turning * seconds);
      const way = (this.angle * PI) / 180;
      this.trail.unshift({ ...head });
      this.trail.length = Math.min(this.trail.length, (this.score + 3) * SEGMENT_STEPS);
      head.x += Math.cos(way) * speed * seconds;
      head.y += Math.sin(way) * speed * seconds;
    }
    this.shoot(seconds);
    const { width, height } = this.ui.mapBg.node;
    if (abs(head.x) > width / 2 - EDGE || abs(head.y) > height / 2 - EDGE) return this.end();
    const near = (size: number) => (one: Point): boolean => abs(one.x - head.x) <= size && abs(one.y - head.y) <= size;
    if (this.invincibleTimePassTime < SAFE_SECONDS) {
      if (dir) this.invincibleTimePassTime += seconds;
    } else if (this.obstacles.some(near(HALF_SIDE.stone)) || this.bullets.some(near(HALF_SIDE.bullet))) return this.end();
    const isEaten = near(HALF_SIDE.food);
    for (const [i, one] of this.food.entries()) {
      if (!isEaten(one)) continue;
      this.food[i] = this.getMapRandomPos();
      this.addScore();
      AudioMgr.Ins.playSound(AudioConfig.UI_Equip);
    }
  }

  private shoot(seconds: number): void {
    const { seconds: pauses, bulletSpeed } = this.settings;
    const { head } = this;
    const { width, height } = this.ui.mapBg.node;
    for (const turret of this.turrets) {
      turret.wait -= seconds;
      if (turret.wait > 0 || !this.dir) continue;
      turret.turn++;
      turret.wait = pauses[turret.turn % pauses.length]!;
      const [dx, dy] = [head.x - turret.x, head.y - turret.y];
      const scale = (bulletSpeed || 400) / (hypot(dx, dy) || 1);
      this.bullets.push({ x: turret.x, y: turret.y, vx: dx * scale, vy: dy * scale });
    }
    for (const bullet of this.bullets) {
      bullet.x += bullet.vx * seconds;
      bullet.y += bullet.vy * seconds;
    }
    this.bullets = this.bullets.filter(({ x, y }) => abs(x) < width / 2 && abs(y) < height / 2);
  }

  protected override draw(): void {
    const { art, head, ui } = this;
    if (!art) return;
    const { mapBg, snake, labSize, lab_name, foodLayer, bodyLayer, obstacleLayer, batterLayer, bulletLayer } = ui;
    // The view follows the head, up to the map's edges.
    const view = (at: number, size: number, shown: number): number => -Mathf.clamp(at, (shown - size) / 2, (size - shown) / 2);
    const { width, height } = mapBg.node;
    mapBg.node.setPosition(view(head.x, width, this.node.width), view(head.y, height, this.node.height));
    type Of<T, Value> = (thing: T) => Value;
    const show = <T extends Point>(
      layer: Node, things: readonly T[], size: number, look: Of<T, string>, turn: Of<T, number> = () => 0,
    ): void => {
      let crowd = this.crowds.get(layer);
      if (!crowd) this.crowds.set(layer, (crowd = new Crowd(this.piece!, layer)));
      crowd.show(things, (node, thing) => {
        node.setPosition(thing.x, thing.y);
        node.setSize(size, size);
        node.angle = turn(thing);
        node.getComponent(GameSprite)!.source = look(thing);
      });
    };
    const toHead = (one: Point): number => angleTo(one, head);
    show(foodLayer, this.food, 50, () => art.foodSp);
    show(obstacleLayer, this.obstacles, 96, ({ look }) => art.obstacleSp + look);
    const parts = this.turrets.flatMap((turret) => [{ ...turret, isTop: false }, { ...turret, isTop: true }]);
    show(batterLayer, parts, 100, ({ isTop }) => (isTop ? art.topBatterSp : art.bottomBatterSp), (one) => (one.isTop ? toHead(one) : 0));
    show(bulletLayer, this.bullets, 34, () => art.bulletSp);
    show(bodyLayer, this.trail.filter((_, i) => i % SEGMENT_STEPS === SEGMENT_STEPS - 1).reverse(), 54, () => art.bodySp);
    snake.node.setPosition(head.x, head.y);
    snake.node.angle = this.angle;
    // The head blinks while nothing can hurt it.
    const isSafe = this.invincibleTimePassTime < SAFE_SECONDS && !!this.dir;
    snake.node.opacity = isSafe && floor(this.invincibleTimePassTime * 8) % 2 ? 120 : 255;
    labSize.string = String(this.score);
    labSize.node.setPosition(head.x, head.y + 58);
    lab_name.node.setPosition(head.x, head.y + 86);
  }
}
