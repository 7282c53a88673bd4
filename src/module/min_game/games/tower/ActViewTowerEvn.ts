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
  /** Angle in degrees, and the speeds of turning and moving. */
  angle: number;
  spin: number;
  vx: number;
  vy: number;
  look: number;
}

const BLOCK = { width: 150, height: 110 };
/** Position, rope and swing of the hook. Its speed grows until `hardest` blocks have landed. */
const HOOK = { y: 430, rope: 200, degrees: 52, slow: 1.7, fast: 3, hardest: 40 };
const GRAVITY = 2600;
const LIVES = 3;
const LOOKS = 4;
/** Most offset in block widths: for a perfect landing, and at all. */
const MOST_MISS = { perfect: 0.09, holding: 0.52 };
/** Height at which the tower's top comes to rest. */
const TOP = -130;
const GROUND = -310;

/** A hook swings blocks over a tower; each tap drops one. */
@RefClass
export class ActViewTowerEvn extends bind(GameField, {
  gp_block: Node, hook: Node, line: Node, ground: Node, lb_pop: GameLabel, lives: Node, touchArea: Node,
}) {
  block: Prefab | null = null;
  perfectAddNum = 1;
  private art = "";
  private blocks: Block[] = [];
  private crowd: Crowd | undefined;
  private time = 0;
  private lost = 0;
  private landed = 0;
  /** How far the view has risen, in pixels. */
  private rise = 0;

  override onEnable(): void {
    this.listen(this.ui.touchArea, NodeEvent.TouchStart, () => this.drop());
  }

  /** Points for a perfect landing, and pictures of the blocks. */
  dress(perfectAddNum: number, art: string): void {
    Object.assign(this, { perfectAddNum, art });
  }

  protected override reset(): void {
    this.blocks = [];
    this.time = this.lost = this.landed = this.rise = 0;
    this.pop(this.ui.lb_pop);
    this.createItem();
  }

  createItem(): void {
    const look = 1 + (this.landed % LOOKS);
    this.blocks.push({ state: State.SWING, x: 0, y: 0, angle: 0, spin: 0, vx: 0, vy: 0, look });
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
    if (this.isPlaying && swinging) Object.assign(swinging, { state: State.DROP, spin: 0, vx: 0, vy: 0, angle: 0 });
  }

  private get turn(): number {
    const speed = HOOK.slow + (HOOK.fast - HOOK.slow) * Math.min(this.landed / HOOK.hardest, 1);
    return (HOOK.degrees * Math.PI * Math.sin(this.time * speed)) / 180;
  }

  override step(seconds: number): void {
    this.time += seconds;
    const { turn, swinging } = this;
    if (swinging) {
      const [x, y] = [Math.sin(turn) * HOOK.rope * 1.35, HOOK.y + this.rise - Math.cos(turn) * HOOK.rope];
      Object.assign(swinging, { x, y, angle: (turn * 180) / Math.PI / 2 });
    }
    for (const one of this.blocks) {
      if (one.state !== State.DROP && one.state !== State.OUT) continue;
      one.vy -= GRAVITY * seconds;
      one.x += one.vx * seconds;
      one.y += one.vy * seconds;
      one.angle += one.spin * seconds;
      if (one.state === State.DROP) this.land(one);
    }
    const fallen = this.blocks.filter(({ state, y }) => state === State.OUT && y < this.rise + GROUND - 300);
    if (fallen.length) {
      this.blocks = this.blocks.filter((one) => !fallen.includes(one));
      this.lost += fallen.length;
      if (this.lost >= LIVES) return this.end();
      this.createItem();
    }
    const goal = Math.max(0, (this.top?.y ?? GROUND) - TOP);
    this.rise += (goal - this.rise) * Math.min(1, 5 * seconds);
    // Blocks far below are out of sight.
    if (this.blocks.length > 12) this.blocks.splice(0, 1);
  }

  private land(one: Block): void {
    const { top } = this;
    const floor = (top ? top.y : GROUND - BLOCK.height / 2) + BLOCK.height;
    if (one.y > floor) return;
    const miss = top ? (one.x - top.x) / BLOCK.width : 0;
    if (Math.abs(miss) > 1) return void (one.state = State.OUT);
    if (Math.abs(miss) > MOST_MISS.holding) {
      Object.assign(one, { state: State.OUT, y: floor, vx: Math.sign(miss) * 130, vy: 120, spin: -Math.sign(miss) * 170 });
      return AudioMgr.Ins.playSound(AudioConfig.Close_View);
    }
    const isPerfect = !!top && Math.abs(miss) < MOST_MISS.perfect;
    Object.assign(one, { state: State.LAND, y: floor, x: isPerfect ? top.x : one.x, vx: 0, vy: 0 });
    this.landed++;
    this.addScore(isPerfect ? this.perfectAddNum : 1);
    AudioMgr.Ins.playSound(isPerfect ? AudioConfig.UI_Reward_Get : AudioConfig.UI_Equip);
    if (isPerfect) this.pop(this.ui.lb_pop, i18n("完美！"));
    this.createItem();
  }

  protected override draw(): void {
    const { gp_block, hook, line, ground, lives } = this.ui;
    const { rise, turn } = this;
    gp_block.y = -rise;
    ground.y = GROUND - rise;
    hook.setPosition(0, HOOK.y);
    line.angle = (turn * 180 * 1.2) / Math.PI;
    this.crowd ??= new Crowd(this.block!, gp_block);
    this.crowd.show(this.blocks, (node, { x, y, angle, look }) => {
      node.setPosition(x, y);
      node.angle = angle;
      node.getComponent(GameSprite)!.source = this.art + look;
    });
    for (const [i, heart] of lives.children.entries()) heart.opacity = i < LIVES - this.lost ? 255 : 70;
  }
}
