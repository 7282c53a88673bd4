import { UIMgr } from "@/core/manager/UIMgr";
import { UserCacheMgr } from "@/core/userCache/UserCacheMgr";
import { ins } from "@/extension/basecore/state";
import { ExclusiveGroup, MutuallyExclusiveViewOrder } from "@/extension/view/ViewEnums";
import { whenHome } from "./homecoming";
import { openScreen } from "./openScreen";

/** Under `key` the device remembers that the player has seen enough of something today. */
export const silence = (key: string, isChecked: boolean): void => UserCacheMgr.Ins.saveTodayData(key, { isChecked });
export const isSilenced = (key: string): boolean => !!UserCacheMgr.Ins.getTodayData<{ isChecked?: boolean }>(key)?.isChecked;

/** What the calendar opens by itself: competitions that one may join, and their winners. */
export class Occasions {
  static get Ins(): Occasions {
    return ins(Occasions);
  }

  /** Opens it once the player is at home, if it's still due. Rewards and banners wait until it has been seen. */
  offer(view: string, isDue: () => boolean): void {
    UIMgr.Ins.addMutuallyExclusive(ExclusiveGroup.Group1, [view], MutuallyExclusiveViewOrder.TournamentPopView);
    whenHome(view, () => isDue() && openScreen(view));
  }
}
