import type { Triple } from "@/config/table";
import { type Rule, valuesOf } from "../activity";
import { REWARD_STATUS as Status } from "../rewardStatus";

export interface DaySpecialConfig {
  /** Taking the gift `specialIdFree` makes those of `specialId` free. */
  t_const: { specialIdFree: number; specialId: readonly number[] };
  /** Without `s_id` it's the free chest. */
  t_gifts: readonly { g_id: number; s_id?: number; name: string; rewards: readonly Triple[] }[];
}

export interface DaySpecialData {
  giftMap: number[];
  /** How often `specialIdFree` has been taken. */
  specialNum: number;
}

/** Whether a gift has become free through another one. */
export const isMadeFree = ({ t_const }: DaySpecialConfig, { specialNum }: DaySpecialData, id: number): boolean =>
  specialNum > 0 && t_const.specialId.includes(id);

/** A free chest, and gifts for money, one of which makes others free. */
export const daySpecial: Rule<DaySpecialConfig, DaySpecialData> = ({ config, data }) =>
  valuesOf(config.t_gifts).map(({ g_id: id, s_id: goods, name, rewards }) => {
    const isClaimed = data.giftMap.includes(id);
    const openStatus = !goods || isMadeFree(config, data, id) ? Status.AVAILABLE : Status.CANBUY;
    return {
      id, rewards, title: name || "未配置", key: isClaimed ? 1 : 0, max: 1, args: { giftId: id }, isHidden: !goods, ...(goods && { goods }),
      status: isClaimed ? Status.RECEIVED : openStatus,
    };
  });
daySpecial.initialData = { giftMap: [], specialNum: 0 };
