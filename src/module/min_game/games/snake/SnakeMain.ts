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
  secondsToShot: number;
  shotCount: number;
}

const { floor, random, abs, hypot, atan2, PI } = Math;
const randomBetween = ([min, max]: Range): number => min + floor(random() * (max - min + 1));
/** Least distance of the head to the map's edge. */
const EDGE = 26;
/** Half the side of the square in which the head touches something. */
const HALF_SIDE = { stone: 44, bullet: 30, food: 46 };
const SAFE_SECONDS = 3;
/** Least distances of new things to the head, and to stones and turrets. */
const FREE_DISTANCE = { head: 230, obstacle: 130 };
/** Steps between two segments of the body. */
const SEGMENT_STEPS = 18;
/** Attempts to find a free place. */
const TRIES = 200;
/** Distance by which the joystick's knob can move. */
const KNOB_REACH = 70;

/** A snake eats its way over a map, past stones and turrets. */
@RefClass
export class SnakeMain extends bind(GameField, {
  mapBg: GameSprite, foodLayer: Node, bodyLayer: Node, obstacleLayer: Node, batterLayer: Node, bulletLayer: Node, snake: GameSprite,
  labSize: GameLabel, lab_name: GameLabel, touchArea: Node, ndJoystick: Node, knob: Node,
}) {
  piece: Prefab | null = null;
  private art: SnakeArt | undefined;
  private settings!: SnakeConfig["field"];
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
    this.listen(touchArea, [TouchEnd, TouchCancel], () => {
      ndJoystick.active = false;
    });
  }

  steer({ x, y }: Point): void {
    const distance = hypot(x, y);
    if (distance < 8) return;
    this.dir = { x: x / distance, y: y / distance };
    const knobDistance = Math.min(distance, KNOB_REACH);
    this.ui.knob.setPosition(this.dir.x * knobDistance, this.dir.y * knobDistance);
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
    const { food, obstacles, turrets, secondsBetweenShots } = this.settings;
    this.head = { x: 0, y: 0 };
    this.dir = undefined;
    this.angle = 0;
    this.trail = [];
    this.bullets = [];
    this.invincibleTimePassTime = 0;
    this.obstacles = [];
    this.turrets = [];
    // Each kind keeps its distance to those before it.
    const randomPlaces = (count: Range): Point[] => Array.from({ length: randomBetween(count) }, () => this.getMapRandomPos());
    this.obstacles = randomPlaces(obstacles).map((place) => ({ ...place, look: randomBetween([1, 3]) }));
    this.turrets = randomPlaces(turrets).map((place, i) => (
      { ...place, secondsToShot: secondsBetweenShots[0]! + i * 0.7, shotCount: 0 }
    ));
    this.food = randomPlaces(food);
    this.ui.ndJoystick.active = false;
  }

  private getMapRandomPos(): Point {
    const { width, height } = this.ui.mapBg.node;
    const randomPlace = (): Point => ({ x: (random() - 0.5) * (width - 160), y: (random() - 0.5) * (height - 160) });
    const obstacles = [...this.obstacles, ...this.turrets];
    const isFree = ({ x, y }: Point): boolean => {
      if (hypot(x - this.head.x, y - this.head.y) < FREE_DISTANCE.head) return false;
      return obstacles.every((obstacle) => hypot(x - obstacle.x, y - obstacle.y) >= FREE_DISTANCE.obstacle);
    };
    let place = randomPlace();
    for (let i = 0; i < TRIES && !isFree(place); i++) place = randomPlace();
    return place;
  }

  override step(seconds: number): void {
    const { head, dir } = this;
    const { speed, turning } = this.settings;
    if (dir) {
      const wantedAngle = (atan2(dir.y, dir.x) * 180) / PI;
      const turn = ((wantedAngle - this.angle + 540) % 360) - 180;
      this.angle = (this.angle + Mathf.clamp(turn, -turning * seconds, turning * seconds)) % 360;
      const radians = (this.angle * PI) / 180;
      this.trail.unshift({ ...head });
      this.trail.length = Math.min(this.trail.length, (this.score + 3) * SEGMENT_STEPS);
      head.x += Math.cos(radians) * speed * seconds;
      head.y += Math.sin(radians) * speed * seconds;
    }
    this.shoot(seconds);
    const { width, height } = this.ui.mapBg.node;
    if (abs(head.x) > width / 2 - EDGE || abs(head.y) > height / 2 - EDGE) return this.end();
    const touches = ({ x, y }: Point, halfSide: number): boolean => abs(x - head.x) <= halfSide && abs(y - head.y) <= halfSide;
    if (this.invincibleTimePassTime < SAFE_SECONDS) {
      if (dir) this.invincibleTimePassTime += seconds;
    } else {
      const hitsStone = this.obstacles.some((stone) => touches(stone, HALF_SIDE.stone));
      if (hitsStone || this.bullets.some((bullet) => touches(bullet, HALF_SIDE.bullet))) return this.end();
    }
    for (const [i, food] of this.food.entries()) {
      if (!touches(food, HALF_SIDE.food)) continue;
      this.food[i] = this.getMapRandomPos();
      this.addScore();
      AudioMgr.Ins.playSound(AudioConfig.UI_Equip);
    }
  }

  private shoot(seconds: number): void {
    const { secondsBetweenShots, bulletSpeed } = this.settings;
    const { head } = this;
    const { width, height } = this.ui.mapBg.node;
    for (const turret of this.turrets) {
      turret.secondsToShot -= seconds;
      if (turret.secondsToShot > 0 || !this.dir) continue;
      turret.shotCount++;
      turret.secondsToShot = secondsBetweenShots[turret.shotCount % secondsBetweenShots.length]!;
      const dx = head.x - turret.x;
      const dy = head.y - turret.y;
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
    const mapOffset = (headPosition: number, mapSize: number, viewSize: number): number =>
      -Mathf.clamp(headPosition, (viewSize - mapSize) / 2, (mapSize - viewSize) / 2);
    const { width, height } = mapBg.node;
    mapBg.node.setPosition(mapOffset(head.x, width, this.node.width), mapOffset(head.y, height, this.node.height));
    this.drawPieces(foodLayer, 50, this.food, () => art.foodSp);
    this.drawPieces(obstacleLayer, 96, this.obstacles, ({ look }) => art.obstacleSp + look);
    const turretParts = this.turrets.flatMap(({ x, y }) => [
      { x, y, picture: art.bottomBatterSp },
      { x, y, picture: art.topBatterSp, angle: angleTo({ x, y }, head) },
    ]);
    this.drawPieces(batterLayer, 100, turretParts, ({ picture }) => picture);
    this.drawPieces(bulletLayer, 34, this.bullets, () => art.bulletSp);
    const segments = this.trail.filter((_, i) => i % SEGMENT_STEPS === SEGMENT_STEPS - 1).reverse();
    this.drawPieces(bodyLayer, 54, segments, () => art.bodySp);
    snake.node.setPosition(head.x, head.y);
    snake.node.angle = this.angle;
    // The head blinks while nothing can hurt it.
    const isSafe = this.invincibleTimePassTime < SAFE_SECONDS && !!this.dir;
    snake.node.opacity = isSafe && floor(this.invincibleTimePassTime * 8) % 2 ? 120 : 255;
    labSize.string = String(this.score);
    labSize.node.setPosition(head.x, head.y + 58);
    lab_name.node.setPosition(head.x, head.y + 86);
  }

  private drawPieces<T extends Point & { angle?: number }>(
    layer: Node, size: number, pieces: readonly T[], pictureOf: (piece: T) => string,
  ): void {
    let crowd = this.crowds.get(layer);
    if (!crowd) {
      crowd = new Crowd(this.piece!, layer);
      this.crowds.set(layer, crowd);
    }
    crowd.show(pieces, (node, piece) => {
      node.setPosition(piece.x, piece.y);
      node.setSize(size, size);
      node.angle = piece.angle ?? 0;
      node.getComponent(GameSprite)!.source = pictureOf(piece);
    });
  }
}
