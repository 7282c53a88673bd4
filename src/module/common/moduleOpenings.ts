import { ModuleOpenLO, UnlockLO } from "@/config/system";
import { UIMgr } from "@/core/manager/UIMgr";
import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { MODULE_Common_Enum as Feature, UnlockType_Common_Enum as UnlockType } from "@/proxy/proto/CommonProto";
import { PopUp, whenHome } from "./homecoming";
import { openScreen } from "./openScreen";
import { menuStates } from "./states/menuStates";

/** Screens that show what is new before it can be announced: that waits for boss fights, and for the player's return. */
const SCREENS: Readonly<Record<string, readonly Feature[]>> = {
  HeroMainView: [Feature.Hero, Feature.Summoner],
  HangupOfflineRewardView: [Feature.HangUpSystemEarn],
  TaskView: [Feature.Task],
  GashaponMainView: [Feature.HeroGaCha],
  SummonerMainPanel: [Feature.Summoner],
  HeroEquipMainView: [Feature.Equip],
  CommonEntranceView: [Feature.PVEPlay],
  TouchGoldView: [Feature.TouchGoldHand],
};

const openFeatures = (): ModuleOpenLO[] =>
  ModuleOpenLO.rows.filter((row) => row.isOpen && UnlockMgr.Ins.checkPass(row.moduleId).allow);

/** Announces features as they open for the player. */
export class ModuleOpenings {
  /** Features that need no announcement; undefined before the game has begun. */
  private knownIds: Set<number> | undefined;
  /** The screen that announces them. */
  private viewName = "";
  private readonly openView = (): void => {
    if (this.waitingFor(this.viewName).length) openScreen("ModuleOpenView", { viewName: this.viewName });
  };

  /** Features that are open at the start need no announcement. */
  begin(): void {
    this.knownIds ??= new Set(openFeatures().map(({ id }) => id));
  }

  /** The same for features with these types of unlock, whose part of the login data has arrived later. */
  skipOpen(unlockTypes: readonly UnlockType[]): void {
    const lockTypeOf = ({ moduleId }: ModuleOpenLO): UnlockType => UnlockLO.get(moduleId)?.lockType ?? UnlockType.None;
    for (const row of openFeatures()) if (unlockTypes.includes(lockTypeOf(row))) this.knownIds?.add(row.id);
  }

  /** Called when features may have opened, or when the player has come to another screen. */
  check(state: number): void {
    const viewName = menuStates[state]?.viewName ?? "";
    // New ones wait until the current announcement has closed.
    if (UIMgr.Ins.isOpen("ModuleOpenView") || !this.waitingFor(viewName).length) return;
    this.viewName = viewName;
    whenHome("ModuleOpenView", this.openView, PopUp.Deed);
  }

  waitingFor(viewName: string): ModuleOpenLO[] {
    const { knownIds } = this;
    return knownIds ? openFeatures().filter((row) => row.flyView === viewName && !knownIds.has(row.id)) : [];
  }

  /** Called when the player has left a screen. */
  onVisited(screen: string): void {
    const features = SCREENS[screen];
    if (!features) return;
    for (const row of openFeatures()) if (features.includes(row.moduleId)) this.addShown(row.id);
  }

  addShown(id: number): void {
    this.knownIds?.add(id);
  }
}
