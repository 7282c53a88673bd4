import { FishLO } from "@/config/fishing";
import { Node } from "@/engine/Node";
import { stopTweens, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameSpine } from "@/extension/game/GameSpine";
import { bind } from "@/extension/view/ResBase";
import { EColorType_Common_Enum as Color } from "@/proxy/proto/CommonProto";
import type { Fish_GameDef_S2C as Fish } from "@/proxy/proto/GameDefProto";
import { FishingModule } from "../FishingModule";
import { FishModelComponent } from "./FishModelComponent";

export enum FishingRodAction {
  Idle,
  Attack,
  Wait,
  Hit,
  Pull,
  Success,
  SuccessIdel,
  BreakLine,
  RunAway,
}

/** Animations of the rod by action, and what follows: the action `next`, or the looping clip `stays`. */
const ROD_ANIMATIONS: Readonly<Record<FishingRodAction, { clip: string; loops?: true; next?: FishingRodAction; stays?: string }>> = {
  [FishingRodAction.Idle]: { clip: "daiji", loops: true },
  [FishingRodAction.Attack]: { clip: "paogan", next: FishingRodAction.Wait },
  [FishingRodAction.Wait]: { clip: "dengdai", loops: true },
  [FishingRodAction.Hit]: { clip: "zhongyu1", stays: "zhongyu2" },
  [FishingRodAction.Pull]: { clip: "zhongyu2", loops: true },
  [FishingRodAction.Success]: { clip: "shanggou1", next: FishingRodAction.SuccessIdel },
  [FishingRodAction.SuccessIdel]: { clip: "shanggou2", loops: true },
  [FishingRodAction.BreakLine]: { clip: "duaxian1", stays: "duaxian2" },
  [FishingRodAction.RunAway]: { clip: "taotuo1", stays: "taotuo2" },
};

/** Scale of the fish on the hook and of its shadow. Sizes are in centimetres. */
const scaleOf = ({ size = 0 }: Fish): number => Math.min(0.3 + Math.sqrt(size) * 0.055, 1);

/** The rod, and what is on its hook: first a shadow in the water, then the fish. */
@RefClass
export class FishingLine extends bind(BaseComponent, { rod: GameSpine, fish: FishModelComponent, shadow: Node, speed: GameSpine }) {
  action = FishingRodAction.Idle;

  /** Calls `done` after an action that nothing follows. */
  play(action: FishingRodAction, done?: () => void): void {
    const { rod, speed } = this.ui;
    this.action = action;
    const { clip, loops = false, next, stays } = ROD_ANIMATIONS[action];
    speed.node.active = false;
    if (this.isPulling) this.showSpeed();
    // With each caught fish its clip begins anew.
    rod.play(clip, loops, action === FishingRodAction.SuccessIdel);
    const onClipEnd = (): void => {
      rod.setCompleteListener();
      if (next !== undefined) return this.play(next);
      if (stays) rod.repeat(stays);
      done?.();
    };
    rod.setCompleteListener(loops ? null : onClipEnd);
  }

  /** Whether a fish has bitten, and isn't out of the water yet. */
  get isPulling(): boolean {
    return this.action === FishingRodAction.Hit || this.action === FishingRodAction.Pull;
  }

  /** Shows speed lines if the fish on the line is red or better. */
  private showSpeed(): void {
    const { code = 0 } = FishingModule.Ins.fishingRes?.fishingInfo?.fish ?? {};
    if ((FishLO.get(code)?.color ?? 0) < Color.EColorTypeRed) return;
    const { speed } = this.ui;
    speed.node.active = true;
    speed.source = "fishing/spine/speed/speed";
    speed.repeat("ui_diaoyu_heixian");
  }

  /** Moves the fish and its shadow with the hook. */
  followHook(): void {
    const { rod, fish, shadow } = this.ui;
    const hook = rod.findBone("hook");
    if (!hook) return;
    const x = rod.node.x + hook.worldX;
    const y = rod.node.y + hook.worldY;
    fish.node.setPosition(x, y - 96 * fish.node.scaleX);
    shadow.setPosition(x + 20, y - 40);
  }

  showShadow(fish: Fish): void {
    const { shadow } = this.ui;
    const scale = scaleOf(fish) * 1.3;
    Object.assign(shadow, { active: true, opacity: 0, scaleX: scale * 0.6, scaleY: scale * 0.6 });
    tween(shadow).to(0.4, { opacity: 255, scaleX: scale, scaleY: scale }).start();
  }

  hideShadow(): void {
    stopTweens(this.ui.shadow);
    this.ui.shadow.active = false;
  }

  showFish(fish: Fish): void {
    const { fish: model } = this.ui;
    const scale = scaleOf(fish);
    Object.assign(model.node, { opacity: 255, scaleX: scale, scaleY: scale });
    model.data = fish.code ?? 0;
    model.struggle();
  }

  hideFish(): void {
    const { rod, fish } = this.ui;
    rod.timeScale = 1;
    fish.node.opacity = 0;
    fish.reset();
  }
}
