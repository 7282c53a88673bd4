import { AnimationColorLoop } from "@/component/effects/AnimationColorLoop";
import type { Node } from "@/engine/Node";
import { type Tween, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import type { GameLabel } from "@/extension/game/GameLabel";
import type { GameSprite } from "@/extension/game/GameSprite";
import { BattleEntityType_Battle_Enum as Kind } from "@/proxy/proto/BattleProto";
import { BattleCampPosType } from "@/rules/battle/BattleClientDef";
import { BattlePathUtils } from "../utils/BattlePathUtils";
import type { BattleEntityData, BuffData } from "../vos/BattleEntityData";
import type { BattleBuffList } from "./BattleBuffList";

/** Delay and duration of the second life bar, in seconds. */
const TRAIL = { delay: 0.12, seconds: 0.3 };
const FADE = 0.25;

/** Life, rage, level and buffs over a fighter's head. */
@RefClass
export class BattleEntityUIInfo extends BaseComponent {
  Label_level: GameLabel | null = null;
  bufflst: BattleBuffList | null = null;
  hpLine: GameSprite | null = null;
  /** Second bar, which follows the first with a delay. */
  hpLine_2: GameSprite | null = null;
  angerLine: GameSprite | null = null;
  /** Marks a boss. */
  Sprite_type: GameSprite | null = null;
  hpBg: GameSprite | null = null;
  angerBg: GameSprite | null = null;
  shieldNode: Node | null = null;
  angerFull: Node | null = null;
  node_top: Node | null = null;
  hpWidth = 0;
  angerWidth = 0;
  private _isBackground = false;
  private _timeScale = 1;
  private _dieTween: Tween<Node> | undefined;
  private trail: Tween<Node> | undefined;
  /** Part of the life that the bar shows, up to 1. */
  private lifeRate = 0;

  set isBackground(value: boolean) {
    this._isBackground = value;
  }

  /** Called when it's taken from the pool. */
  impl(): void {
    this.node.active = true;
  }

  updateTipPos(height: number): void {
    if (this.node_top) this.node_top.y = height;
  }

  updateBuff(buffs: readonly BuffData[]): void {
    this.bufflst?.updateList(buffs);
  }

  updateModle({ life, lifeMax, anger, angerMax, shield, level, type, campPosType, isDead }: BattleEntityData): void {
    const { hpLine, hpLine_2, shieldNode, angerLine, angerBg, angerFull, Label_level, Sprite_type, hpWidth, angerWidth } = this;
    const rate = rateOf(life, lifeMax);
    if (hpLine) {
      hpLine.source = BattlePathUtils.getNewUIPath(campPosType === BattleCampPosType.Left ? "hp_left" : "hp_right");
      stretch(hpLine.node, hpWidth, rate);
    }
    if (hpLine_2) this.follow(hpLine_2.node, rate);
    this.lifeRate = rate;
    if (shieldNode) stretch(shieldNode, hpWidth, rateOf(shield, lifeMax));
    for (const part of [angerBg, angerLine]) if (part) part.node.active = angerMax > 0;
    if (angerLine) stretch(angerLine.node, angerWidth, rateOf(anger, angerMax));
    if (angerFull) angerFull.active = angerMax > 0 && anger >= angerMax;
    if (Label_level) Label_level.string = String(level);
    if (Sprite_type) Sprite_type.node.active = type === Kind.Boss;
    if (!isDead) this.stopDieTween();
  }

  /** Called when its fighter dies. */
  fadeOut(): void {
    this._dieTween ??= tween(this.node).to(FADE / this._timeScale, { opacity: 0 }).start();
  }

  stopDieTween(): void {
    this._dieTween?.stop();
    this._dieTween = undefined;
    this.node.opacity = 255;
  }

  setTimeScale(scale: number): void {
    this._timeScale = scale;
  }

  reset(): void {
    this.trail?.stop();
    this.trail = undefined;
    this.lifeRate = 0;
    this.bufflst?.updateList([]);
    this.stopDieTween();
  }

  // Empty on purpose: the bars go on while a battle is held.

  play(): void {}
  pause(): void {}

  private follow(node: Node, rate: number): void {
    this.trail?.stop();
    this.trail = undefined;
    const width = lengthOf(this.hpWidth, rate);
    const isLonger = !this._isBackground && rate < this.lifeRate;
    // Otherwise the first bar covers it.
    const setBlinking = (blinks: boolean): void => {
      const loop = node.getComponent(AnimationColorLoop);
      if (loop && loop.enabled !== blinks) loop.enabled = blinks;
    };
    setBlinking(isLonger);
    if (!isLonger) {
      node.width = width;
      return;
    }
    this.trail = tween(node)
      .delay(TRAIL.delay / this._timeScale)
      .to(TRAIL.seconds / this._timeScale, { width })
      .call(() => setBlinking(false))
      .start();
  }
}

const rateOf = (value: number, max: number): number => (max > 0 ? Math.min(Math.max(value / max, 0), 1) : 0);
/** At least 6 pixels, to keep the last bit of life visible. */
const lengthOf = (fullWidth: number, rate: number): number => (rate > 0 ? Math.max(fullWidth * rate, 6) : 0);

function stretch(node: Node, fullWidth: number, rate: number): void {
  node.width = lengthOf(fullWidth, rate);
}
