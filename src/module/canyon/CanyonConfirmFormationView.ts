import { UserCacheMgr } from "@/core/userCache/UserCacheMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import type { Dictionary } from "@/extension/basecore/Dictionary";
import { CanyonProxy } from "@/proxy/proxy/CanyonProxy";
import { CommonSimpleFormationView } from "../common/CommonSimpleFormationView";
import { openScreen, stillHere } from "../common/openScreen";
import type { PosMap } from "../hero/formationSelecter/IFormationSelecter";
import { HeroModule } from "../hero/HeroModule";
import { CanyonBattleView } from "./CanyonBattleView";
import { CanyonModule } from "./CanyonModule";

/** Returns the last run's line-up, without heroes that the player no longer has, or else the main team. */
function lastLineUp(): PosMap {
  const savedLineUp = UserCacheMgr.Ins.getData<PosMap>(CanyonModule.EnterIntoCanyon) ?? {};
  const existingHeroes = Object.entries(savedLineUp).filter(([uuid]) => HeroModule.Ins.getHero(uuid));
  return existingHeroes.length ? Object.fromEntries(existingHeroes) : HeroModule.Ins.getUuid2BattlePosMap();
}

/** Chooses the heroes who start the run. The others are reserves. */
@RefClass
export class CanyonConfirmFormationView extends CommonSimpleFormationView {
  static override readonly demo = (): object => ({});
  override skinName = "canyon/prefabs/view/canyon_confirm_formation_view";

  override updateView(): void {
    super.updateView({
      heroList: HeroModule.Ins.heroList,
      sortHeroList: true,
      getUuid2PosMap: lastLineUp,
      formationTipsTxt: "请选择首发狗将，其余狗将作为替补",
      confirmCb: (formation) => this.enter(formation),
    });
  }

  private enter(formation: Dictionary<number, string>): void {
    const lineUp = Object.fromEntries(Array.from(formation, ([pos, uuid]) => [uuid, pos]));
    const isHere = stillHere();
    this.whenDone(CanyonProxy.Ins.EnterIntoRequest({ formation }), () => CanyonModule.Ins.isRunning, () => {
      UserCacheMgr.Ins.saveData(CanyonModule.EnterIntoCanyon, lineUp);
      if (isHere()) openScreen(CanyonBattleView);
      this.close();
    });
  }
}
