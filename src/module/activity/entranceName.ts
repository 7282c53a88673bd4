import { ACTIVITY_ENTRANCE as Entrance } from "@/core/constant/ClientEnum";
import { i18n } from "@/extension/language/i18n";
import { entranceSettings } from "../hangup/buttonGroups";
import { BTN_ID } from "../main/MainBtnConfig";
import { ActivityModule } from "./ActivityModule";

/** Names of entrances that have a button of their own. */
const NAMES: Partial<Record<Entrance, { button: BTN_ID; name: string }>> = {
  [Entrance.FIX]: { button: BTN_ID.FIX_ACTIVITY, name: "精彩福利" },
  [Entrance.CYCLE]: { button: BTN_ID.CYCLE_ACTIVITY, name: "限时活动" },
  [Entrance.RECHARGE]: { button: BTN_ID.Recharge, name: "连续充值" },
  [Entrance.QIANCHOU]: { button: BTN_ID.QianChou, name: "千抽狂欢" },
  [Entrance.REFLUXACT]: { button: BTN_ID.RefluxAct, name: "回流" },
};

/** Returns an entrance's name for its button and window, from the tables if they have one. */
export function entranceName(entrance: Entrance): string {
  const { button, name } = NAMES[entrance] ?? { button: BTN_ID.DynamicActivity + entrance, name: "节日庆典" };
  const { label } = entranceSettings(button);
  return label ? ActivityModule.Ins.getLang(label) : i18n(name);
}
