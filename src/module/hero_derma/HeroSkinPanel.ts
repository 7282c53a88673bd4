import { SkillBaseLO } from "@/config/battle";
import { AvatarLO, HeroDermaLO, HeroLO } from "@/config/hero";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { UIUtils } from "@/core/utils/UIUtils";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { Hero_GameDef_S2C as Hero } from "@/proxy/proto/GameDefProto";
import { HeroDermaProxy } from "@/proxy/proxy/HeroDermaProxy";
import { EntityDataLoader } from "../common/entites/EntityDataLoader";
import { openScreen } from "../common/openScreen";
import { canAfford, SummonerSkinState as State } from "../common/SummonerSkinState";
import { EHeroEventType } from "../hero/EHeroEventType";
import { HeroModule } from "../hero/HeroModule";
import { HeroSkillAwakeComp } from "../heroSkill/HeroSkillAwakeComp";
import { HeroDermaModule, HeroDermaModuleEventType } from "./HeroDermaModule";
import { HeroDermaUtil } from "./HeroDermaUtil";
import { type Look, SkinPanel } from "./SkinPanel";

/** The wardrobe of a hero. */
@RefClass
export class HeroSkinPanel extends bind(SkinPanel, { skillGroup: Node, skill: HeroSkillAwakeComp, lb_skill: GameLabel }) {
  static override readonly demo: () => object = () => ({ heroUuid: HeroModule.Ins.getHeroBySubType(1002)?.uuid });

  override skinName = "heroDerma/prefabs/heroSkinPanel";
  private heroUuid = "";

  override addEvents(): void {
    super.addEvents();
    this.listen(HeroDermaModule.Ins, HeroDermaModuleEventType.DermaInfoUpdate, this.draw);
    this.listen(HeroModule.Ins, EHeroEventType.HeroListUpdate, this.draw);
  }

  override updateView({ heroUuid = "" }: { heroUuid?: string } = {}): void {
    this.heroUuid = heroUuid;
    this.showEntries(this.looks);
  }

  protected get hero(): Hero {
    return HeroModule.Ins.getHero(this.heroUuid) ?? {};
  }

  /** The hero's default look, then the skins. */
  protected get looks(): Look[] {
    const { code = 0 } = this.hero;
    const defaultCode = HeroLO.get(code)?.avatarCode ?? 0;
    // Tables may list the default look among the skins.
    const lookCodes = new Set([defaultCode, ...HeroDermaUtil.getHeroSkinCfgsByCode(code).map((skin) => skin.code)]);
    return [...lookCodes].flatMap((lookCode) => {
      const avatar = AvatarLO.get(lookCode);
      return avatar ? [{ avatar, skin: HeroDermaLO.get(lookCode) ?? undefined, isDefault: lookCode === defaultCode }] : [];
    });
  }

  protected stateOf({ avatar: { code }, skin, isDefault }: Look): State {
    const { uuid, dermaCode } = this.hero;
    const isWorn = isDefault ? !dermaCode : dermaCode === code;
    if (uuid && isWorn) return State.weared;
    if (isDefault || HeroDermaModule.Ins.getDermaInfoByCode(code)) return State.actived;
    return canAfford(skin!.costs) ? State.canActive : State.unActive;
  }

  protected override showChosen(look: Look, state: State): void {
    super.showChosen(look, state);
    const { skillGroup, skill, lb_skill, operateBtn } = this.ui;
    const { skin, isDefault } = look;
    skillGroup.active = !!skin?.skill;
    if (skin?.skill) {
      skill.data = { code: skin.skill, showSkillType: false };
      lb_skill.string = SkillBaseLO.get(skin.skill)?.name ?? "";
      UIUtils.setGrey(skill.node, state !== State.weared);
    }
    operateBtn.node.active = !isDefault || state !== State.weared;
    if (state === State.weared) this.updateButton(i18n("卸 下"), BTN_COLOR.PURPLE);
    else if (state === State.actived) this.updateButton(i18n("装 扮"), BTN_COLOR.YELLOW);
    else this.updateButton(i18n("激 活"), BTN_COLOR.YELLOW, skin?.costs);
  }

  protected operate({ avatar: { code }, skin, isDefault }: Look, state: State): void {
    const { heroUuid, hero } = this;
    if (isDefault || state === State.weared) {
      HeroDermaProxy.Ins.HeroDermaPutDownRequest({ heroUuid });
    } else if (state === State.actived) {
      HeroDermaProxy.Ins.HeroDermaPutOnRequest({ code, heroUuid });
    } else if (EntityDataLoader.Ins.checkEnough(skin!.costs, true)) {
      HeroDermaProxy.Ins.HeroDermaActivateRequest({ code }, [
        () => openScreen("HeroGetView", { code: hero.code, avatarCode: code }),
      ]);
    }
  }
}
