import type { Point } from "@/engine/geometry";
import { Node, NodeEvent } from "@/engine/Node";
import type { Prefab } from "@/engine/Prefab";
import { AudioConfig } from "@/extension/audio/AudioConfig";
import { AudioMgr } from "@/extension/audio/AudioMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { GameSprite } from "@/extension/game/GameSprite";
import { bind } from "@/extension/view/ResBase";
import type { JumpConfig } from "@/rules/activity/skillGames";
import { Act343RoleEntity } from "../../../activity/dice/Act343RoleEntity";
import { Crowd } from "../../field/Crowd";
import { GameField } from "../../field/GameField";

interface Block extends Point {
  /** From 1. */
  type: number;
  /** Phase of the drift around `home`. */
  phase: number;
  home: Point;
}

enum Figure {
  Stands,
  Charges,
  Flies,
  Falls,
}

const { hypot, sin, PI, min, random, floor, abs } = Math;
/** Half axes of a block's top, and the share of them that counts as its middle. */
const BLOCK_TOP = { x: 98, y: 56, middle: 0.24 };
const SECONDS = { charge: 1.15, jump: 0.42 };
const JUMP_HEIGHT = 130;
const DRIFT_WIDTH = 46;
const FIRST_BLOCK = { x: -140, y: -140 };
const SECOND_BLOCK = { x: 110, y: 0 };
/** Where the blocks are on the screen once the view has followed. */
const VIEW_CENTER: Point = { x: 0, y: -120 };
const BLOCK_DISTANCE = { least: 290, most: 450 };

/** Returns the distance from the middle of a block's top; 1 is its edge. */
const distanceFromMiddle = (place: Point, block: Point): number =>
  abs(place.x - block.x) / BLOCK_TOP.x + abs(place.y - block.y) / BLOCK_TOP.y;

/** The longer the finger rests, the further the trainer jumps. */
@RefClass
export class JumpViewComp extends bind(GameField, {
  world: Node, blockParent: Node, puff: GameSpine, hero: Act343RoleEntity, powerLine: Node, lb_pop: GameLabel, touchArea: Node,
}) {
  block: Prefab | null = null;
  private art = "";
  private _mulTypes!: number[];
  private _moveTypes!: number[];
  /** Number of types of blocks. */
  private typeCount!: number;
  /** Lengths of the shortest and the longest jump. */
  private jumpLengths!: readonly [least: number, most: number];
  /** Points for a landing in the middle, and for any other. */
  private _MARK!: readonly [number, number];
  private _MULRATE!: number;
  private _ICE_MOVE!: number;
  private blocks: Block[] = [];
  private crowd: Crowd | undefined;
  /** Where the figure is. */
  private at: Point = FIRST_BLOCK;
  private jumpStart: Point = FIRST_BLOCK;
  private jumpEnd: Point = FIRST_BLOCK;
  private figure = Figure.Stands;
  /** Seconds since the figure began what it does. */
  private time = 0;
  /** Seconds since the game began. */
  private clock = 0;
  private view: Point = { x: 0, y: 0 };

  override onEnable(): void {
    const { touchArea } = this.ui;
    touchArea.oneFinger = true;
    this.listen(touchArea, NodeEvent.TouchStart, () => this.press());
    this.listen(touchArea, [NodeEvent.TouchEnd, NodeEvent.TouchCancel], () => this.release());
  }

  dress(art: string): void {
    this.art = art;
  }

  override prepare({ field }: JumpConfig): void {
    const typesOfKind = (kind: string): number[] => field.blocks.filter((block) => block.kind === kind).map(({ type }) => type);
    this._mulTypes = typesOfKind("mul");
    this._moveTypes = typesOfKind("move");
    this.typeCount = field.blocks.length;
    this.jumpLengths = field.jumpLengths;
    this._MARK = [field.middlePoints, field.usualPoints];
    this._MULRATE = field.multiplier;
    this._ICE_MOVE = field.drift;
  }

  protected override reset(): void {
    this.blocks = [];
    this.at = FIRST_BLOCK;
    this.figure = Figure.Stands;
    this.time = this.clock = 0;
    this.view = { x: 0, y: 0 };
    this.createBlock(FIRST_BLOCK, 1);
    this.createBlock(SECOND_BLOCK, 1);
    this.pop(this.ui.lb_pop);
    this.ui.hero.stand(FIRST_BLOCK, SECOND_BLOCK);
  }

  private createBlock({ x, y }: Point, type: number): void {
    this.blocks.push({ x, y, home: { x, y }, type, phase: random() * 2 * PI });
  }

  get curBlock(): Block {
    return this.blocks.at(-2)!;
  }

  get nextBlock(): Block {
    return this.blocks.at(-1)!;
  }

  /** Adds a block. The track alternates between left and right. */
  pdDir(): void {
    const previous = this.curBlock.home;
    const newest = this.nextBlock.home;
    const dx = newest.x - previous.x;
    const dy = newest.y - previous.y;
    const distance = BLOCK_DISTANCE.least + (BLOCK_DISTANCE.most - BLOCK_DISTANCE.least) * random();
    const scale = distance / hypot(dx, dy);
    this.createBlock({ x: newest.x - dx * scale, y: newest.y + dy * scale }, 1 + floor(random() * this.typeCount));
    if (this.blocks.length > 7) this.blocks.shift();
    this.ui.puff.node.setPosition(this.nextBlock.x, this.nextBlock.y);
    this.ui.puff.restart("ui_xiangzi");
  }

  press(): void {
    if (!this.isPlaying || this.figure !== Figure.Stands) return;
    this.figure = Figure.Charges;
    this.time = 0;
  }

  release(): void {
    if (!this.isPlaying || this.figure !== Figure.Charges) return;
    const [least, most] = this.jumpLengths;
    const length = least + (most - least) * min(this.time / SECONDS.charge, 1);
    const dx = this.nextBlock.x - this.at.x;
    const dy = this.nextBlock.y - this.at.y;
    const scale = length / hypot(dx, dy);
    this.jumpStart = this.at;
    this.jumpEnd = { x: this.at.x + dx * scale, y: this.at.y + dy * scale };
    this.figure = Figure.Flies;
    this.time = 0;
    AudioMgr.Ins.playSound(AudioConfig.UI_Click_1);
  }

  override step(seconds: number): void {
    this.time += seconds;
    this.clock += seconds;
    for (const block of this.blocks) {
      if (this._moveTypes.includes(block.type) && block === this.nextBlock) {
        block.x = block.home.x + DRIFT_WIDTH * this._ICE_MOVE * sin(this.clock * 1.6 + block.phase);
      }
    }
    if (this.figure === Figure.Flies) {
      const { jumpStart, jumpEnd } = this;
      const share = min(this.time / SECONDS.jump, 1);
      this.at = { x: jumpStart.x + (jumpEnd.x - jumpStart.x) * share, y: jumpStart.y + (jumpEnd.y - jumpStart.y) * share };
      if (share === 1) this.land();
    } else if (this.figure === Figure.Falls && this.time > 0.6) {
      return this.end();
    }
    const follow = min(1, 6 * seconds);
    this.view.x += (VIEW_CENTER.x - (this.curBlock.x + this.nextBlock.x) / 2 - this.view.x) * follow;
    this.view.y += (VIEW_CENTER.y - this.curBlock.y - this.view.y) * follow;
  }

  private land(): void {
    const distance = distanceFromMiddle(this.at, this.nextBlock);
    this.time = 0;
    if (distance > 1) {
      // A jump that ends on the same block isn't a fall.
      this.figure = distanceFromMiddle(this.at, this.curBlock) <= 1 ? Figure.Stands : Figure.Falls;
      if (this.figure === Figure.Falls) AudioMgr.Ins.playSound(AudioConfig.Close_View);
      return;
    }
    this.figure = Figure.Stands;
    const isMiddle = distance < BLOCK_TOP.middle;
    const rate = this._mulTypes.includes(this.nextBlock.type) ? this._MULRATE : 1;
    const points = this._MARK[isMiddle ? 0 : 1] * rate;
    this.addScore(points);
    AudioMgr.Ins.playSound(isMiddle ? AudioConfig.UI_Reward_Get : AudioConfig.UI_Equip);
    this.ui.lb_pop.node.setPosition(this.at.x, this.at.y + 170);
    this.pop(this.ui.lb_pop, `+${points}`);
    this.pdDir();
  }

  protected override draw(): void {
    const { world, blockParent, hero, powerLine } = this.ui;
    const { at, figure, time } = this;
    const charge = figure === Figure.Charges ? min(time / SECONDS.charge, 1) : 0;
    world.setPosition(this.view.x, this.view.y);
    this.crowd ??= new Crowd(this.block!, blockParent);
    // Draws the furthest block first.
    this.crowd.show([...this.blocks].reverse(), (node, block) => {
      node.setPosition(block.x, block.y);
      // The figure presses its block down.
      node.scaleY = block === this.curBlock ? 1 - 0.2 * charge : 1;
      node.getComponent(GameSprite)!.source = this.art + block.type;
    });
    const height = figure === Figure.Flies ? JUMP_HEIGHT * sin(PI * min(time / SECONDS.jump, 1)) : 0;
    const fall = figure === Figure.Falls ? 900 * time * time : 0;
    hero.node.setPosition(at.x, at.y + height - fall);
    hero.node.scaleY = 1 - 0.25 * charge;
    hero.ui.model.isFlipX = this.nextBlock.x < at.x;
    powerLine.parent!.active = this.isPlaying;
    powerLine.width = 200 * charge;
  }
}
