import { BaseView } from "@/core/view/BaseView";
import { GuideStepLO } from "@/config/guide";
import type { Point } from "@/engine/geometry";
import { Node, NodeEvent } from "@/engine/Node";
import type { TouchEvent } from "@/engine/Touch";
import { stopTweens, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { bind } from "@/extension/view/ResBase";
import { GuideModule } from "./GuideModule";
import { GuideStepVo, GuideType } from "./GuideStepVo";
import { type GuideTouchArea, GuideTouchAreaCircle, GuideTouchAreaRect } from "./GuideTouchArea";

/** Touches elsewhere after which a forced step can be skipped. */
const TAPS_UNTIL_SKIP = 10;
/** Seconds between updates of the finger's position. */
const FOLLOW_SECONDS = 0.1;
const OFF_SCREEN = -3333;
/** Pixels between a tip and the canvas's edge. */
const MARGIN = 28;
/** Height of the finger in pixels. It points down if it would cross the canvas's lower edge. */
const FINGER_HEIGHT = 170;

/** The step on display. */
class GuideEffect {
  touchFaildCount = 0;

  constructor(
    readonly stepVo: GuideStepVo,
    readonly touchArea: GuideTouchArea,
  ) {}

  get isFource(): boolean {
    return this.stepVo.guideType === GuideType.Forced;
  }
}

/** Points at what the player should touch next, and says why. */
@RefClass
export class GuideView extends bind(BaseView, {
  node_guangquan_template: Node,
  node_showzhi_template: Node,
  finger: Node,
  tip1_root: Node,
  tip1_lb: GameLabel,
  skip_btn: GameButton,
}) {
  static override demo(): GuideStepVo {
    return new GuideStepVo().update(2, GuideStepLO.get(201)!);
  }

  override skinName = "guide/prefabs/guideView";
  override alwaysCache = true;
  override isBlockInputEvents = false;
  override useDefaultAnimation = false;
  override isPlayDefaultCloseSound = false;
  override ignoreWidgetTopAdjust = true;
  override ignoreWidgetBottomAdjust = true;
  private step = new GuideStepVo();
  private guideEffect: GuideEffect | undefined;
  private target: Node | undefined;

  override init(root: Node): void {
    root.letsThrough = (at) => !this.guideEffect?.isFource || this.isOnTarget(at);
    root.on(NodeEvent.TouchStart, (touch: TouchEvent) => this.onTouch(touch));
    const { finger, node_guangquan_template: halo } = this.ui;
    tween(finger).to(0.35, { y: -22 }).to(0.35, { y: 0 }).repeat().start();
    tween(halo).to(0.7, { scaleX: 1.25, scaleY: 1.25, opacity: 90 }).to(0, { scaleX: 0.8, scaleY: 0.8, opacity: 255 }).repeat().start();
  }

  override addEvents(): void {
    this.onPress(this.ui.skip_btn, () => GuideModule.Ins.skip(this.step));
    this.every(FOLLOW_SECONDS, () => this.followTarget());
  }

  override updateView(step: GuideStepVo): void {
    this.step = step;
    this.guideEffect = undefined;
    this.target = undefined;
    this.ui.skip_btn.node.active = false;
    this.followTarget();
  }

  /** Follows the target, which may move, change or disappear. */
  private followTarget(): void {
    const { step } = this;
    const target = GuideModule.Ins.targetOf(step);
    const hasChanged = this.target && target !== this.target;
    this.target = target;
    if (hasChanged) {
      // What changed it may have ended the step, too.
      GuideModule.Ins.tiggerCheck();
      if (GuideModule.Ins.curStep !== step) return;
    }
    const touchArea = target && this.getTouchArea(target);
    if (!touchArea) return this.clear();
    const { x, y } = touchArea.orginPos;
    const previousPos = this.guideEffect?.touchArea.orginPos;
    if (previousPos?.x === x && previousPos.y === y) return;
    const effect = new GuideEffect(this.step, touchArea);
    effect.touchFaildCount = this.guideEffect?.touchFaildCount ?? 0;
    this.guideEffect = effect;
    this.updateGuideEffect(effect);
    this.updateTips(effect);
  }

  private clear(): void {
    this.guideEffect = undefined;
    const { node_guangquan_template, node_showzhi_template, tip1_root } = this.ui;
    for (const node of [node_guangquan_template, node_showzhi_template]) node.active = false;
    tip1_root.setPosition(OFF_SCREEN, OFF_SCREEN);
  }

  private getTouchArea(target: Node): GuideTouchArea {
    const { step, root } = this;
    const { x, y, width, height } = target.worldRect;
    const low = root.toLocal({ x, y });
    const high = root.toLocal({ x: x + width, y: y + height });
    const { offset, toucharea } = step;
    const rect = { x: low.x + offset.x, y: low.y + offset.y, width: high.x - low.x, height: high.y - low.y };
    const area = new GuideTouchAreaRect(rect);
    const radius = Number(GuideModule.Ins.runOperation(toucharea) ?? 0);
    return radius ? new GuideTouchAreaCircle(area.getCenter(), radius) : area;
  }

  private updateGuideEffect({ touchArea }: GuideEffect): void {
    const { node_guangquan_template: halo, node_showzhi_template: hand } = this.ui;
    const { x, y } = touchArea.getCenter();
    for (const node of [halo, hand]) {
      node.active = true;
      node.setPosition(x, y);
    }
    hand.angle = y - FINGER_HEIGHT < this.root.rect.y ? 180 : 0;
  }

  private updateTips({ stepVo: { tips, tipOffset }, touchArea }: GuideEffect): void {
    const { tip1_root, tip1_lb } = this.ui;
    const { x, y } = touchArea.getCenter();
    tip1_lb.string = tips;
    const maxX = (this.root.width - tip1_root.width) / 2 - MARGIN;
    if (tips) tip1_root.setPosition(Math.max(-maxX, Math.min(x + tipOffset.x, maxX)), y + tipOffset.y);
    else tip1_root.setPosition(OFF_SCREEN, OFF_SCREEN);
  }

  private isOnTarget(at: Point): boolean {
    return !!this.guideEffect?.touchArea.touchIn(this.root.toLocal(at));
  }

  private onTouch({ point }: TouchEvent): void {
    const { guideEffect: effect } = this;
    if (!effect) return;
    if (this.isOnTarget(point)) return GuideModule.Ins.onTargetTouched(effect.stepVo);
    if (!effect.isFource) return GuideModule.Ins.countTapElsewhere(effect.stepVo);
    effect.touchFaildCount++;
    if (effect.touchFaildCount > TAPS_UNTIL_SKIP) this.ui.skip_btn.node.active = true;
    this.followTarget();
    this.pulseHand();
  }

  /** Makes the hand pulse after a tap elsewhere. */
  private pulseHand(): void {
    const { node_showzhi_template: hand } = this.ui;
    stopTweens(hand);
    tween(hand).to(0.1, { scaleX: 1.4, scaleY: 1.4 }).to(0.2, { scaleX: 1, scaleY: 1 }).start();
  }
}
