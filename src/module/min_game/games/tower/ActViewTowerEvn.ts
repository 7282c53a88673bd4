import { Node, NodeEvent } from "@/engine/Node";
import type { Prefab } from "@/engine/Prefab";
import { AudioConfig } from "@/extension/audio/AudioConfig";
import { AudioMgr } from "@/extension/audio/AudioMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { Crowd } from "../../field/Crowd";
import { GameField } from "../../field/GameField";

enum State {
  SWING,
  DROP,
  LAND,
  /** It has missed the tower or hit only its edge, and is lost. */
  OUT,
}

interface Block {
  state: State;
  x: number;
  y: number;
  /** In degrees. */
  angle: number;
  /** Degrees that it turns per second. */
  spin: number;
  vx: number;
  vy: number;
  /** Number of its picture. */
  look: number;
}

const BLOCK = { width: 150, height: 110 };
/** Position, rope and swing of the hook. Its speed grows until `hardest` blocks have landed. */
const HOOK = { y: 430, rope: 200, degrees: 52, slow: 1.7, fast: 3, hardest: 40 };
/** How far the empty hook rises to fetch the next block, and its speed in pixels per second. */
const LIFT = { height: 720, speed: 3600 };
const GRAVITY = 2600;
const LIVES = 3;
const LOOKS = 4;
/** Greatest offset of a block that lands perfectly, and of one that stays on the tower, in block widths. */
const MAX_OFFSET = { perfect: 0.09, holding: 0.52 };
/** Height at which the tower's top comes to rest. */
const TOP = -130;
const GROUND = -310;
/** A run begins with the view this far above the ground. */
const OPENING_RISE = 160;
/** Height after which the clouds repeat, and their share of the view's movement. */
const SKY = { height: 860, pace: 0.5 };

/** A hook swings blocks over a tower; each tap drops one. */
@RefClass
export class ActViewTowerEvn extends bind(GameField, {
  sky: Node, gp_block: Node, hook: Node, line: Node, ground: Node, lb_pop: GameLabel, lives: Node, touchArea: Node,
}) {
  block: Prefab | null = null;
  perfectAddNum = 1;
  private art = "";
  private blocks: Block[] = [];
  private crowd: Crowd | undefined;
  private time = 0;
  private lostBlocks = 0;
  private landedBlocks = 0;
  /** How far the view has risen, in pixels. */
  private rise = 0;
  /** How far the hook is above its place, in pixels. */
  private lift = 0;

  override onEnable(): void {
    this.listen(this.ui.touchArea, NodeEvent.TouchStart, () => this.drop());
  }

  /** Points for a perfect landing, and the folder of the pictures. */
  dress(perfectAddNum: number, art: string): void {
    this.perfectAddNum = perfectAddNum;
    this.art = art;
    for (const part of this.ui.sky.getComponentsInChildren(GameSprite)) part.source = `${art}sky`;
  }

  protected override reset(): void {
    this.blocks = [];
    this.time = this.lostBlocks = this.landedBlocks = 0;
    this.rise = OPENING_RISE;
    this.lift = LIFT.height;
    this.pop(this.ui.lb_pop);
    this.createItem();
  }

  createItem(): void {
    const look = 1 + (this.landedBlocks % LOOKS);
    this.blocks.push({ state: State.SWING, x: 0, y: this.rise + HOOK.y + this.lift, angle: 0, spin: 0, vx: 0, vy: 0, look });
  }

  private get swinging(): Block | undefined {
    return this.blocks.find(({ state }) => state === State.SWING);
  }

  /** The block on top; none before the first one has landed. */
  get top(): Block | undefined {
    return this.blocks.findLast(({ state }) => state === State.LAND);
  }

  drop(): void {
    const { swinging } = this;
    if (this.isPlaying && swinging && !this.lift) Object.assign(swinging, { state: State.DROP, spin: 0, vx: 0, vy: 0, angle: 0 });
  }

  /** The rope's angle, in radians. */
  private get ropeAngle(): number {
    const speed = HOOK.slow + (HOOK.fast - HOOK.slow) * Math.min(this.landedBlocks / HOOK.hardest, 1);
    return (HOOK.degrees * Math.PI * Math.sin(this.time * speed)) / 180;
  }

  override step(seconds: number): void {
    this.time += seconds;
    const { ropeAngle, swinging } = this;
    const way = LIFT.speed * seconds;
    this.lift = swinging ? Math.max(this.lift - way, 0) : Math.min(this.lift + way, LIFT.height);
    if (swinging) {
      swinging.x = Math.sin(ropeAngle) * HOOK.rope * 1.35;
      swinging.y = HOOK.y + this.lift + this.rise - Math.cos(ropeAngle) * HOOK.rope;
      swinging.angle = (ropeAngle * 180) / Math.PI / 2;
    }
    for (const block of this.blocks) {
      if (block.state !== State.DROP && block.state !== State.OUT) continue;
      block.vy -= GRAVITY * seconds;
      block.x += block.vx * seconds;
      block.y += block.vy * seconds;
      block.angle += block.spin * seconds;
      if (block.state === State.DROP) this.land(block);
    }
    const fallenBlocks = this.blocks.filter(({ state, y }) => state === State.OUT && y < this.rise + GROUND - 300);
    if (fallenBlocks.length) {
      this.blocks = this.blocks.filter((block) => !fallenBlocks.includes(block));
      this.lostBlocks += fallenBlocks.length;
      if (this.lostBlocks >= LIVES) return this.end();
      this.createItem();
    }
    const finalRise = Math.max(0, (this.top?.y ?? GROUND) - TOP);
    this.rise += (finalRise - this.rise) * Math.min(1, 5 * seconds);
    // Blocks far below are out of sight.
    if (this.blocks.length > 12) this.blocks.splice(0, 1);
  }

  /** Lets a falling block land once it has come down to the tower's top. */
  private land(block: Block): void {
    const { top } = this;
    const landingY = (top ? top.y : GROUND - BLOCK.height / 2) + BLOCK.height;
    if (block.y > landingY) return;
    const offset = top ? (block.x - top.x) / BLOCK.width : 0;
    if (Math.abs(offset) > 1) {
      block.state = State.OUT;
      return;
    }
    if (Math.abs(offset) > MAX_OFFSET.holding) {
      const side = Math.sign(offset);
      Object.assign(block, { state: State.OUT, y: landingY, vx: side * 130, vy: 120, spin: -side * 170 });
      return AudioMgr.Ins.playSound(AudioConfig.Close_View);
    }
    const isPerfect = !!top && Math.abs(offset) < MAX_OFFSET.perfect;
    Object.assign(block, { state: State.LAND, y: landingY, x: isPerfect ? top.x : block.x, vx: 0, vy: 0 });
    this.landedBlocks++;
    this.addScore(isPerfect ? this.perfectAddNum : 1);
    AudioMgr.Ins.playSound(isPerfect ? AudioConfig.UI_Reward_Get : AudioConfig.UI_Equip);
    if (isPerfect) this.pop(this.ui.lb_pop, i18n("完美！"));
    this.createItem();
  }

  protected override draw(): void {
    const { sky, gp_block, hook, line, ground, lives } = this.ui;
    const { rise, ropeAngle } = this;
    gp_block.y = -rise;
    ground.y = GROUND - rise;
    sky.y = SKY.height / 2 - ((rise * SKY.pace) % SKY.height);
    hook.setPosition(0, HOOK.y + this.lift);
    line.angle = (ropeAngle * 180 * 1.2) / Math.PI;
    this.crowd ??= new Crowd(this.block!, gp_block);
    this.crowd.show(this.blocks, (node, { x, y, angle, look }) => {
      node.setPosition(x, y);
      node.angle = angle;
      node.getComponent(GameSprite)!.source = `${this.art}block${look}`;
    });
    for (const [i, heart] of lives.children.entries()) heart.opacity = i < LIVES - this.lostBlocks ? 255 : 70;
  }
}
