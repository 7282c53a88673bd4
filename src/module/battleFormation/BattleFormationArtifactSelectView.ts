import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { BasePanel } from "@/core/view/BasePanel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { ranked } from "@/extension/basecore/ranked";
import { bind } from "@/extension/view/ResBase";
import type { HeroArtifact_GameDef_S2C as Toy } from "@/proxy/proto/GameDefProto";
import { HeroArtifactEventType, HeroArtifactModule } from "../heroArtifact/HeroArtifactModule";
import type { ToyCell } from "../heroArtifact/ToyItemComp";
import { sortByQuality } from "../heroArtifact/toyRows";
import { BattleFormationModule } from "./BattleFormationModule";
import { BattleFormationModuleEventType as Event } from "./BattleFormationTypes";
import { changeTeamHero, isAllWorn, isOnTeam, type TeamHero } from "./teamGear";

/** Chooses a hero's toy for one team. Without a choice the hero wears its own, as in other teams. */
@RefClass
export class BattleFormationArtifactSelectView extends bind(BasePanel, {
  list: ScrollerListComponent,
  btn_own: CommonButtonComponent,
}) {
  static override readonly demo = () => ({ teamId: 1, heroUuid: Object.keys(BattleFormationModule.Ins.getUuid2BattlePosMap(1))[0] });

  override skinName = "toyMain/prefabs/view/battleFormationArtifactSelectView";
  private hero!: TeamHero;

  override addEvents(): void {
    this.onPress(this.ui.btn_own, () => this.wear([]));
    this.listen(HeroArtifactModule.Ins, HeroArtifactEventType.ArtifactListUpdate, () => this.updateView(this.hero));
    this.listen(BattleFormationModule.Ins, Event.BattleFormationInfoUpdate, () => isOnTeam(this.hero) || this.close());
  }

  override updateView(hero: TeamHero): void {
    this.hero = hero;
    if (!isOnTeam(hero)) return this.close(true);
    const { teamId, heroUuid } = hero;
    const wornUuids = BattleFormationModule.Ins._getTeamArtifactUuids(teamId, heroUuid);
    const otherToys = sortByQuality(HeroArtifactModule.Ins.artifactList.filter(({ uuid = "" }) => !wornUuids.includes(uuid)));
    const cb = ({ uuid = "" }: Toy): void => this.wear([uuid]);
    const freeFirst = ranked(otherToys, (toy) => [Number(isAllWorn(teamId, toy))]);
    this.ui.list.replaceAll(freeFirst.map((toyInfo): ToyCell => ({ toyInfo, teamId, heroUUid: heroUuid, isShowSelfBtn: true, cb })));
  }

  private wear(heroArtifactUuids: string[]): void {
    changeTeamHero(this.hero, { heroArtifactUuids });
    this.close();
  }
}
