import { CreepLO } from "@/config/battle";
import { AvatarLO, HeroLO } from "@/config/hero";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { type Node, NodeEvent } from "@/engine/Node";
import { TAP_DISTANCE, type TouchEvent } from "@/engine/Touch";
import { AudioMgr } from "@/extension/audio/AudioMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import type { MODEL_QUALITY } from "@/extension/game/GameSpine";
import { ROLE_ACTION, RoleSpine } from "@/extension/game/RoleSpine";
import { RandomUtils } from "@/extension/utils/RandomUtils";

const VICTORY = "shengli";

/** A hero or creep on a screen. It plays its attack now and then. */
@RefClass
export class HeroDynamicModel extends BaseComponent {
  static readonly MODEL_WIDTH = 220;

  /** Area that reacts to touches. By default the node itself. */
  touchRectNode: Node | null = null;
  enableClickReact = false;
  /** Plays no attacks by itself. */
  isStatic = false;
  /** Shortest time between two attacks, in seconds. */
  _actionChangeInterval = 6;
  private shownCode = 0;
  private role: RoleSpine | undefined;

  private get spine(): RoleSpine {
    return (this.role ??= this.getComponent(RoleSpine) ?? this.node.addComponent(RoleSpine));
  }

  /** Code of a hero or a creep. */
  get code(): number {
    return this.shownCode;
  }

  set code(code: number) {
    this.shownCode = code;
    this.avatar = HeroLO.get(CreepLO.get(code)?.heroId ?? code)?.avatarCode ?? 0;
  }

  /** Code of an avatar. */
  set avatar(code: number) {
    this.model = ResPathUtils.getSkeletonPath(AvatarLO.get(code)?.model);
  }

  /** Path of the skeleton, or "" for none. Setting the same path again doesn't restart the animation. */
  get model(): string {
    return this.spine.source;
  }

  set model(path: string | undefined) {
    const { spine } = this;
    if (path && path === spine.source) return;
    spine.defaultAction = ROLE_ACTION.DJ;
    spine.source = path ?? "";
    if (path) spine.playAction(ROLE_ACTION.DJ);
  }

  get qualityLevel(): MODEL_QUALITY {
    return this.spine.qualityLevel;
  }

  set qualityLevel(quality: MODEL_QUALITY) {
    this.spine.qualityLevel = quality;
  }

  setLoadCompletedHandle(done: () => void): void {
    this.spine.setLoadCompletedHandle(done);
  }

  removeLoadCompletedHandle(): void {
    this.spine.removeLoadCompletedHandle();
  }

  stopVoice(): void {
    AudioMgr.Ins.stopVoice();
  }

  override onEnable(): void {
    const { touchRectNode, enableClickReact, isStatic } = this;
    if (enableClickReact) this.listen(touchRectNode ?? this.node, NodeEvent.TouchEnd, this.onTouch);
    if (!isStatic) this.scheduleAttack();
  }

  override onDisable(): void {
    this.unschedule(this.onAttackDue);
  }

  private onTouch({ x, y, startX, startY }: TouchEvent): void {
    if (Math.hypot(x - startX, y - startY) <= TAP_DISTANCE) this.playAttack();
  }

  private scheduleAttack(): void {
    this.scheduleOnce(this.onAttackDue, this._actionChangeInterval * RandomUtils.getRandomNumber(1, 2));
  }

  private onAttackDue(): void {
    this.playAttack();
    this.scheduleAttack();
  }

  cheer(): void {
    if (this.spine.hasAnimation(VICTORY)) this.spine.playOnceAction(VICTORY);
  }

  private playAttack(): void {
    if (this.spine.hasAnimation(ROLE_ACTION.GJ)) this.spine.playOnceAction(ROLE_ACTION.GJ);
  }
}
