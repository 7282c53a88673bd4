import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { TabBarComponent } from "@/component/ui/TabBarComponent";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { BaseView } from "@/core/view/BaseView";
import { ranked } from "@/extension/basecore/ranked";
import { i18n } from "@/extension/language/i18n";
import type { SentRequest } from "@/extension/socket/SentRequest";
import { bind } from "@/extension/view/ResBase";
import { HeroPutDownType_Hero_Enum as PutDown } from "@/proxy/proto/HeroProto";
import { BattleFormationModule } from "../battleFormation/BattleFormationModule";
import { BattleFormationModuleEventType, HeroPutOnType } from "../battleFormation/BattleFormationTypes";
import { TeamFormationModule, TeamFormationModuleEventType } from "../teamFormation/TeamFormationModule";
import { EHeroEventType } from "./EHeroEventType";
import type { IFormationSelecter } from "./formationSelecter/IFormationSelecter";
import { HeroFormationChangePosItemComp } from "./HeroFormationChangePosItemComp";
import { HeroModule } from "./HeroModule";
import type { FormationCell } from "./items/HeroFormationViewHeroItemComponent";
import { showProfessionTabs } from "./professionTabs";

/** Decisions of the dialogs for a leaving hero, and the type of each. */
const DECISIONS = [
  { event: EHeroEventType.NormalPutDown, type: PutDown.Normal },
  { event: EHeroEventType.RebornPutDown, type: PutDown.Reborn },
  { event: EHeroEventType.ChangePutDown, type: PutDown.Change },
  { event: EHeroEventType.TeamMapChangePutDown, type: PutDown.Normal },
] as const;

type TeamChangeEvent = (typeof DECISIONS)[number]["event"] | EHeroEventType.NormalPutOn | EHeroEventType.TeamMapPutOn;

/** A screen with a team's board and the heroes for it. The team belongs to the selecter. */
export abstract class FormationHost extends bind(BaseView, {
  formation: HeroFormationChangePosItemComp,
  filterTabBar: TabBarComponent,
  heroList: ScrollerListComponent,
}) {
  protected selecter!: IFormationSelecter;
  private profession = TabBarComponent.NONE;
  /** Uuids of the heroes in their initial order. */
  private order: (string | undefined)[] = [];

  override addEvents(): void {
    // Decisions may also be for other boards, which are open below this one.
    const listenForTeam = (event: TeamChangeEvent, act: (uuid: string, otherUuid?: string) => void): void => {
      this.listen(HeroModule.Ins, event, (_event, [uuid, otherUuid, selecter]) => {
        if (selecter === this.selecter) act(uuid, otherUuid);
      });
    };
    for (const { event, type } of DECISIONS) {
      listenForTeam(event, (uuid, replaceHeroUuid) => this.ui.formation.confirmPutDown({ uuid, type, replaceHeroUuid }));
    }
    listenForTeam(EHeroEventType.NormalPutOn, (uuid) => this.putOn(uuid, HeroPutOnType.Normal));
    listenForTeam(EHeroEventType.TeamMapPutOn, (uuid, mapUuid) => this.putOn(uuid, HeroPutOnType.MapPutOn, mapUuid));
    this.listen(HeroModule.Ins, EHeroEventType.RefreshFormationViewModel, () => this.ui.formation.updateModels());
    this.listen(HeroModule.Ins, EHeroEventType.HeroListUpdate, this.onTeamUpdate);
    this.listen(TeamFormationModule.Ins, TeamFormationModuleEventType.ModuleTeamInfoUpdate, this.onTeamUpdate);
    this.listen(BattleFormationModule.Ins, BattleFormationModuleEventType.BattleFormationInfoUpdate, this.onTeamUpdate);
  }

  protected showTeam(selecter: IFormationSelecter, profession = TabBarComponent.NONE): void {
    this.selecter = selecter;
    this.order = selecter.heroList.map(({ uuid }) => uuid);
    const { formation, filterTabBar, heroList } = this.ui;
    const onSent = (request: SentRequest | void): void => {
      if (request) selecter.sentTeam?.keep(request, formation.getCurFormationState().localUuid2PosMapCopy, selecter.key);
      this.updateHeroList();
    };
    formation.data = {
      uuid2PosMap: selecter.team,
      getHeroInfoFunc: selecter.getHeroInfoFunc.bind(selecter),
      tryHeroPutOn: (uuid) => this.canJoin(uuid) && selecter.tryPutOnHero(uuid),
      tryHeroPutDown: (uuid) => selecter.tryPutDownHero(uuid),
      onHeroPutOn: (uuid, record) => onSent(selecter.onHeroPutOn(uuid, formation.getCurFormationState(), record)),
      onHeroPutDown: (uuid, record) => onSent(selecter.onHeroPutDown(uuid, record, formation.getCurFormationState())),
      onHeroSwap: (from, to) => onSent(selecter.onHeroSwap(from, to, formation.getCurFormationState())),
    };
    showProfessionTabs(filterTabBar, (tab) => {
      this.profession = tab;
      this.updateHeroList();
    });
    this.profession = filterTabBar.currentIndex = profession;
    filterTabBar.updateItemsWithoutRemove();
    this.updateHeroList();
    heroList.scrollToIndex(0);
  }

  /** Called when the team may have changed. */
  protected onTeamUpdate(): void {
    if (this.selecter) this.showPositions();
  }

  protected showPositions(): void {
    this.ui.formation.updateUuid2BattlePosMap(this.selecter.team);
    this.updateHeroList();
  }

  protected updateHeroList(): void {
    const { selecter, ui: { formation, heroList } } = this;
    const cells = selecter.getHeroShowLists(this.profession).map((hero): FormationCell => ({
      hero: { ...hero, originData: selecter.recordOf(hero.uuid) },
      formationPos: formation.getCurPosByUuid(hero.uuid),
      onSelect: this.isFixed ? undefined : (cell) => this.onSelect(cell),
      onLongClick: selecter.onLongClick?.bind(selecter),
      needLongClickTips: selecter.needLongClickTips?.bind(selecter),
    }));
    heroList.replaceAll(ranked(cells, (cell) => [this.placeOf(cell)]));
  }

  /** Returns a hero's place in the list. It stays the same, so that no hero moves from under the finger. */
  protected placeOf({ hero: { uuid } }: FormationCell): number {
    const place = this.order.indexOf(uuid);
    return place < 0 ? Infinity : place;
  }

  /** Whether taps on heroes do nothing. */
  protected get isFixed(): boolean {
    return false;
  }

  protected onSelect(cell: FormationCell): void {
    this.ui.formation.operateHero(cell);
  }

  private putOn(uuid: string, type: HeroPutOnType, mapUuid?: string): void {
    if (this.canJoin(uuid)) this.ui.formation.confirmPutOn({ uuid, type, mapUuid });
  }

  /** Whether a hero can join the team. The partners of a bond can't be in the same one. */
  private canJoin(uuid: string): boolean {
    const isOnBoard = (heroUuid = ""): boolean => !!this.ui.formation.getCurPosByUuid(heroUuid);
    const meetsPartner = this.selecter.heroList.some((hero) => {
      if (hero.uuid === uuid) return isOnBoard(hero.boundHeroUuid);
      return hero.boundHeroUuid === uuid && isOnBoard(hero.uuid);
    });
    if (meetsPartner) PopMgr.Ins.show(i18n("羁绊绑定的狗将不能一起上阵"));
    return !meetsPartner;
  }
}
