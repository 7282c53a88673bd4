import type { Point } from "@/engine/geometry";
import { Node, NodeEvent } from "@/engine/Node";
import type { Prefab } from "@/engine/Prefab";
import type { TouchEvent } from "@/engine/Touch";
import { AudioConfig } from "@/extension/audio/AudioConfig";
import { AudioMgr } from "@/extension/audio/AudioMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { Act343RoleEntity } from "../../../activity/dice/Act343RoleEntity";
import { Crowd } from "../../field/Crowd";
import { GameField } from "../../field/GameField";
import { ActView3017Ball, GOAL, GOAL_LINE, RADIUS, SPOT_Y } from "./ActView3017Ball";
import { type ActView3017Block, ActView3017Block1, ActView3017Block2 } from "./ActView3017Block";

enum State {
  Aims,
  Flies,
  /** The result is being shown. */
  Over,
}

const { abs, min, max, random, sign, sin, floor } = Math;
const LIVES = 3;
/** Parts of the goal line above which the ring can hang. */
const RING_AREAS = [{ startX: -300, width: 200 }, { startX: -100, width: 100 }, { startX: 100, width: 200 }] as const;
/** The ring's half axes. */
const RING = { x: 52, y: 40 };
const RING_POINTS = 2;
/** Share of the flight at which the wall stands, and the distance between its players. */
const WALL = { at: 0.5, spacing: 56 };
/** Distance that the keeper walks to either side, height of his leap, and range of his speed. */
const KEEPER = { walk: 150, leap: 70, speed: [170, 400] } as const;
/** Range of the drift that the wind causes, in pixels. */
const WIND = [30, 170] as const;
/** Score up to which the keeper's speed and the wind grow. */
const HARDEST_SCORE = 40;
const PAUSE_SECONDS = 0.9;
const FALL_SPEED = 320;
/** Number of dots that show where a shot will go. */
const DOTS = 9;
/** Releasing the finger this far below the goal line cancels the shot. */
const CANCEL_DISTANCE = 70;

/** The player shoots at the goal, past a wall and a keeper, and allows for the wind. */
@RefClass
export class ActView3017Evn extends bind(GameField, {
  gold: Node, winArror: Node, lb_wind: GameLabel, area: Node, player: Act343RoleEntity, line: Node, ball: ActView3017Ball,
  keepGold: ActView3017Block2, gp_defend: Node, lb_tips: GameLabel, lives: Node, touchArea: Node,
}) {
  dot: Prefab | null = null;
  private dots: Crowd | undefined;
  private state = State.Aims;
  private isAiming = false;
  /** Seconds since this shot was set up, or since its result. */
  private time = 0;
  /** Seconds that the keeper has walked. */
  private walkTime = 0;
  private missedShots = 0;

  override onEnable(): void {
    const { touchArea } = this.ui;
    touchArea.oneFinger = true;
    this.listen(touchArea, [NodeEvent.TouchStart, NodeEvent.TouchMove], ({ point }: TouchEvent) => this.aim(touchArea.toLocal(point)));
    this.listen(touchArea, NodeEvent.TouchEnd, () => {
      if (this.isAiming) this.shoot();
    });
    this.listen(touchArea, NodeEvent.TouchCancel, () => {
      this.isAiming = false;
    });
  }

  protected override reset(): void {
    this.missedShots = this.walkTime = 0;
    this.ui.player.stand({ x: -76, y: SPOT_Y - 24 }, { x: 0, y: 0 });
    this.place();
  }

  override startGame(): void {
    super.startGame();
    this.ui.lb_tips.string = i18n("按住球门瞄准，松手射门");
  }

  /** Sets everything up for the next shot. */
  private place(): void {
    const { ball, area, gp_defend, keepGold, lb_tips } = this.ui;
    this.state = State.Aims;
    this.isAiming = false;
    this.time = 0;
    lb_tips.string = "";
    ball.stop();
    ball.targetPos = { x: 0, y: GOAL_LINE };
    ball.wind = this.scaledByScore(WIND) * (0.4 + 0.6 * random()) * sign(random() - 0.5);
    keepGold.node.y = GOAL_LINE;
    const { startX, width } = RING_AREAS[floor(random() * RING_AREAS.length)]!;
    const farthestX = GOAL.halfWidth - RING.x;
    const ringX = max(-farthestX, min(startX + width * random(), farthestX));
    area.setPosition(ringX, GOAL_LINE + RING.y + (GOAL.height - 2 * RING.y) * random());
    const playersInWall = min(1 + floor(this.score / 8), gp_defend.children.length);
    const wallY = SPOT_Y + (GOAL_LINE - SPOT_Y) * WALL.at;
    for (const [i, { node }] of this.wall.entries()) {
      node.active = i < playersInWall;
      node.setPosition(ringX * WALL.at + (i - (playersInWall - 1) / 2) * WALL.spacing, wallY);
    }
  }

  private get wall(): ActView3017Block1[] {
    return this.ui.gp_defend.children.map((node) => node.getComponent(ActView3017Block1)!);
  }

  private scaledByScore([least, most]: readonly [number, number]): number {
    return least + (most - least) * min(this.score / HARDEST_SCORE, 1);
  }

  aim({ x, y }: Point): void {
    if (!this.isPlaying || this.state !== State.Aims) return;
    this.isAiming = y > GOAL_LINE - CANCEL_DISTANCE;
    this.ui.ball.targetPos = { x, y: max(y, GOAL_LINE + RADIUS) };
  }

  shoot(): void {
    if (!this.isPlaying || this.state !== State.Aims) return;
    this.state = State.Flies;
    this.isAiming = false;
    this.ui.lb_tips.string = "";
    this.ui.ball.shoot(1.5);
    AudioMgr.Ins.playSound(AudioConfig.UI_Click_1);
  }

  /** Returns 0 on the ellipse with the half axes a and b, and less inside it. */
  calEllipsePointRelationship(a: number, b: number, x: number, y: number): number {
    return x ** 2 / a ** 2 + y ** 2 / b ** 2 - 1;
  }

  private isStopped({ node, size: { width, height } }: ActView3017Block): boolean {
    const { x, y } = this.ui.ball.place;
    return this.calEllipsePointRelationship(width / 2 + RADIUS, height / 2 + RADIUS, x - node.x, y - node.y - height / 2) < 0;
  }

  override step(seconds: number): void {
    const { ball, keepGold: { node: keeper } } = this.ui;
    this.time += seconds;
    if (this.state === State.Over) {
      if (ball.isWide) ball.fly(seconds);
      else ball.fall(FALL_SPEED * seconds);
      keeper.y = max(GOAL_LINE, keeper.y - FALL_SPEED * seconds);
      if (this.time < PAUSE_SECONDS) return;
      return this.missedShots < LIVES ? this.place() : this.end();
    }
    if (this.state === State.Aims) {
      this.walkTime += seconds;
      keeper.x = KEEPER.walk * sin(1.7 * this.walkTime);
      return;
    }
    const previousShare = ball.realTime();
    ball.fly(seconds);
    const distanceToBall = ball.targetPos.x + ball.wind - keeper.x;
    keeper.x += sign(distanceToBall) * min(abs(distanceToBall), this.scaledByScore(KEEPER.speed) * seconds);
    keeper.y = GOAL_LINE + min(KEEPER.leap, max(0, ball.targetHeight - 50)) * ball.realTime();
    const isAtWall = previousShare < WALL.at && ball.realTime() >= WALL.at;
    if (isAtWall && this.wall.some((player) => player.node.active && this.isStopped(player))) return this.miss(i18n("被人墙挡住了"));
    if (ball.realTime() === 1) this.arrive();
  }

  private arrive(): void {
    const { ball, area, keepGold } = this.ui;
    ball.isWide = !ball.isOK();
    if (ball.isWide) return this.miss(i18n("射偏了"));
    if (this.isStopped(keepGold)) return this.miss(i18n("被扑住了"));
    const { x, y } = ball.place;
    const isThrough = this.calEllipsePointRelationship(RING.x, RING.y, x - area.x, y - area.y) <= 0;
    this.addScore(isThrough ? RING_POINTS : 1);
    ball.sparkle();
    this.showResult(isThrough ? i18n("穿环进球！") : i18n("进球！"));
    AudioMgr.Ins.playSound(isThrough ? AudioConfig.UI_Reward_Get : AudioConfig.UI_Equip);
  }

  private miss(reason: string): void {
    this.missedShots++;
    this.showResult(reason);
    AudioMgr.Ins.playSound(AudioConfig.Close_View);
  }

  private showResult(text: string): void {
    this.state = State.Over;
    this.time = 0;
    this.ui.lb_tips.string = text;
  }

  protected override draw(): void {
    const { ball, winArror, lb_wind, line, lives } = this.ui;
    ball.draw();
    winArror.scaleX = sign(ball.wind);
    lb_wind.string = i18n`风力${Math.ceil(abs(ball.wind) / 20)}`;
    this.dots ??= new Crowd(this.dot!, line);
    const shares = Array.from({ length: this.isAiming ? DOTS : 0 }, (_, i) => (i + 1) / DOTS);
    this.dots.show(shares, (node, share) => {
      const { x, y } = ball.at(share);
      node.setPosition(x, y);
      node.scale = share === 1 ? 1.8 : 1 - 0.4 * share;
    });
    for (const [i, heart] of lives.children.entries()) heart.opacity = i < LIVES - this.missedShots ? 255 : 70;
  }
}
