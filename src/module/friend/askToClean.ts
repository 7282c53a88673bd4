import { ConfigMgr } from "@/core/config/ConfigMgr";
import { i18n } from "@/extension/language/i18n";
import { UILayerType } from "@/extension/view/ViewEnums";
import { FriendProxy } from "@/proxy/proxy/FriendProxy";
import { askFirst } from "../common/CommonTipsDialog";
import { FriendPetModule } from "../friendPet/FriendPetModule";
import { PlayerModule } from "../player/PlayerModule";
import { FriendModule } from "./FriendModule";

/** Returns a constant's energy cost in the form that `askFirst` takes. */
export function energyCost(constant: string): [type: number, code: number, num: number][] {
  const { type, code } = FriendPetModule.Ins.powerItem;
  return [[type, code, ConfigMgr.getConstValue<number>(constant)]];
}

/** Asks before the player cleans a homeland, their own or another's. */
export function askToClean(ownerId: number, done?: () => void): void {
  const myTexts = {
    customTips: i18n("您的家园遭到Ta人的严重破坏，消耗"),
    costTips: i18n("，进行清理修复家园？\n(家园环境度不满100%时，将会影响料理抢夺！)"),
  };
  const texts = ownerId === PlayerModule.Ins.playerId ? myTexts : { costTips: i18n("帮助其进行清理修复家园？") };
  const isDue = (): boolean => {
    const culpritIds = FriendModule.Ins.getDisturbInfoByPlayerId(ownerId)?.beDisturbFlagDic.getValues();
    // Players can't clean their own damage.
    return !culpritIds || culpritIds.some((id) => id !== PlayerModule.Ins.playerId);
  };
  askFirst({ ...texts, cost: energyCost("FriendClearHomeUsePower"), isDue }, () => {
    FriendProxy.Ins.ClearHomeRequest({ playerId: ownerId }, [ownerId]);
    done?.();
  }, UILayerType.Tooltip);
}
