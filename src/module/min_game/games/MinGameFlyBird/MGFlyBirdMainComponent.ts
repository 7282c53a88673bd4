import type { Prefab } from "@/engine/Prefab";
import { Node } from "@/engine/Node";
import { AudioConfig } from "@/extension/audio/AudioConfig";
import { AudioMgr } from "@/extension/audio/AudioMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { Mathf } from "@/extension/utils/Mathf";
import { BtnEventType } from "@/extension/components/BtnEventType";
import type { Carries } from "@/extension/eventListener/Listener";
import { GameButton } from "@/extension/game/GameButton";
import { GameSprite } from "@/extension/game/GameSprite";
import { bind } from "@/extension/view/ResBase";
import { Act343RoleEntity } from "../../../activity/dice/Act343RoleEntity";
import { Crowd } from "../../field/Crowd";
import { GameField } from "../../field/GameField";

export enum MGFlyBirdMainComponentEvent {
  Start = 0,
  /** No life is left. */
  End = 1,
  CrossObstacle = 2,
  CollisionObstacle = 3,
  TouchBorder = 4,
  /** All obstacles are passed. */
  Pass = 5,
}

interface Obstacle {
  x: number;
  /** Height of its base; the upper one hangs upside down. */
  y: number;
  isUpper: boolean;
  isPassed: boolean;
  isHit: boolean;
}

const { random, floor, max, min } = Math;
/** Frames per second that the settings are based on. */
const FRAMES = 60;
/** In pixels: height, tolerated overlap, and how far a pair moves in before the next one is added. */
const OBSTACLE = { height: 987, grace: 30, gap: 150 };
/** Degrees by which the figure leans when it rises or falls. */
const LEAN = { perSpeed: 0.06, least: -50, most: 24 };
const randomUpTo = (most: number): number => floor(random() * (most + 1));

/** A figure flies through pairs of obstacles; each tap lifts it. */
@RefClass
export class MGFlyBirdMainComponent extends bind(GameField, {
  stage: Node, bird: Node, role: Act343RoleEntity, roleSp: GameSprite, touchArea: GameButton,
  gp_bg: Node, oneFloorSp: GameSprite, twoFloorSp: GameSprite,
}) {
  declare readonly events: Carries<MGFlyBirdMainComponentEvent>;
  speed = 2.2;
  gravity = 3;
  power = 200;
  life = 100;
  topLimit = 150;
  bottomLimit = 150;
  startY = 0;
  obstacleMinDistance = 100;
  obstacleRandomDistance = 30;
  obstacleMinHeight = 50;
  obstacleRandomHeight = 100;
  obstacleCount = 5;
  difficulty = 0.5;
  maxDifficultyTime = 100;
  /** Pixels by which the upper one of a pair is further right. Above 0, each one counts. */
  offectX = 0;
  obstacle: Prefab | null = null;
  art = "activity/new_ui/3071/auto/hdlx_img_lx3";
  /** The width in which an obstacle is hit. */
  obstacleWidth = 100;

  private obstacles: Obstacle[] = [];
  private crowd: Crowd | undefined;
  private flownDistance = 0;
  private lives = 0;
  private y = 0;
  /** Upward speed, in pixels per second. */
  private rise = 0;
  /** Number of pairs of obstacles that have been added. */
  private addedPairs = 0;
  private time = 0;

  override onEnable(): void {
    // On release it would be too late.
    this.listen(this.ui.touchArea, BtnEventType.OnTouchStart, this.flap);
  }

  private flap(): void {
    this.rise = this.power;
    if (this.isPlaying) AudioMgr.Ins.playSound(AudioConfig.UI_Click_1);
  }

  /** Sets the pictures of the floor, the figure and the obstacles. */
  setDataByCodeData([floorArt, character, obstacle]: readonly [string, string, string]): void {
    this.ui.oneFloorSp.source = this.ui.twoFloorSp.source = floorArt;
    this.ui.roleSp.source = character;
    this.art = obstacle;
  }

  getFlyedDistance(): number {
    return this.flownDistance;
  }

  getCurLife(): number {
    return this.lives;
  }

  getFlyCount(): number {
    return this.score;
  }

  protected override reset(): void {
    const { bird } = this.ui;
    this.difficulty = Mathf.clamp(this.difficulty, 0, 1);
    this.maxDifficultyTime = max(this.maxDifficultyTime, 1);
    this.obstacles = [];
    this.flownDistance = this.rise = this.addedPairs = this.time = 0;
    this.lives = this.life;
    this.y = this.startY;
    this.ui.role.stand({ x: 0, y: -46 }, { x: 1, y: 0 });
    bird.angle = 0;
  }

  override step(seconds: number): void {
    const distance = this.speed * FRAMES * seconds;
    this.flownDistance += distance;
    this.time += seconds;
    this.updateObstacles();
    this.y += this.rise * seconds - (this.gravity * FRAMES * seconds * seconds) / 2;
    for (const obstacle of this.obstacles) obstacle.x -= distance;
    this.rise -= this.gravity * FRAMES * seconds;
    this.checkHits();
  }

  private updateObstacles(): void {
    const { width } = this.ui.stage;
    const { obstacles, obstacleWidth } = this;
    if (obstacles.length && obstacles[0]!.x < -(width + obstacleWidth) / 2) obstacles.splice(0, 2);
    if (!obstacles.length || obstacles.at(-1)!.x < width / 2 + obstacleWidth - OBSTACLE.gap) this.addPair();
  }

  private addPair(): void {
    if (this.addedPairs >= this.obstacleCount) return;
    this.addedPairs++;
    const { width, height } = this.ui.stage;
    const ease = 1 - min(this.time / this.maxDifficultyTime, 1) * this.difficulty * 0.5;
    const passage = this.obstacleMinHeight * ease + randomUpTo(this.obstacleRandomHeight);
    // Depths below the middle of the screen.
    const leastDepth = max(-height / 2, this.topLimit + passage / 2 - height / 2);
    const mostDepth = min(height / 2, height / 2 - this.bottomLimit - passage / 2);
    const middle = -(leastDepth + randomUpTo(mostDepth - leastDepth));
    const x = width / 2 + this.obstacleMinDistance * ease + randomUpTo(this.obstacleRandomDistance);
    this.obstacles.push(
      { x: x + this.offectX, y: middle + passage / 2 + OBSTACLE.height, isUpper: true, isPassed: false, isHit: false },
      { x, y: middle - passage / 2 - OBSTACLE.height, isUpper: false, isPassed: false, isHit: false },
    );
  }

  private checkHits(): void {
    const { stage, bird } = this.ui;
    const touchDistance = (bird.width + this.obstacleWidth) / 2;
    const bottom = this.y - bird.height / 2;
    const top = this.y + bird.height / 2;
    for (const obstacle of this.obstacles) {
      const { x, y, isUpper } = obstacle;
      const counts = isUpper || this.offectX > 0;
      if (counts && !obstacle.isPassed && bird.x - x > touchDistance) {
        obstacle.isPassed = true;
        this.addScore();
        this.dispatchEvent(MGFlyBirdMainComponentEvent.CrossObstacle);
      }
      const isAtItsHeight = isUpper ? bottom > y - OBSTACLE.height : top < y + OBSTACLE.height;
      if (obstacle.isHit || !isAtItsHeight || Math.abs(x - bird.x) >= touchDistance - OBSTACLE.grace) continue;
      obstacle.isHit = true;
      this.lives--;
      this.dispatchEvent(MGFlyBirdMainComponentEvent.CollisionObstacle);
    }
    if (Math.abs(this.y) - bird.height / 2 > stage.height / 2) {
      this.lives = 0;
      this.dispatchEvent(MGFlyBirdMainComponentEvent.TouchBorder);
    }
    if (this.addedPairs >= this.obstacleCount && !this.obstacles.length) this.dispatchEvent(MGFlyBirdMainComponentEvent.Pass);
    if (this.lives > 0) return;
    this.dispatchEvent(MGFlyBirdMainComponentEvent.End);
    this.end();
  }

  protected override draw(): void {
    const { stage, bird, gp_bg } = this.ui;
    bird.y = this.y;
    if (this.isPlaying) bird.angle = Mathf.clamp(this.rise * LEAN.perSpeed, LEAN.least, LEAN.most);
    // Two equal floors in a row.
    gp_bg.x = -(this.flownDistance % (gp_bg.width / 2));
    this.crowd ??= new Crowd(this.obstacle!, stage);
    this.crowd.show(this.obstacles, (node, { x, y, isUpper }) => {
      node.setPosition(x, y);
      node.scaleY = isUpper ? -1 : 1;
      node.getComponent(GameSprite)!.source = this.art;
    });
  }
}
