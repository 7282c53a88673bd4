import { ACTIVITY_ENTRANCE as Entrance } from "@/core/constant/ClientEnum";
import { i18n } from "@/extension/language/i18n";
import { entranceSettings } from "../hangup/buttonGroups";
import { BTN_ID } from "../main/MainBtnConfig";
import { ActivityModule } from "./ActivityModule";

/** Names of entrances that have a button of their own. */
const NAMES: Partial<Record<Entrance, readonly [button: BTN_ID, name: string]>> = {
  [Entrance.FIX]: [BTN_ID.FIX_ACTIVITY, "精彩福利"],
  [Entrance.CYCLE]: [BTN_ID.CYCLE_ACTIVITY, "限时活动"],
  [Entrance.RECHARGE]: [BTN_ID.Recharge, "连续充值"],
  [Entrance.QIANCHOU]: [BTN_ID.QianChou, "千抽狂欢"],
  [Entrance.REFLUXACT]: [BTN_ID.RefluxAct, "回流"],
};

/** Returns an entrance's name for its button and window, from the tables if they have one. */
export function entranceName(entrance: Entrance): string {
  const [button, name] = NAMES[entrance] ?? [BTN_ID.DynamicActivity + entrance, "节日庆典"];
  const { label } = entranceSettings(button);
  return label ? ActivityModule.Ins.getLang(label) : i18n(name);
}
