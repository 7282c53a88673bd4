import { ConfigMgr } from "@/core/config/ConfigMgr";
import { i18n } from "@/extension/language/i18n";
import { UILayerType } from "@/extension/view/ViewEnums";
import { FriendProxy } from "@/proxy/proxy/FriendProxy";
import { askFirst } from "../common/CommonTipsDialog";
import { FriendPetModule } from "../friendPet/FriendPetModule";
import { PlayerModule } from "../player/PlayerModule";
import { FriendModule } from "./FriendModule";

/** Returns a constant's energy cost in the form that `askFirst` takes. */
export function energy(constant: string): [number, number, number][] {
  const { type, code } = FriendPetModule.Ins.powerItem;
  return [[type, code, ConfigMgr.getConstValue<number>(constant)]];
}

/** Asks before the player cleans a homeland, their own or another's. */
export function askToClean(owner: number, done?: () => void): void {
  const isOwn = owner === PlayerModule.Ins.playerId;
  const own = {
    customTips: i18n("您的家园遭到Ta人的严重破坏，消耗"),
    costTips: i18n("，进行清理修复家园？\n(家园环境度不满100%时，将会影响料理抢夺！)"),
  };
  const question = { ...(isOwn ? own : { costTips: i18n("帮助其进行清理修复家园？") }), cost: energy("FriendClearHomeUsePower") };
  const isDue = (): boolean => {
    const damage = FriendModule.Ins.getDisturbInfoByPlayerId(owner)?.beDisturbFlagDic;
    // Players can't clean their own damage.
    return !damage || damage.getValues().some((by) => by !== PlayerModule.Ins.playerId);
  };
  askFirst({ ...question, isDue }, () => {
    FriendProxy.Ins.ClearHomeRequest({ playerId: owner }, [owner]);
    done?.();
  }, UILayerType.Tooltip);
}
