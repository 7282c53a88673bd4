import { GeneralConfig } from "@/core/config/GeneralConfig";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { UIUtils } from "@/core/utils/UIUtils";
import type { Node } from "@/engine/Node";
import { stopTweens, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import type { GameSprite } from "@/extension/game/GameSprite";

export interface HandBookStars {
  /** Without the star that can be claimed next. */
  starLevel: number;
  /** Whether to show finished sections of a transformation instead of stars. */
  isTransform?: boolean;
  /** Whether the next star can be claimed. It blinks then. */
  isCanUpStar?: boolean;
}

const LAST_SMALL_STAR = 20;
const BLINK_SECONDS = 0.5;

const starPicture = (name: string): string => ResPathUtils.getCommonTexturePath(`star/common_img_${name}`);

@RefClass
export class HandBookStarComp extends BaseComponent<HandBookStars> {
  stars: GameSprite[] = [];
  emptyStars: GameSprite[] = [];
  private blinking: Node | undefined;

  override setData(data: HandBookStars): void {
    super.setData(data);
    this.stopTween();
    const { starLevel, isTransform = false, isCanUpStar = false } = data;
    // Includes the next star, because the first one of a tier changes the picture.
    const shownLevel = starLevel + Number(isCanUpStar);
    const { num, src } = isTransform ? { num: shownLevel, src: starPicture("dxxlan") } : GeneralConfig.getHeroStarInfo(shownLevel);
    const emptyPicture = starPicture(isTransform || starLevel > LAST_SMALL_STAR ? "dxxhei" : "xingxing3");
    for (const emptyStar of this.emptyStars) emptyStar.source = emptyPicture;
    this.stars.forEach((star, i) => {
      star.node.active = i < num;
      star.source = src;
    });
    if (isCanUpStar) this.blink(this.stars[num - 1]?.node);
  }

  /** Greys the stars beside a silhouette. */
  setActive(isSilhouette: boolean): void {
    UIUtils.setGrey(this.node, isSilhouette);
  }

  stopTween(): void {
    if (!this.blinking) return;
    stopTweens(this.blinking);
    this.blinking.opacity = 255;
    this.blinking = undefined;
  }

  private blink(star: Node | undefined): void {
    this.blinking = star;
    if (!star) return;
    tween(star).to(BLINK_SECONDS, { opacity: 0 }).to(BLINK_SECONDS, { opacity: 255 }).delay(BLINK_SECONDS).repeat().start();
  }
}
