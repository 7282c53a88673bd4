import { ModuleOpenLO } from "@/config/system";
import { UIMgr } from "@/core/manager/UIMgr";
import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { Comes, whenHome } from "./homecoming";
import { openScreen } from "./openScreen";
import { menuStates } from "./states/menuStates";

const openNow = (): ModuleOpenLO[] =>
  ModuleOpenLO.rows.filter((row) => row.isOpen && UnlockMgr.Ins.checkPass(row.moduleId).allow);

/** Announces features as they open for the player. */
export class ModuleOpenings {
  /** Features that are no news any more; none before the game has begun. */
  private known: Set<number> | undefined;
  /** The screen that announces them. */
  private viewName = "";
  private readonly tell = (): void => openScreen("ModuleOpenView", { viewName: this.viewName });

  /** What is open as the game begins isn't news. */
  begin(): void {
    this.known ??= new Set(openNow().map(({ id }) => id));
  }

  /** Features may have opened, or the player has come to the screen that announces them. */
  check(state: number): void {
    const viewName = menuStates[state]?.viewName ?? "";
    // Those that stand there already stay as they are: the next ones come after them.
    if (UIMgr.Ins.isOpen("ModuleOpenView") || !this.waitingFor(viewName).length) return;
    this.viewName = viewName;
    whenHome("ModuleOpenView", this.tell, Comes.Deed);
  }

  waitingFor(viewName: string): ModuleOpenLO[] {
    const { known } = this;
    return known ? openNow().filter((row) => row.flyView === viewName && !known.has(row.id)) : [];
  }

  addShown(id: number): void {
    this.known?.add(id);
  }
}
