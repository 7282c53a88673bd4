import { UIMgr } from "@/core/manager/UIMgr";
import { UserCacheMgr } from "@/core/userCache/UserCacheMgr";
import { ins } from "@/extension/basecore/state";
import { ExclusiveGroup, MutuallyExclusiveViewOrder } from "@/extension/view/ViewEnums";
import { whenHome } from "./homecoming";
import { openScreen, type ScreenName } from "./openScreen";

/** Remembers for today whether the player has silenced something. */
export const saveSilenced = (key: string, isChecked: boolean): void => UserCacheMgr.Ins.saveTodayData(key, { isChecked });
export const isSilenced = (key: string): boolean => !!UserCacheMgr.Ins.getTodayData<{ isChecked?: boolean }>(key)?.isChecked;

/** Pop-ups that open on certain dates: competitions to join, and their winners. */
export class Occasions {
  static get Ins(): Occasions {
    return ins(Occasions);
  }

  /** Opens a view once the player is on the main screen, if it's still due. Rewards and banners wait until it's closed. */
  offer(view: ScreenName, isDue: () => boolean): void {
    UIMgr.Ins.addMutuallyExclusive(ExclusiveGroup.Group1, [view], MutuallyExclusiveViewOrder.TournamentPopView);
    whenHome(view, () => isDue() && openScreen(view));
  }
}
