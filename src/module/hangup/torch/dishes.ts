import type { HangUpTurretLO } from "@/config/hangup";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { TimerManager } from "@/core/manager/TimerManager";
import { i18n } from "@/extension/language/i18n";
import type { EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import { loopOf } from "../IdleLoop";

type Dish = HangUpTurretLO | null | undefined;

export const dishName = (dish: Dish): string => dish?.cost.entites.get(0)?.name ?? "";

/** Returns the torch's current dish in the idle stages or in the race. The code is 0 once the dish has run out. */
export function activeDish(battleType: BattleType): { code: number; endDt: number } {
  const { code = 0, endDt = 0 } = loopOf(battleType)?.challengeInfo?.turretList ?? {};
  return endDt > TimerManager.Ins.getServerTime() ? { code, endDt } : { code: 0, endDt: 0 };
}

export function dishEffects(dish: Dish): { caption: string; value: string }[] {
  if (!dish) return [];
  const [type, value] = dish.buff[0] ?? [0, 0];
  return [
    { caption: i18n("时间："), value: i18n`+${dish.duration / 60}分钟` },
    { caption: i18n("伤害："), value: i18n`${dish.frequence}次/秒` },
    { caption: i18n("加速："), value: `${dish.speed}%` },
    { caption: i18n("能力："), value: i18n`+${value / 100}%${GeneralConfig.getAttrName(type)}(探险战斗)` },
  ];
}
