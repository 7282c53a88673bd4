import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { BaseItem } from "@/component/ui/item/BaseItem";
import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { TabBarComponent } from "@/component/ui/TabBarComponent";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { BasePanel } from "@/core/view/BasePanel";
import { parseColor } from "@/engine/color";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { ranked } from "@/extension/basecore/ranked";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameRichText } from "@/extension/game/GameRichText";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { Hero_GameDef_S2C as Hero, SClientReward_GameDef_S2C as ClientReward } from "@/proxy/proto/GameDefProto";
import { openScreen } from "../../common/openScreen";
import { TeamFormationModule } from "../../teamFormation/TeamFormationModule";
import { gearOf } from "../CommonHeroInfoDetailView";
import { EHeroEventType } from "../EHeroEventType";
import { FormationType, type IFormationSelecter, type PosMap } from "../formationSelecter/IFormationSelecter";
import { HeroDataLoader } from "../HeroEntity";
import { HeroModule } from "../HeroModule";
import { HeroUtils } from "../HeroUtils";
import type { HeroCell } from "../items/HeroBagViewItem";
import { filterByProfession, showProfessionTabs } from "../professionTabs";
import { HeroRebornPutDownPanel } from "./HeroRebornPutDownPanel";

interface HeroSelectData {
  /** Uuid of the leaving hero. */
  originUuid: string;
  /** Possible successors; by default all heroes. */
  heroList?: Iterable<Hero>;
  moduleId?: number;
  formationType?: FormationType;
  /** Selecter of the team. Only its board reacts to the decision. */
  host?: IFormationSelecter;
  getHeroInfoFunc?(uuid: string): Hero | undefined;
  // Gear of the heroes in the team, if it differs from their usual one.
  getHeroRuneInfoFunc?(uuid: string): ClientReward["runes"];
  getHeroArtifactInfoFunc?(uuid: string): ClientReward["heroArtifacts"];
  getHeroMagicalInfoFunc?(uuid: string): ClientReward["magicals"];
  clickOkBtnFunc?(uuid: string): void;
  clickPutDownBtnFunc?(): void;
}

/** Chooses who replaces a leaving hero and inherits its level. The hero can also leave without a successor. */
@RefClass
export class HeroSelectView extends bind(BasePanel, {
  originItem: BaseItem,
  originName: GameLabel,
  targetItem: BaseItem,
  targetName: GameLabel,
  targetMask: Node,
  lb_tips: GameRichText,
  tabBar: TabBarComponent,
  list: ScrollerListComponent,
  btn_ok: CommonButtonComponent,
  btn_putDown: CommonButtonComponent,
  origin: GameButton,
  target: GameButton,
}) {
  static override demo(): HeroSelectData {
    return { originUuid: HeroModule.Ins.uuidListOnPos[0]! };
  }

  override skinName = "hero/prefabs/heroSelectView";
  private data!: HeroSelectData;
  private targetUuid = "";
  private profession = TabBarComponent.NONE;

  override addEvents(): void {
    const { btn_ok, btn_putDown, origin, target } = this.ui;
    this.onPress(btn_ok, this.onOk);
    this.onPress(btn_putDown, this.onPutDown);
    this.onPress(origin, () => this.showDetail(this.data.originUuid));
    this.onPress(target, () => this.showDetail(this.targetUuid));
  }

  override updateView(data: HeroSelectData): void {
    this.data = data;
    this.targetUuid = "";
    showProfessionTabs(this.ui.tabBar, (profession) => {
      this.profession = profession;
      this.updateList();
    });
    this.profession = TabBarComponent.NONE;
    this.updateHeroes();
    this.updateList();
  }

  private hero(uuid: string): Hero | undefined {
    const { getHeroInfoFunc } = this.data;
    return getHeroInfoFunc ? getHeroInfoFunc(uuid) : HeroModule.Ins.getHero(uuid);
  }

  /** The team from which the hero leaves. */
  private get team(): PosMap {
    const { host, moduleId, formationType } = this.data;
    if (host) return host.team;
    if (moduleId && formationType === FormationType.Moudle) return TeamFormationModule.Ins.getUuid2PosMap(moduleId);
    return HeroModule.Ins.getUuid2BattlePosMap();
  }

  private updateList(): void {
    const { heroList = HeroModule.Ins.heroList, originUuid } = this.data;
    const heroes = [...heroList];
    const successors = heroes.filter(({ uuid }) => uuid !== originUuid);
    const candidates = filterByProfession(successors, this.profession, (uuid = "") => this.hero(uuid));
    const shownHeroes = ranked(candidates, ({ pos }) => [pos || Infinity]);
    const { team } = this;
    const onClick = ({ heroInfo }: HeroCell): void => this.choose(heroInfo!.uuid!);
    this.ui.list.replaceAll(
      shownHeroes.map((heroInfo): HeroCell => ({ heroInfo, heroList: heroes, isOnPos: !!team[heroInfo.uuid ?? ""], onClick })),
    );
  }

  private choose(uuid: string): void {
    const { originUuid } = this.data;
    const meetsPartner = Object.keys(this.team).some((member) => member !== originUuid && HeroModule.Ins.voidBindMap[member] === uuid);
    if (meetsPartner) return PopMgr.Ins.show(i18n("虚空狗将和其羁绊狗将不能一起上阵"));
    this.targetUuid = uuid;
    this.updateHeroes();
  }

  private updateHeroes(): void {
    const { originItem, originName, targetItem, targetName, targetMask, lb_tips } = this.ui;
    /** Returns the hero's name. */
    const draw = (hero: Hero | undefined, item: BaseItem, label: GameLabel): string => {
      item.node.active = !!hero;
      if (!hero) return "";
      const loader = HeroDataLoader.of(hero);
      item.loader = loader;
      label.string = loader.name;
      label.node.color = parseColor(HeroUtils.getHeroNameColor(hero));
      return loader.name;
    };
    const origin = draw(this.hero(this.data.originUuid), originItem, originName);
    const target = draw(this.hero(this.targetUuid), targetItem, targetName);
    this.ui.target.enabled = !!target;
    targetMask.active = !target;
    targetName.node.active = !!target;
    lb_tips.string = target ? i18n`将${origin}的等级装备100%转移至${target}` : "";
  }

  private onOk(): void {
    const { originUuid, clickOkBtnFunc, host } = this.data;
    if (!this.targetUuid) return PopMgr.Ins.show(i18n("未选中宠物！"));
    if (clickOkBtnFunc) clickOkBtnFunc(this.targetUuid);
    else HeroModule.Ins.dispatchEvent(EHeroEventType.ChangePutDown, originUuid, this.targetUuid, host);
    this.close();
  }

  private onPutDown(): void {
    const { originUuid: heroUuid, clickPutDownBtnFunc, host } = this.data;
    if (clickPutDownBtnFunc) clickPutDownBtnFunc();
    else if (Object.keys(this.team).length < 2) PopMgr.Ins.show(i18n("不能下阵所有狗将"));
    else if (HeroUtils.isCanRebornPutDownHero(heroUuid)) openScreen(HeroRebornPutDownPanel, { heroUuid, host });
    else HeroModule.Ins.dispatchEvent(EHeroEventType.NormalPutDown, heroUuid, undefined, host);
    this.close();
  }

  private showDetail(uuid: string): void {
    const hero = this.hero(uuid);
    if (!hero) return;
    const { data } = this;
    const usualGear = gearOf(hero);
    openScreen("CommonHeroInfoDetailView", {
      hero,
      ...usualGear,
      runeList: data.getHeroRuneInfoFunc?.(uuid) ?? usualGear.runeList,
      heroArtifactList: data.getHeroArtifactInfoFunc?.(uuid) ?? usualGear.heroArtifactList,
      magicalList: data.getHeroMagicalInfoFunc?.(uuid) ?? usualGear.magicalList,
    });
  }
}
