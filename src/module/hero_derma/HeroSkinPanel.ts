import { ColorCostBtnComponent } from "@/component/ui/ColorCostBtnComponent";
import { HeroAttrItemComponent } from "@/component/ui/HeroAttrItemComponent";
import { HeroDynamicModel } from "@/component/ui/HeroDynamicModel";
import { ListView } from "@/component/ui/list/ListView";
import { AvatarLO, HeroDermaLO, HeroLO } from "@/config/hero";
import { SkillBaseLO } from "@/config/battle";
import { BTN_COLOR, COLOR_CONFIG } from "@/core/constant/ClientEnum";
import { UIMgr } from "@/core/manager/UIMgr";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { UIUtils } from "@/core/utils/UIUtils";
import { BasePanel } from "@/core/view/BasePanel";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { BtnEventType } from "@/extension/components/BtnEventType";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { UILayerType } from "@/extension/view/ViewEnums";
import type { EColorType_Common_Enum as Color } from "@/proxy/proto/CommonProto";
import type { Hero_GameDef_S2C as Hero } from "@/proxy/proto/GameDefProto";
import { HeroDermaProxy } from "@/proxy/proxy/HeroDermaProxy";
import { EntityDataLoader } from "../common/entites/EntityDataLoader";
import { EHeroEventType } from "../hero/EHeroEventType";
import { HeroModule } from "../hero/HeroModule";
import { HeroSkillAwakeComp } from "../heroSkill/HeroSkillAwakeComp";
import { HeroDermaModule, HeroDermaModuleEventType } from "./HeroDermaModule";
import { HeroDermaUtil } from "./HeroDermaUtil";

interface SkinCell {
  avaCfg: AvatarLO;
  /** The hero's own look. */
  isDefault: boolean;
  selected: boolean;
  isWorn: boolean;
  canActivate: boolean;
  onClick(code: number): void;
}

/** The wardrobe of a hero. */
@RefClass
export class HeroSkinPanel extends bind(BasePanel, {
  model: HeroDynamicModel,
  lb_name: GameLabel,
  qualityBg: GameSprite,
  lb_quality: GameLabel,
  attrs: ListView,
  skillGroup: Node,
  skill: HeroSkillAwakeComp,
  lb_skill: GameLabel,
  btn_use: ColorCostBtnComponent,
  list: ListView,
}) {
  static override readonly demo: () => object = () => ({ heroUuid: HeroModule.Ins.getHeroBySubType(1002)?.uuid });

  override skinName = "heroDerma/prefabs/heroSkinPanel";
  override isOpaque = true;
  private heroUuid = "";
  /** The look on show. */
  protected chosen = 0;
  /** Nothing can be done with the skins here. */
  protected readonly onlyShows: boolean = false;

  override init(): void {
    this.ui.attrs.setItemComponent(HeroAttrItemComponent);
  }

  override addEvents(): void {
    this.listen(HeroDermaModule.Ins, HeroDermaModuleEventType.DermaInfoUpdate, this.draw);
    this.listen(HeroModule.Ins, EHeroEventType.HeroListUpdate, this.draw);
    this.listen(this.ui.btn_use, BtnEventType.OnTouchTap, this.use);
  }

  override updateView({ heroUuid = "" }: { heroUuid?: string } = {}): void {
    this.heroUuid = heroUuid;
    this.chosen = this.ownLook;
    this.draw();
  }

  protected get hero(): Hero {
    return HeroModule.Ins.getHero(this.heroUuid) ?? {};
  }

  private get ownLook(): number {
    return HeroLO.get(this.hero.code ?? 0)?.avatarCode ?? 0;
  }

  protected draw(): void {
    const { hero, ownLook, chosen } = this;
    const looks = [ownLook, ...HeroDermaUtil.getHeroSkinCfgsByCode(hero.code ?? 0).map(({ code }) => code)];
    this.ui.list.reSetDataProvider = looks.flatMap((code): SkinCell[] => {
      const avaCfg = AvatarLO.get(code);
      const isDefault = code === ownLook;
      const isWorn = !!hero.uuid && (hero.dermaCode || ownLook) === code;
      const costs = HeroDermaLO.get(code)?.costs ?? [];
      const isMissing = !isDefault && !HeroDermaModule.Ins.getDermaInfoByCode(code);
      const canActivate = !this.onlyShows && isMissing && EntityDataLoader.Ins.checkEnough(costs);
      const onClick = (one: number): void => {
        if (one === this.chosen) return;
        this.chosen = one;
        this.draw();
      };
      return avaCfg ? [{ avaCfg, isDefault, selected: code === chosen, isWorn, canActivate, onClick }] : [];
    });
    this.showLook();
  }

  private showLook(): void {
    const { model, lb_name, qualityBg, lb_quality, attrs, skillGroup, skill, lb_skill } = this.ui;
    const { chosen, ownLook, hero } = this;
    const avatar = AvatarLO.get(chosen);
    const skin = HeroDermaLO.get(chosen);
    const path = avatar ? ResPathUtils.getModelPath(`${avatar.model}/${avatar.model}`) : "";
    if (model.model !== path) model.model = path;
    lb_name.string = avatar?.name ?? "";
    const color = avatar?.dermaColor ?? 0;
    qualityBg.source = HeroDermaModule.Ins.getBgColorConfig(color).qualityBgPath;
    lb_quality.string = chosen === ownLook ? i18n("经典") : i18n(COLOR_CONFIG[color as Color]?.qualityName ?? "");
    attrs.reSetDataProvider = (skin?.attr ?? []).map(([type, value]) => ({ type, value, valuePrefix: "+" }));
    skillGroup.active = !!skin?.skill;
    if (skin?.skill) {
      skill.data = { code: skin.skill, showSkillType: false };
      lb_skill.string = SkillBaseLO.get(skin.skill)?.name ?? "";
      UIUtils.setGrey(skill.node, hero.dermaCode !== chosen);
    }
    this.showButton(skin);
  }

  private showButton(skin: HeroDermaLO | null): void {
    const { btn_use } = this.ui;
    const { dermaCode } = this.hero;
    const isOwned = !skin || !!HeroDermaModule.Ins.getDermaInfoByCode(skin.code);
    const isWorn = !!skin && dermaCode === skin.code;
    btn_use.node.active = !this.onlyShows && (!!skin || !!dermaCode);
    btn_use.string = isWorn ? i18n("卸 下") : isOwned ? i18n("装 扮") : i18n("激 活");
    btn_use.color = isWorn ? BTN_COLOR.PURPLE : BTN_COLOR.YELLOW;
    const [type, code, num] = skin?.costs[0] ?? [0, 0, 0];
    btn_use.cost = isOwned ? null : { type, code, num };
  }

  private use(): void {
    const { chosen: code, heroUuid, hero } = this;
    const skin = HeroDermaLO.get(code);
    if (!skin || hero.dermaCode === code) return void HeroDermaProxy.Ins.HeroDermaPutDownRequest({ heroUuid });
    if (HeroDermaModule.Ins.getDermaInfoByCode(code)) return void HeroDermaProxy.Ins.HeroDermaPutOnRequest({ code, heroUuid });
    if (!EntityDataLoader.Ins.checkEnough(skin.costs, true)) return;
    HeroDermaProxy.Ins.HeroDermaActivateRequest({ code }, [
      () => UIMgr.Ins.open("HeroGetView", UILayerType.View, { code: hero.code, avatarCode: code }),
    ]);
  }
}

@RefClass
export class HeroSkinPanelItem extends bind(BaseComponent<SkinCell>, {
  itemBg: GameSprite,
  dermaImg: GameSprite,
  qualityBg: GameSprite,
  dermaQuality: GameLabel,
  dermaName: GameLabel,
  dressedImg: Node,
  redImg: Node,
  selectImg: Node,
}) {
  override onEnable(): void {
    this.listen(this.getComponent(GameButton)!, BtnEventType.OnTouchTap, () => this.data.onClick(this.data.avaCfg.code));
  }

  override setData(cell: SkinCell): void {
    super.setData(cell);
    const { itemBg, dermaImg, qualityBg, dermaQuality, dermaName, dressedImg, redImg, selectImg } = this.ui;
    const { avaCfg, isDefault, selected, isWorn, canActivate } = cell;
    const { dermaColor, avatarFull, name } = avaCfg;
    const card = HeroDermaModule.Ins.getBgColorConfig(dermaColor);
    itemBg.source = card.itemBgPath;
    dermaImg.source = ResPathUtils.getShuzhiPath(avatarFull);
    qualityBg.source = card.itemQualityBgPath;
    dermaQuality.string = isDefault ? i18n("经典") : i18n(COLOR_CONFIG[dermaColor as Color]?.qualityName ?? "");
    dermaName.string = name;
    dressedImg.active = isWorn;
    redImg.active = canActivate;
    selectImg.active = selected;
  }
}
