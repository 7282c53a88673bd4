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
export const FRUITS: readonly (readonly [name: string, radius: number])[] = [
  ["lanmei", 26], ["caomei", 35], ["putao", 45], ["juzi", 56], ["ningmeng", 67],
  ["pingguo", 80], ["taozi", 94], ["tiangua", 110], ["xigua", 130],
];
const ART = "activity/new_ui/2017/auto/hlds_img_";
const DROPPED_KINDS = 4;
const FIRST_FRUITS = 3;

interface Fruit {
  kind: number;
  x: number;
  y: number;
  /** Position one step ago, for the speed. */
  px: number;
  py: number;
  angle: number;
  /** Seconds since it was dropped, and seconds without a break above the line. */
  age: number;
  above: number;
  /** Dropped by the player, and no other kind touched yet. */
  isAimed: boolean;
}

/** The jar: half width, floor, highest line for fruits, and where the next one hangs. */
const JAR = { halfWidth: 300, floor: -330, line: 210, hanging: 290 };
const GRAVITY = 1700;
const DRAG = 0.9985;
const ROUNDS = 4;
const MOST_STEP = { aside: 3, up: 1 };
/** Seconds until the next fruit hangs, in which a new one may be above the line, and that it may stay there. */
const SECONDS = { pause: 0.55, young: 1, patience: 1.2 };
/** Bonus factor for merging before another kind is touched; rewards aiming. */
const AIMED = 2;
const radiusOf = (kind: number): number => FRUITS[kind]![1];

/** Fruits drop into a jar, and two equal ones become the next larger. */
@RefClass
export class FruitField extends bind(GameField, {
  jar: Node, hanging: GameSprite, next: GameSprite, guide: Node, lb_pop: GameLabel, touchArea: Node,
}) {
  fruit: Prefab | null = null;
  private fruits: Fruit[] = [];
  private crowd: Crowd | undefined;
  private x = 0;
  private kind = 0;
  private nextKind = 0;
  private wait = 0;

  override onEnable(): void {
    const { touchArea } = this.ui;
    touchArea.oneFinger = true;
    const aim = (touch: TouchEvent): void => void (this.x = this.ui.jar.toLocal(touch.point).x);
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
    this.kind = this.deal();
    this.nextKind = this.deal();
    for (let i = 0; i < FIRST_FRUITS; i++) this.add(i % DROPPED_KINDS, (i - 1) * 150, JAR.floor + 60);
  }

  override pauseGame(): void {
    super.pauseGame();
    this.draw();
  }

  private deal(): number {
    return Math.floor(Math.random() * DROPPED_KINDS);
  }

  private add(kind: number, x: number, y: number): Fruit {
    const one = { kind, x, y, px: x, py: y, angle: 0, age: 0, above: 0, isAimed: false };
    this.fruits.push(one);
    return one;
  }

  drop(x = this.x): void {
    if (!this.isPlaying || this.wait > 0) return;
    const reach = JAR.halfWidth - radiusOf(this.kind);
    const one = this.add(this.kind, Mathf.clamp(x, -reach, reach), JAR.hanging);
    one.isAimed = true;
    // Keeps fruits from balancing.
    one.x += Math.random() - 0.5;
    [this.kind, this.nextKind, this.wait] = [this.nextKind, this.deal(), SECONDS.pause];
  }

  override step(seconds: number): void {
    this.wait -= seconds;
    for (const one of this.fruits) {
      // Limits the speed of fruits pressed out of a crowd.
      const vx = Mathf.clamp((one.x - one.px) * DRAG, -MOST_STEP.aside, MOST_STEP.aside);
      const vy = Math.min((one.y - one.py) * DRAG, MOST_STEP.up);
      one.px = one.x;
      one.py = one.y;
      one.x += vx;
      one.y += vy - GRAVITY * seconds * seconds;
      one.age += seconds;
    }
    for (let i = 0; i < ROUNDS; i++) this.separateFruits();
    for (const one of this.fruits) {
      one.angle -= (((one.x - one.px) / radiusOf(one.kind)) * 180) / Math.PI;
      const isAbove = one.age > SECONDS.young && one.y + radiusOf(one.kind) > JAR.line;
      one.above = isAbove ? one.above + seconds : 0;
    }
    if (this.fruits.some(({ above }) => above > SECONDS.patience)) this.end();
  }

  /** Pushes overlapping fruits apart, and merges equal ones. */
  private separateFruits(): void {
    const { fruits } = this;
    for (let i = 0; i < fruits.length; i++) {
      const a = fruits[i]!;
      for (let j = i + 1; j < fruits.length; j++) {
        const b = fruits[j]!;
        const [dx, dy, apart] = [b.x - a.x, b.y - a.y, radiusOf(a.kind) + radiusOf(b.kind)];
        const far = Math.hypot(dx, dy) || 0.01;
        if (far >= apart) continue;
        if (a.kind === b.kind) return this.merge(a, b);
        a.isAimed = b.isAimed = false;
        const [weightA, weightB] = [radiusOf(a.kind) ** 2, radiusOf(b.kind) ** 2];
        const push = (apart - far) / far / (weightA + weightB);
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
        a.px += (a.x - a.px) * 0.04;
      }
    }
  }

  private merge(a: Fruit, b: Fruit): void {
    this.fruits = this.fruits.filter((one) => one !== a && one !== b);
    const kind = a.kind + 1;
    const points = (kind * (kind + 1)) / 2 + (FRUITS[kind] ? 0 : 100);
    const isAimed = a.isAimed || b.isAimed;
    this.addScore(isAimed ? AIMED * points : points);
    if (isAimed) {
      const { lb_pop } = this.ui;
      lb_pop.node.setPosition(a.x, a.y + radiusOf(a.kind));
      this.pop(lb_pop, `+${AIMED * points}`);
    }
    AudioMgr.Ins.playSound(AudioConfig.UI_Equip);
    if (FRUITS[kind]) this.add(kind, (a.x + b.x) / 2, (a.y + b.y) / 2).age = SECONDS.young;
  }

  protected override draw(): void {
    const { jar, hanging, next, guide } = this.ui;
    const show = (sprite: GameSprite, kind: number, size: number): void => {
      sprite.source = ART + FRUITS[kind]![0];
      sprite.node.setSize(size, size);
    };
    this.crowd ??= new Crowd(this.fruit!, jar);
    this.crowd.show(this.fruits, (node, one) => {
      node.setPosition(one.x, one.y);
      node.angle = one.angle;
      show(node.getComponent(GameSprite)!, one.kind, 2 * radiusOf(one.kind));
    });
    const reach = JAR.halfWidth - radiusOf(this.kind);
    show(hanging, this.kind, 2 * radiusOf(this.kind));
    hanging.node.setPosition(Mathf.clamp(this.x, -reach, reach), JAR.hanging);
    hanging.node.active = guide.active = this.isPlaying && this.wait <= 0;
    guide.x = hanging.node.x;
    show(next, this.nextKind, 46);
  }
}
