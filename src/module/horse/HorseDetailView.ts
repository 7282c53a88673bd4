import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { BaseItem } from "@/component/ui/item/BaseItem";
import { ListView } from "@/component/ui/list/ListView";
import { SkillBaseLO } from "@/config/battle";
import { VehiclesLO } from "@/config/summoner";
import type { Attribute } from "@/config/table";
import { COLOR_CONFIG } from "@/core/constant/ClientEnum";
import { UIUtils } from "@/core/utils/UIUtils";
import { BasePanel } from "@/core/view/BasePanel";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import type { Hero_GameDef_S2C as Hero, Vehicle_GameDef_S2C as Vehicle } from "@/proxy/proto/GameDefProto";
import { VehicleProxy } from "@/proxy/proxy/VehicleProxy";
import { ownRows } from "@/rules/rows";
import { vehicleStar, vehicleStep } from "@/rules/vehicles";
import { attrRows } from "../common/attributes";
import { openScreen } from "../common/openScreen";
import { HeroDataLoader } from "../hero/HeroEntity";
import { HeroModule } from "../hero/HeroModule";
import { SkillItemComponent, type SkillItemData } from "../heroSkill/SkillItemComponent";
import { NoticeMgr } from "../notice/NoticeMgr";
import { HorseModule } from "./HorseModule";
import { horseSkills } from "./horseSkills";
import { HorseView } from "./HorseView";

export interface HorseDetailViewData {
  horseInfo: Vehicle;
  /** The rider, if it is another player's hero. */
  horseWearHero?: Hero;
  /** The displayed level, and the upgrade steps behind it. */
  horseLevelBig: number;
  horseLevelPre: number;
  showUpBtn?: boolean;
  showPutDownBtn?: boolean;
}

@RefClass
export class HorseDetailSkillItemComp extends bind(BaseComponent<SkillItemData>, {
  skillItem: SkillItemComponent,
  lb_skill: GameLabel,
  lb_skillDesc: GameLabel,
}) {
  override setData(skill: SkillItemData): void {
    super.setData(skill);
    const { skillItem, lb_skill, lb_skillDesc } = this.ui;
    const { name = "", desc = "" } = SkillBaseLO.get(skill.code ?? 0) ?? {};
    skillItem.data = skill;
    lb_skill.string = skill.unlock ? name : `${name} (${skill.unlockTips})`;
    lb_skillDesc.string = desc;
    UIUtils.setGrey(this.node, !skill.unlock);
  }
}

/** Lists the attributes that aren't 0; without any, their group is hidden. */
function showAttrs(group: Node, list: ListView, attrs: readonly Attribute[] = []): void {
  const rows = attrRows(attrs, { showAttrIcon: true }).filter(({ value }) => value);
  group.active = rows.length > 0;
  list.dataProvider = rows;
}

/** Details of a vehicle, this player's or another's. */
@RefClass
export class HorseDetailView extends bind(BasePanel, {
  base_item_plus: BaseItem,
  toyName: GameLabel,
  toyFight: GameLabel,
  horseLevel: GameLabel,
  heroIcon: BaseItem,
  desc: GameLabel,
  mainAttrs: Node,
  mainList: ListView,
  starAttrs: Node,
  starList: ListView,
  heroSkills: ListView,
  buttons: Node,
  btnUpStar: CommonButtonComponent,
  btnPutDown: CommonButtonComponent,
}) {
  static override readonly demo = (): HorseDetailViewData => ({
    horseInfo: { ...HorseModule.Ins.getHorseList[0]!, starLv: 3, heroUuid: HeroModule.Ins.uuidListOnPos[0]! },
    horseLevelBig: HorseModule.Ins.getReallyLevel, horseLevelPre: HorseModule.Ins.horseMainLevel, showUpBtn: true, showPutDownBtn: true,
  });
  override skinName = "horse/prefabs/horseDetailView";
  private horse: Vehicle = {};

  override addEvents(): void {
    this.onPress(this.ui.btnUpStar, this.train);
    this.onPress(this.ui.btnPutDown, this.putDown);
  }

  override updateView({ horseInfo, horseWearHero, horseLevelBig, horseLevelPre, showUpBtn, showPutDownBtn }: HorseDetailViewData): void {
    this.horse = horseInfo;
    const { code = 0, starLv = 0, heroUuid = "" } = horseInfo;
    const { ui } = this;
    const { name = "", desc = "", color = 0 } = VehiclesLO.get(code) ?? {};
    const rider = heroUuid ? (horseWearHero ?? HeroModule.Ins.getHero(heroUuid)) : undefined;
    ui.base_item_plus.isShowLevelLabel = false;
    ui.base_item_plus.data = { type: Entity.EEntityTypeVehicle, code, originData: horseInfo };
    ui.toyName.string = name;
    ui.toyFight.string = i18n`品质：${i18n(COLOR_CONFIG[color]?.qualityName ?? "")}`;
    ui.horseLevel.string = i18n`等级：${horseLevelBig}`;
    ui.heroIcon.node.active = !!rider;
    ui.heroIcon.data = rider ? HeroDataLoader.of(rider) : null;
    ui.desc.string = desc;
    showAttrs(ui.mainAttrs, ui.mainList, vehicleStep(horseLevelPre, ownRows)?.attr);
    showAttrs(ui.starAttrs, ui.starList, vehicleStar(code, starLv, ownRows)?.attr);
    ui.heroSkills.dataProvider = horseSkills(code, starLv, horseLevelBig);
    ui.btnUpStar.node.active = !!showUpBtn;
    ui.btnPutDown.node.active = !!showPutDownBtn;
    ui.buttons.active = !!showUpBtn || !!showPutDownBtn;
    NoticeMgr.Ins.setNoticeImg(ui.btnUpStar.node, !!showUpBtn && HorseModule.Ins.isHorseCanUpLvAndStar(horseInfo), { x: 74, y: 26 });
  }

  private train(): void {
    openScreen(HorseView, { horseCode: this.horse.code });
    this.close();
  }

  private putDown(): void {
    VehicleProxy.Ins.vehiclePutOnRequest({ heroUuid: this.horse.heroUuid, code: 0 });
    this.close();
  }
}
