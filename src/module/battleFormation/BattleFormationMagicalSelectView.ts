import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { bind } from "@/extension/view/ResBase";
import type { Magical_GameDef_S2C as Magical } from "@/proxy/proto/GameDefProto";
import { MagicalSelectPanel } from "../magical/MagicalSelectPanel";
import { BattleFormationModule } from "./BattleFormationModule";
import { BattleFormationModuleEventType as Event } from "./BattleFormationTypes";
import { changeTeamHero, isOnTeam, type TeamHero, wearersOf } from "./teamGear";

/** Chooses a hero's treasure for one team. Without a choice the hero wears its own, as in other teams. */
@RefClass
export class BattleFormationMagicalSelectView extends bind(MagicalSelectPanel, { btn_own: CommonButtonComponent }) {
  static override readonly demo = () => ({ teamId: 1, heroUuid: Object.keys(BattleFormationModule.Ins.getUuid2BattlePosMap(1))[0] });

  override skinName = "magical/prefabs/battleFormationMagicalSelectView";
  private hero!: TeamHero;

  override addEvents(): void {
    super.addEvents();
    this.onPress(this.ui.btn_own, () => this.choose([]));
    this.listen(BattleFormationModule.Ins, Event.BattleFormationInfoUpdate, () => isOnTeam(this.hero) || this.close());
  }

  override updateView(hero: TeamHero): void {
    this.hero = hero;
    if (!isOnTeam(hero)) return this.close(true);
    super.updateView(hero);
  }

  protected override wearerOf({ uuid }: Magical): string | undefined {
    return wearersOf(this.hero.teamId, uuid)[0];
  }

  protected override wear({ uuid = "" }: Magical): void {
    this.choose([uuid]);
  }

  private choose(magicalUuids: string[]): void {
    changeTeamHero(this.hero, { magicalUuids });
    this.close();
  }
}
