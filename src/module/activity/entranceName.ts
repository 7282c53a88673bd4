import { ACTIVITY_ENTRANCE as Entrance } from "@/core/constant/ClientEnum";
import { i18n } from "@/extension/language/i18n";
import { entranceSettings } from "../hangup/buttonGroups";
import { BTN_ID } from "../main/MainBtnConfig";
import { ActivityModule } from "./ActivityModule";

const NAMES: Partial<Record<Entrance, string>> = {
  [Entrance.FIX]: "精彩福利",
  [Entrance.CYCLE]: "限时活动",
  [Entrance.RECHARGE]: "连续充值",
  [Entrance.QIANCHOU]: "千抽狂欢",
  [Entrance.REFLUXACT]: "回流",
};

/** What an entrance is called, on its button and in its window. */
export function entranceName(entrance: Entrance): string {
  const [, label] = entranceSettings(BTN_ID.DynamicActivity + entrance);
  return label ? ActivityModule.Ins.getLang(label) : i18n(NAMES[entrance] ?? "节日庆典");
}
