import type { BrightnessEffect } from "@/component/effects/BrightnessEffect";
import type { Node } from "@/engine/Node";
import type { Prefab } from "@/engine/Prefab";
import { ease } from "@/engine/ease";
import { stopTweens, type Tween, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { EBattleSide_Battle_Enum as Side, EBuffType_Battle_Enum as Buff } from "@/proxy/proto/BattleProto";
import { BattleUpdateFlowFlag as Flag, DirectionType } from "@/rules/battle/BattleClientDef";
import { BattleFlowNode } from "../effect/BattleFlowNode";
import { BattleExpressionDyingMgr } from "../expression/BattleExpressionDyingMgr";
import type { IBattleExpressionDying } from "../expression/BaseBattleExpressionDying";
import type { BattleEntityData } from "../vos/BattleEntityData";
import { BattleBaseModel, IDLE } from "./BattleBaseModel";
import { BattleBuffEffectList } from "./BattleBuffEffectList";
import { BattleEntityUIInfo } from "./BattleEntityUIInfo";

/** Width of a fighter, in pixels. */
const WIDTH = 90;
const HURT = "shouji";
const CHEER = "shengli";
const FLASH = { brightness: 0.55, seconds: 0.16 };
const RECOIL = 0.22;
/** Colour of the body while a buff lasts. */
const COLORS: Partial<Record<number, number>> = { [Buff.Frozen]: 0x8fd4ff, [Buff.Petrified]: 0x9a9a9a, [Buff.Posioned]: 0xc3f09a };

/** A hero or an enemy. */
@RefClass
export class BattleEntityModel extends BattleBaseModel {
  infoPrefab: Prefab | null = null;
  materialEffect: BrightnessEffect | null = null;
  /** Parent of all that moves with the figure when it flies or falls. */
  body: Node | null = null;
  /** Anchors for hit effects, in front of the body and behind it. */
  hitNode: Node | null = null;
  hitBackNode: Node | null = null;
  topNode: Node | null = null;
  modelScale = 1;
  /** Strength of the flash after a hit. */
  colorBrightness = 0;
  private _direction = DirectionType.Front;
  private _UIInfo: BattleEntityUIInfo | undefined;
  private _buffMgr: BattleBuffEffectList | null = null;
  private _expression: IBattleExpressionDying | undefined;
  private _colorTween: Tween<BattleEntityModel> | undefined;
  private action = IDLE;
  private cheers = false;

  get direction(): DirectionType {
    return this._direction;
  }

  set direction(value: DirectionType) {
    if (this._direction === value) return;
    this._direction = value;
    this.resize();
  }

  override set isBackground(value: boolean) {
    super.isBackground = value;
    if (this._UIInfo) this._UIInfo.isBackground = value;
  }

  override get isBackground(): boolean {
    return super.isBackground;
  }

  override set timeScale(scale: number) {
    super.timeScale = scale;
    this._UIInfo?.setTimeScale(scale);
    this._buffMgr?.setTimeScale(scale);
  }

  override get timeScale(): number {
    return super.timeScale;
  }

  override get isExpressionCompleted(): boolean {
    return this._expression?.isCompleted ?? true;
  }

  override get isDying(): boolean {
    return !!this._expression;
  }

  override get hitPlace(): { x: number; y: number } {
    return { x: this.node.x, y: this.node.y + (this.hitNode?.y ?? 0) };
  }

  getUIInfo(): BattleEntityUIInfo | undefined {
    return this._UIInfo;
  }

  override onLoad(): void {
    this._buffMgr = this.getComponent(BattleBuffEffectList);
    this._buffMgr?.setTimeScale(this.timeScale);
  }

  override onEnter(): void {
    this._UIInfo ??= this.infoPrefab?.instantiate().getComponent(BattleEntityUIInfo) ?? undefined;
    if (!this._UIInfo) return;
    this._UIInfo.isBackground = this.isBackground;
    this._UIInfo.setTimeScale(this.timeScale);
    this.uiLayer?.addChild(this._UIInfo.node);
  }

  override onExit(): void {
    this._UIInfo?.node.removeFromParent();
  }

  override onDestroy(): void {
    this._expression?.reset();
    this._UIInfo?.node.destroy();
  }

  override onDataChanged(): void {
    const { data, _UIInfo } = this;
    super.onDataChanged();
    this.direction = data.direction;
    if (_UIInfo) {
      _UIInfo.node.active = this.model?.isLoaded ?? true;
      _UIInfo.node.culled = !data.visible;
      _UIInfo.node.setPosition(this.node.x, this.node.y);
      _UIInfo.node.zIndex = this.node.zIndex;
      if (this.consumeFlag(Flag.UI_INFO)) _UIInfo.updateModle(data);
    }
    if (this.consumeFlag(Flag.COLOR) && this.model) this.model.node.color = colorOf(data);
    this.updateBuff();
    this.updateDying();
  }

  updateBuff(): void {
    if (!this.consumeFlag(Flag.BUFF)) return;
    const { buffs, dermaCode, camp } = this.data;
    this._buffMgr?.updateList(buffs, dermaCode, camp === Side.EBattleSideDefence);
    this._UIInfo?.updateBuff(buffs);
  }

  override completeHandler(): void {
    const { data, model } = this;
    if (!data || !model) return;
    const base = data.modelScale;
    const root = model.findBone("root")?.scaleY ?? 1;
    this.modelScale = base * data.scale;
    this.resize();
    const hit = model.findBone("hit");
    if (hit) {
      for (const anchor of [this.hitNode, this.hitBackNode]) if (anchor) anchor.y = hit.y * base * root;
    }
    const top = (model.findBone("top")?.y ?? 0) * this.modelScale * root;
    if (top && this.topNode) this.topNode.y = top;
    this.node.setSize(WIDTH * data.scale, top);
    this.getComponent(BattleFlowNode)?.forceCheck();
    const { _UIInfo } = this;
    if (!_UIInfo) return;
    _UIInfo.node.active = true;
    _UIInfo.updateModle(data);
    _UIInfo.updateTipPos(top);
  }

  override playAction(action: string, loop = false, force = false, pace = 1): void {
    if (this._expression) return;
    this.action = action;
    super.playAction(action === IDLE && this.cheers ? CHEER : action, loop, force, pace);
  }

  override playComplete(): void {
    const returnsToIdle = this.action !== "paobu" && this.action !== IDLE;
    if (returnsToIdle) this.action = IDLE;
    super.playComplete();
    if (returnsToIdle && this.cheers) this.playAction(IDLE);
  }

  /** Shows a hit: a flash, and a push back by `push` pixels. Only idle fighters play the animation for it. */
  hurt(push = 0): void {
    this.flash();
    if (this.action === IDLE) this.playAction(HURT);
    const { body, data, isBackground, _expression } = this;
    if (!push || !body || isBackground || _expression) return;
    stopTweens(body);
    body.x = (-push * this.direction) / data.scale;
    tween(body).to(RECOIL / this.timeScale, { x: 0 }, { ease: ease.outQuad }).start();
  }

  override cheer(isOn: boolean): void {
    if (isOn === this.cheers) return;
    this.cheers = isOn;
    if (this.action === IDLE) this.playAction(IDLE);
  }

  override update(dt: number): void {
    this._expression?.update(dt * this.timeScale);
  }

  stopHitColorTween(): void {
    this._colorTween?.stop();
    this._colorTween = undefined;
    this.brighten(0);
  }

  /** Does nothing, as flashes fade by themselves. */
  recoverColorFade(): void {}

  stopDieTween(): void {
    this._UIInfo?.stopDieTween();
  }

  override reset(): void {
    const { node, body } = this;
    node.opacity = 255;
    this.stopHitColorTween();
    stopTweens(node);
    this._expression?.reset();
    this._expression = undefined;
    this.cheers = false;
    if (body) {
      stopTweens(body);
      Object.assign(body, { x: 0, y: 0, angle: 0, scaleX: 1, scaleY: 1, opacity: 255 });
    }
    this._UIInfo?.reset();
    this._buffMgr?.reset();
    this.action = IDLE;
    super.reset();
    this.stopDieTween();
  }

  override recover(): void {
    this.reset();
    super.recover();
  }

  private updateDying(): void {
    const { isDead, exitWay } = this.data;
    if (!isDead && this._expression) this.reset();
    if (!isDead || this._expression) return;
    if (this.body) stopTweens(this.body);
    this._UIInfo?.fadeOut();
    this._buffMgr?.reset();
    this._expression = BattleExpressionDyingMgr.Ins.getExpress(exitWay, this);
  }

  private resize(): void {
    if (this.model) Object.assign(this.model.node, { scaleX: this.modelScale * this._direction, scaleY: this.modelScale });
  }

  private flash(): void {
    if (this.isBackground) return;
    this._colorTween?.stop();
    this.colorBrightness = FLASH.brightness;
    this._colorTween = tween<BattleEntityModel>(this)
      .to(FLASH.seconds / this.timeScale, { colorBrightness: 0 }, { onUpdate: () => this.brighten(this.colorBrightness) })
      .start();
    this.brighten(this.colorBrightness);
  }

  private brighten(value: number): void {
    this.colorBrightness = value;
    if (this.materialEffect) this.materialEffect.brightness = value;
  }
}

const colorOf = ({ buffs }: BattleEntityData): number => buffs.map(({ type }) => COLORS[type]).find(Boolean) ?? 0xffffff;
