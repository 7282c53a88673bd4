import { Node, NodeEvent } from "@/engine/Node";
import type { Prefab } from "@/engine/Prefab";
import type { TouchEvent } from "@/engine/Touch";
import { AudioConfig } from "@/extension/audio/AudioConfig";
import { AudioMgr } from "@/extension/audio/AudioMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { Mathf } from "@/extension/utils/Mathf";
import { bind } from "@/extension/view/ResBase";
import { Crowd } from "../../field/Crowd";
import { GameField } from "../../field/GameField";

/** The fruits, from the smallest to the largest. */
const FRUITS: readonly { picture: string; radius: number }[] = [
  { picture: "lanmei", radius: 26 },
  { picture: "caomei", radius: 35 },
  { picture: "putao", radius: 45 },
  { picture: "juzi", radius: 56 },
  { picture: "ningmeng", radius: 67 },
  { picture: "pingguo", radius: 80 },
  { picture: "taozi", radius: 94 },
  { picture: "tiangua", radius: 110 },
  { picture: "xigua", radius: 130 },
];
const ART = "activity/new_ui/2017/auto/hlds_img_";
/** Only this many of the smallest kinds are dropped. */
const DROPPED_KINDS = 4;
const FIRST_FRUITS = 3;

interface Fruit {
  /** Index in `FRUITS`. */
  kind: number;
  x: number;
  y: number;
  /** Position one step ago, for the speed. */
  previousX: number;
  previousY: number;
  angle: number;
  /** Seconds since it was dropped. */
  age: number;
  /** Seconds without a break above the line. */
  secondsAbove: number;
  /** Dropped by the player, and no other kind touched yet. */
  isAimed: boolean;
}

/** The jar: half width, floor, highest line for fruits, and where the next one hangs. */
const JAR = { halfWidth: 300, floor: -330, line: 210, hanging: 290 };
const GRAVITY = 1700;
const DRAG = 0.9985;
const SEPARATIONS_PER_STEP = 4;
/** Pixels that a fruit moves at most in a step. */
const MAX_MOVE = { aside: 3, up: 1 };
const SECONDS = {
  untilNextFruit: 0.55,
  /** A newly dropped fruit may be above the line for so long. */
  falling: 1,
  /** Later, the game ends once a fruit has been there for so long. */
  aboveLine: 1.2,
};
/** Bonus factor for merging before another kind is touched; rewards aiming. */
const AIMED_FACTOR = 2;
const radiusOf = (kind: number): number => FRUITS[kind]!.radius;

/** Fruits drop into a jar, and two equal ones become the next larger. */
@RefClass
export class FruitField extends bind(GameField, {
  jar: Node, hanging: GameSprite, next: GameSprite, guide: Node, lb_pop: GameLabel, touchArea: Node,
}) {
  fruit: Prefab | null = null;
  private fruits: Fruit[] = [];
  private crowd: Crowd | undefined;
  /** Where the hanging fruit drops. */
  private x = 0;
  /** Kind of the hanging fruit. */
  private kind = 0;
  private nextKind = 0;
  /** Seconds until the next fruit hangs. */
  private wait = 0;

  override onEnable(): void {
    const { touchArea } = this.ui;
    touchArea.oneFinger = true;
    const aim = (touch: TouchEvent): void => {
      this.x = this.ui.jar.toLocal(touch.point).x;
    };
    this.listen(touchArea, [NodeEvent.TouchStart, NodeEvent.TouchMove], aim);
    this.listen(touchArea, NodeEvent.TouchEnd, (touch: TouchEvent) => {
      aim(touch);
      this.drop();
    });
  }

  protected override reset(): void {
    this.fruits = [];
    this.x = this.wait = 0;
    this.pop(this.ui.lb_pop);
    this.kind = this.randomKind();
    this.nextKind = this.randomKind();
    for (let i = 0; i < FIRST_FRUITS; i++) this.add(i % DROPPED_KINDS, (i - 1) * 150, JAR.floor + 60);
  }

  override pauseGame(): void {
    super.pauseGame();
    this.draw();
  }

  private randomKind(): number {
    return Math.floor(Math.random() * DROPPED_KINDS);
  }

  private add(kind: number, x: number, y: number): Fruit {
    const fruit = { kind, x, y, previousX: x, previousY: y, angle: 0, age: 0, secondsAbove: 0, isAimed: false };
    this.fruits.push(fruit);
    return fruit;
  }

  drop(x = this.x): void {
    if (!this.isPlaying || this.wait > 0) return;
    const reach = JAR.halfWidth - radiusOf(this.kind);
    const fruit = this.add(this.kind, Mathf.clamp(x, -reach, reach), JAR.hanging);
    fruit.isAimed = true;
    // Keeps fruits from balancing.
    fruit.x += Math.random() - 0.5;
    this.kind = this.nextKind;
    this.nextKind = this.randomKind();
    this.wait = SECONDS.untilNextFruit;
  }

  override step(seconds: number): void {
    this.wait -= seconds;
    for (const fruit of this.fruits) {
      // Limits the speed of fruits pressed out of a crowd.
      const vx = Mathf.clamp((fruit.x - fruit.previousX) * DRAG, -MAX_MOVE.aside, MAX_MOVE.aside);
      const vy = Math.min((fruit.y - fruit.previousY) * DRAG, MAX_MOVE.up);
      fruit.previousX = fruit.x;
      fruit.previousY = fruit.y;
      fruit.x += vx;
      fruit.y += vy - GRAVITY * seconds * seconds;
      fruit.age += seconds;
    }
    for (let i = 0; i < SEPARATIONS_PER_STEP; i++) this.separateFruits();
    for (const fruit of this.fruits) {
      // Rolls.
      fruit.angle -= (((fruit.x - fruit.previousX) / radiusOf(fruit.kind)) * 180) / Math.PI;
      const isAbove = fruit.age > SECONDS.falling && fruit.y + radiusOf(fruit.kind) > JAR.line;
      fruit.secondsAbove = isAbove ? fruit.secondsAbove + seconds : 0;
    }
    if (this.fruits.some(({ secondsAbove }) => secondsAbove > SECONDS.aboveLine)) this.end();
  }

  /** Pushes overlapping fruits apart, and merges equal ones. */
  private separateFruits(): void {
    const { fruits } = this;
    for (let i = 0; i < fruits.length; i++) {
      const a = fruits[i]!;
      for (let j = i + 1; j < fruits.length; j++) {
        const b = fruits[j]!;
        const dx = b.x - a.x;
        const dy = b.y - a.y;
        const distance = Math.hypot(dx, dy) || 0.01;
        const leastDistance = radiusOf(a.kind) + radiusOf(b.kind);
        if (distance >= leastDistance) continue;
        if (a.kind === b.kind) return this.merge(a, b);
        a.isAimed = b.isAimed = false;
        const weightA = radiusOf(a.kind) ** 2;
        const weightB = radiusOf(b.kind) ** 2;
        const push = (leastDistance - distance) / distance / (weightA + weightB);
        a.x -= dx * push * weightB;
        a.y -= dy * push * weightB;
        b.x += dx * push * weightA;
        b.y += dy * push * weightA;
      }
      const radius = radiusOf(a.kind);
      a.x = Mathf.clamp(a.x, radius - JAR.halfWidth, JAR.halfWidth - radius);
      if (a.y < JAR.floor + radius) {
        a.y = JAR.floor + radius;
        // Friction on the floor.
        a.previousX += (a.x - a.previousX) * 0.04;
      }
    }
  }

  private merge(a: Fruit, b: Fruit): void {
    this.fruits = this.fruits.filter((fruit) => fruit !== a && fruit !== b);
    const kind = a.kind + 1;
    // Two of the largest fruits vanish.
    const wereLargest = !FRUITS[kind];
    const points = (kind * (kind + 1)) / 2 + (wereLargest ? 100 : 0);
    const isAimed = a.isAimed || b.isAimed;
    this.addScore(isAimed ? AIMED_FACTOR * points : points);
    if (isAimed) {
      const { lb_pop } = this.ui;
      lb_pop.node.setPosition(a.x, a.y + radiusOf(a.kind));
      this.pop(lb_pop, `+${AIMED_FACTOR * points}`);
    }
    AudioMgr.Ins.playSound(AudioConfig.UI_Equip);
    if (wereLargest) return;
    const mergedFruit = this.add(kind, (a.x + b.x) / 2, (a.y + b.y) / 2);
    mergedFruit.age = SECONDS.falling;
  }

  protected override draw(): void {
    const { jar, hanging, next, guide } = this.ui;
    const show = (sprite: GameSprite, kind: number, size: number): void => {
      sprite.source = ART + FRUITS[kind]!.picture;
      sprite.node.setSize(size, size);
    };
    this.crowd ??= new Crowd(this.fruit!, jar);
    this.crowd.show(this.fruits, (node, { x, y, angle, kind }) => {
      node.setPosition(x, y);
      node.angle = angle;
      show(node.getComponent(GameSprite)!, kind, 2 * radiusOf(kind));
    });
    const reach = JAR.halfWidth - radiusOf(this.kind);
    show(hanging, this.kind, 2 * radiusOf(this.kind));
    hanging.node.setPosition(Mathf.clamp(this.x, -reach, reach), JAR.hanging);
    hanging.node.active = guide.active = this.isPlaying && this.wait <= 0;
    guide.x = hanging.node.x;
    show(next, this.nextKind, 46);
  }
}
