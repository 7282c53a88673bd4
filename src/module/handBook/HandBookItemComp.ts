import { HeroQualityRectEffect } from "@/component/effects/HeroQualityRectEffect";
import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { UIUtils } from "@/core/utils/UIUtils";
import { parseColor } from "@/engine/color";
import type { Point } from "@/engine/geometry";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { Outcome } from "@/extension/socket/SentRequest";
import { bind } from "@/extension/view/ResBase";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { type HandBookEntry, HandBookItemState as State, isDue } from "../common/HandBookItemState";
import { type Face, faceOf } from "./faces";
import { HandBookStarComp } from "./HandBookStarComp";

export interface HandBookCell extends HandBookEntry {
  /** Called after points were claimed, with the position from which they fly. */
  onClaimed(points: number, from: Point): void;
}

type Frame = readonly [glow: string, line: string, lineOpacity: number, brightness: number];

const FRAMES: Readonly<Record<number, Frame>> = {
  2: ["#67CD65", "#39C96A", 206, 1.5],
  3: ["#1F93E7", "#3481DC", 203, 1.5],
  4: ["#AD4CD7", "#B641C9", 214, 1.5],
  5: ["#E97C2F", "#F1722A", 238, 1.5],
  6: ["#EA3D46", "#C8212F", 255, 1.5],
  7: ["#E4B338", "#EEA24C", 255, 1.3],
};
const PLAIN: Frame = ["#ffffff", "#ffffff", 255, 1.5];
const GREY: Frame = ["#a0a0a0", "#5D5D5D", 255, 1.5];

/** An entry of the handbook: a silhouette until it has been claimed. */
@RefClass
export class HandBookItemComp extends bind(BaseComponent<HandBookCell>, {
  hero_icon: GameSprite,
  hero_iconBg: Node,
  hero_color_effect: HeroQualityRectEffect,
  hero_icon_line: Node,
  lb_name: GameLabel,
  lb_num: GameLabel,
  heroStarNew: HandBookStarComp,
  professionalIcon: GameSprite,
  redPoint: Node,
  btnGet: CommonButtonComponent,
  btn_hasActive: Node,
}) {
  private face: Face | undefined;

  override onEnable(): void {
    this.onPress(this, () => this.face?.open());
    this.onPress(this.ui.btnGet, this.btnGetTap);
  }

  override setData(entry: HandBookCell): void {
    super.setData(entry);
    const { hero_icon, lb_name, lb_num, heroStarNew, professionalIcon, redPoint, btnGet, btn_hasActive } = this.ui;
    const face = faceOf(entry);
    this.face = face;
    const isSilhouette = [State.canActive, State.unActive].includes(entry.handBookState);
    hero_icon.source = face.portrait;
    hero_icon.node.color = isSilhouette ? 0x000000 : 0xffffff;
    lb_name.string = face.name;
    lb_num.string = face.starPoint ? `+${face.starPoint}` : "";
    professionalIcon.source = face.profession ?? "";
    heroStarNew.node.active = !!face.stars;
    if (face.stars) heroStarNew.data = face.stars;
    else heroStarNew.stopTween();
    heroStarNew.setActive(isSilhouette);
    redPoint.active = btnGet.enabled = isDue(entry);
    btnGet.string = i18n(entry.handBookState === State.actived ? "已领取" : "领 取");
    UIUtils.setGrey(btnGet.node, !isDue(entry));
    // Heroes without stars, whose only form has been claimed.
    btn_hasActive.active = entry.type === Entity.EEntityTypeHero && !face.stars && entry.handBookState === State.actived;
    this.showFrame(isSilhouette ? GREY : (FRAMES[face.color] ?? PLAIN), isSilhouette);
  }

  private showFrame([glow, line, opacity, brightness]: Frame, isGrey: boolean): void {
    const { hero_iconBg, hero_color_effect, hero_icon_line } = this.ui;
    UIUtils.setBlack(hero_iconBg, isGrey);
    hero_color_effect.node.color = parseColor(glow);
    hero_color_effect.brightness = brightness;
    hero_icon_line.color = parseColor(line);
    hero_icon_line.opacity = opacity;
  }

  private btnGetTap(): void {
    const { face, data, node } = this;
    if (!face) return;
    const from = node.toWorld();
    face.claim().whenEnded((outcome) => {
      if (outcome === Outcome.Reply) data.onClaimed(face.starPoint ?? 0, from);
    });
  }
}
