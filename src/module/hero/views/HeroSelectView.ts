import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { BaseItem } from "@/component/ui/item/BaseItem";
import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { TabBarComponent } from "@/component/ui/TabBarComponent";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { BasePanel } from "@/core/view/BasePanel";
import { parseColor } from "@/engine/color";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameRichText } from "@/extension/game/GameRichText";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { Hero_GameDef_S2C as Hero, SClientReward_GameDef_S2C as Held } from "@/proxy/proto/GameDefProto";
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

interface Open {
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
  getHeroRuneInfoFunc?(uuid: string): Held["runes"];
  getHeroArtifactInfoFunc?(uuid: string): Held["heroArtifacts"];
  getHeroMagicalInfoFunc?(uuid: string): Held["magicals"];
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
  static override demo(): Open {
    return { originUuid: HeroModule.Ins.uuidListOnPos[0]! };
  }

  override skinName = "hero/prefabs/heroSelectView";
  private request!: Open;
  private targetUuid = "";
  private profession = TabBarComponent.NONE;

  override addEvents(): void {
    const { btn_ok, btn_putDown, origin, target } = this.ui;
    this.onPress(btn_ok, this.onOk);
    this.onPress(btn_putDown, this.onPutDown);
    this.onPress(origin, () => this.showDetail(this.request.originUuid));
    this.onPress(target, () => this.showDetail(this.targetUuid));
  }

  override updateView(request: Open): void {
    this.request = request;
    this.targetUuid = "";
    showProfessionTabs(this.ui.tabBar, (profession) => {
      this.profession = profession;
      this.updateList();
    });
    this.profession = TabBarComponent.NONE;
    this.updateHeroes();
    this.updateList();
  }

  private hero(uuid: string | undefined): Hero | undefined {
    return (this.request.getHeroInfoFunc ?? ((one) => HeroModule.Ins.getHero(one)))(uuid ?? "");
  }

  /** The team from which the hero leaves. */
  private get team(): PosMap {
    const { host, moduleId, formationType } = this.request;
    if (host) return host.team;
    if (moduleId && formationType === FormationType.Moudle) return TeamFormationModule.Ins.getUuid2PosMap(moduleId);
    return HeroModule.Ins.getUuid2BattlePosMap();
  }

  private updateList(): void {
    const { heroList = HeroModule.Ins.heroList, originUuid } = this.request;
    const all = [...heroList];
    const others = all.filter(({ uuid }) => uuid !== originUuid);
    const { team } = this;
    const shown = filterByProfession(others, this.profession, (uuid) => this.hero(uuid)).sort((a, b) => (a.pos || 9) - (b.pos || 9));
    const onClick = ({ heroInfo }: HeroCell): void => this.choose(heroInfo!.uuid!);
    const cellOf = (heroInfo: Hero): HeroCell => ({ heroInfo, heroList: all, isOnPos: !!team[heroInfo.uuid ?? ""], onClick });
    this.ui.list.replaceAll(shown.map(cellOf));
  }

  private choose(uuid: string): void {
    const { originUuid } = this.request;
    const meets = Object.keys(this.team).some((one) => one !== originUuid && HeroModule.Ins.voidBindMap[one] === uuid);
    if (meets) return PopMgr.Ins.show(i18n("虚空狗将和其羁绊狗将不能一起上阵"));
    this.targetUuid = uuid;
    this.updateHeroes();
  }

  private updateHeroes(): void {
    const { originItem, originName, targetItem, targetName, targetMask, lb_tips } = this.ui;
    const draw = (hero: Hero | undefined, item: BaseItem, label: GameLabel): string => {
      item.node.active = !!hero;
      if (!hero) return "";
      const { name } = (item.loader = HeroDataLoader.of(hero));
      label.node.color = parseColor(HeroUtils.getHeroNameColor(hero));
      return (label.string = name);
    };
    const name = draw(this.hero(this.request.originUuid), originItem, originName);
    const other = draw(this.hero(this.targetUuid), targetItem, targetName);
    targetMask.active = !other;
    targetName.node.active = !!other;
    lb_tips.string = other ? i18n`将${name}的等级装备100%转移至${other}` : "";
  }

  private onOk(): void {
    const { originUuid, clickOkBtnFunc, host } = this.request;
    if (!this.targetUuid) return PopMgr.Ins.show(i18n("未选中宠物！"));
    if (clickOkBtnFunc) clickOkBtnFunc(this.targetUuid);
    else HeroModule.Ins.dispatchEvent(EHeroEventType.ChangePutDown, originUuid, this.targetUuid, host);
    this.close();
  }

  private onPutDown(): void {
    const { originUuid: heroUuid, clickPutDownBtnFunc, host } = this.request;
    if (clickPutDownBtnFunc) clickPutDownBtnFunc();
    else if (Object.keys(this.team).length < 2) PopMgr.Ins.show(i18n("不能下阵所有狗将"));
    else if (HeroUtils.isCanRebornPutDownHero(heroUuid)) openScreen(HeroRebornPutDownPanel, { heroUuid, host });
    else HeroModule.Ins.dispatchEvent(EHeroEventType.NormalPutDown, heroUuid, undefined, host);
    this.close();
  }

  private showDetail(uuid: string): void {
    const hero = this.hero(uuid);
    if (!hero) return;
    const { request } = this;
    const own = gearOf(hero);
    openScreen("CommonHeroInfoDetailView", {
      hero,
      ...own,
      runeList: request.getHeroRuneInfoFunc?.(uuid) ?? own.runeList,
      heroArtifactList: request.getHeroArtifactInfoFunc?.(uuid) ?? own.heroArtifactList,
      magicalList: request.getHeroMagicalInfoFunc?.(uuid) ?? own.magicalList,
    });
  }
}
