import { HeroDynamicModel } from "@/component/ui/HeroDynamicModel";
import type { HeroAttr } from "@/component/ui/HeroAttrItemComponent";
import { ListView } from "@/component/ui/list/ListView";
import { AvatarLO, HeroDermaLO, HeroLO } from "@/config/hero";
import { SummonerDermaLO } from "@/config/summoner";
import type { Attribute } from "@/config/table";
import { PROFESSION_CONFIG } from "@/core/constant/ClientEnum";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { BaseView } from "@/core/view/BaseView";
import { whenWhole } from "@/core/view/whenWhole";
import { ease } from "@/engine/ease";
import { Node } from "@/engine/Node";
import { stopTweens, tween } from "@/engine/Tween";
import { AudioConfig } from "@/extension/audio/AudioConfig";
import { AudioMgr } from "@/extension/audio/AudioMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { HeroProfessionType_Hero_Enum as Profession } from "@/proxy/proto/HeroProto";
import { plainAttrRows } from "../../common/attributes";
import { openScreen } from "../../common/openScreen";
import { HeroModule } from "../HeroModule";
import { HeroUtils } from "../HeroUtils";

/** A hero, a new skin of one, or a skin of the trainer. */
export interface Reveal {
  code?: number;
  avatarCode?: number;
  skinCode?: number;
}

interface Subject {
  title: string;
  avatar: AvatarLO;
  quality: number;
  attr: readonly Attribute[];
  profession?: Profession;
}

/** Background colours by quality. */
const TINTS: Readonly<Record<number, number>> = { 3: 0x1f86f0, 4: 0xaf09f3, 5: 0xf870c0, 6: 0xf13840, 7: 0xf5a623 };
/** Type of the last attribute that is shown. */
const LAST_BASIC = 4;
/** Maximum seconds to wait for the model. */
const MAX_MODEL_SECONDS = 3;

/** Introduces a new hero or skin. */
@RefClass
export class HeroGetView extends bind(BaseView, {
  bg_img: GameSprite,
  light: GameSpine,
  model: HeroDynamicModel,
  banner: Node,
  biaoti_lb: GameLabel,
  raceGroup: Node,
  profession: GameSprite,
  lb_name: GameLabel,
  attrGroup: Node,
  attrs: ListView,
  closeBtn: GameButton,
}) {
  static override readonly demo: Reveal = { code: 41000401 };

  override skinName = "hero/prefabs/heroGetView";
  override isOpaque = true;
  private code = 0;
  private isNewHero = false;
  private isSeen = false;
  /** Final heights of the nodes that move in. */
  private heights = { model: 0, raceGroup: 0, attrGroup: 0 };

  override init(): void {
    const { model, raceGroup, attrGroup } = this.ui;
    this.heights = { model: model.node.y, raceGroup: raceGroup.y, attrGroup: attrGroup.y };
  }

  override addEvents(): void {
    this.onPress(this.ui.closeBtn, this.close);
  }

  override updateView(reveal: Reveal = {}): void {
    const { bg_img, light, model, banner, biaoti_lb, raceGroup, profession, lb_name, attrGroup, attrs, closeBtn } = this.ui;
    const subject = subjectOf(reveal);
    if (!subject) {
      this.logError("参数错误", reveal.code, reveal.avatarCode, reveal.skinCode);
      this.after(0, () => this.close());
      return;
    }
    this.code = reveal.code ?? 0;
    this.isNewHero = !reveal.avatarCode && !reveal.skinCode;
    const { title, avatar, quality } = subject;
    const tint = TINTS[quality] ? quality : 4;
    bg_img.node.color = TINTS[tint]!;
    // There is no light below purple.
    light.source = `hero/spine/reveal_${Math.max(tint, 4)}`;
    biaoti_lb.string = title;
    lb_name.string = avatar.name;
    profession.source = subject.profession ? PROFESSION_CONFIG[subject.profession].icon : "";
    profession.node.active = !!subject.profession;
    attrs.dataProvider = plainAttrRows(subject.attr);
    for (const node of [banner, raceGroup, attrGroup, model.node, light.node]) node.opacity = 0;
    // Scaled to 0, as an inactive button would appear without its picture.
    closeBtn.node.scale = 0;
    model.model = ResPathUtils.getSkeletonPath(avatar.model);
    if (this.isSeen) this.appear();
  }

  override appear(): void {
    this.isSeen = true;
    this.undo(whenWhole([this.ui.model.node], () => this.begin(), MAX_MODEL_SECONDS));
  }

  /** The view can be closed only once the hero has appeared. */
  override quit(): void {
    if (this.ui.closeBtn.node.scale) super.quit();
  }

  override onClose(): void {
    const { model, banner, raceGroup, attrGroup } = this.ui;
    const { heights } = this;
    for (const node of [banner, model.node, raceGroup, attrGroup]) stopTweens(node);
    model.node.y = heights.model;
    raceGroup.y = heights.raceGroup;
    attrGroup.y = heights.attrGroup;
    model.model = "";
    this.isSeen = false;
  }

  private begin(): void {
    const { light, banner, raceGroup, attrGroup, attrs, closeBtn } = this.ui;
    const model = this.ui.model.node;
    const { heights } = this;
    AudioMgr.Ins.playSound(AudioConfig.UI_GetHero);
    light.node.opacity = 255;
    light.restart("ui_hdxwj_jingying_chuxian_1");
    this.after(0.8, () => {
      light.repeat("ui_hdxwj_jingying_xunhuan");
      closeBtn.node.scale = 1;
    });
    if (this.isNewHero) {
      this.after(0.3, () => {
        attrs.dataProvider = attrs.dataProvider.map((row) => ({ ...(row as HeroAttr), initValue: 0 }));
      });
    }
    banner.scale = 0.5;
    tween(banner).delay(0.2).to(0.3, { opacity: 255 }).start();
    tween(banner).delay(0.2).to(0.1, { scaleX: 1.5, scaleY: 1.5 }).to(0.2, { scaleX: 1, scaleY: 1 }).start();
    model.y = heights.model - 246;
    tween(model).delay(0.3).to(0.3, { opacity: 255 }).call(() => this.code && HeroUtils.playHeroVoice(this.code)).start();
    tween(model).delay(0.4).to(0.2, { y: heights.model + 170 }, { ease: ease.outCubic }).to(0.18, { y: heights.model }).start();
    raceGroup.y = heights.raceGroup - 40;
    tween(raceGroup).delay(0.6).to(0.2, { opacity: 255, y: heights.raceGroup }).start();
    attrGroup.y = heights.attrGroup - 20;
    tween(attrGroup).delay(0.3).to(0.3, { opacity: 255, y: heights.attrGroup }).start();
  }
}

/** Returns what a reveal shows. Undefined if the tables lack it. */
function subjectOf({ code = 0, avatarCode = 0, skinCode = 0 }: Reveal): Subject | undefined {
  if (skinCode) {
    const skin = SummonerDermaLO.get(skinCode);
    const avatar = AvatarLO.get(skin?.code ?? 0);
    return avatar ? { title: i18n("获得新皮肤"), avatar, quality: avatar.dermaColor, attr: skin!.attr } : undefined;
  }
  const hero = HeroLO.get(code);
  const avatar = AvatarLO.get(avatarCode || (hero?.avatarCode ?? 0));
  if (!hero || !avatar) return undefined;
  const { profession } = hero;
  if (avatarCode) {
    const attr = HeroDermaLO.get(avatarCode)?.attr ?? [];
    return { title: i18n("获得新皮肤"), avatar, quality: avatar.dermaColor, attr, profession };
  }
  const attr = hero.baseAttr.filter(([type]) => type <= LAST_BASIC);
  return { title: i18n("获得新英雄"), avatar, quality: hero.quality, attr, profession };
}

/** Introduces a hero unless the player has seen it. Returns whether it does. */
export function introduce(code = 0): boolean {
  const { uuid } = HeroModule.Ins.getHeroBySubType(HeroLO.get(code)?.subType ?? 0) ?? {};
  if (uuid && HeroModule.Ins.isHeroShowInGetHeroView(uuid)) return false;
  if (uuid) HeroModule.Ins.addGetHeroViewShowedHero(uuid);
  openScreen(HeroGetView, { code });
  return true;
}
