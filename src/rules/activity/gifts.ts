import { ItemLO } from "@/config/item";
import type { Triple } from "@/config/table";
import { Json } from "@/extension/basecore/Json";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { EEntityType_Common_Enum as Entity, type UnlockType_Common_Enum as UnlockType } from "@/proxy/proto/CommonProto";
import { EPropType_Prop_Enum as ItemType } from "@/proxy/proto/PropProto";
import { type Given, recordOf, type Row, type Rule } from "../activity";
import { REWARD_STATUS as Status } from "../rewardStatus";

/** A pack for money, or a free one without goods. */
export type Gift<Look extends readonly unknown[] = readonly unknown[]> = readonly [
  id: number, goods: number, rewards: readonly Triple[], limit: number, resetsDaily?: number, title?: string,
  needs?: readonly [kind: UnlockType, ...values: number[]] | null,
  /** The page's matter, but for a first 1: an advertisement pays for the free pack. */
  ...look: Look,
];

export interface GiftData {
  giftL: { code: number; times: number }[];
  /** The day on which those were had that come back each day. */
  day?: number;
}

export interface GiftRow extends Row {
  look: readonly unknown[];
}

const BY_AD = 1;
/** Lists that go by the first places of their rows alone: all their packs look alike, none is for an ad, and the last two have no locks. */
const PLACES: Readonly<Record<number, number>> = { [Act.LanternTimeLimitGift]: 7, [Act.TimeLimitGift7006]: 6, 26006: 6 };
const SKINS: readonly number[] = [Entity.EEntityTypeDerma, Entity.EEntityTypeSummonerDerma];

/** Packs, each to be had so often. */
export const gifts: Rule<readonly Gift[], GiftData, GiftRow> = ({ code, config, data, meets }) =>
  config.map((pack) => {
    const [id, goods, rewards, limit, , title, needs, ...look] = pack.slice(0, PLACES[code]) as unknown as Gift;
    const times = recordOf(data.giftL, id)?.times ?? 0;
    const isHidden = !!needs?.length && !meets(...needs);
    const open = goods ? Status.CANBUY : Status.AVAILABLE;
    return {
      id, rewards, isHidden, look, left: limit - times, key: times, max: limit, title: title || "配置无标题",
      status: isHidden ? Status.UNAVAILABLE : times >= limit ? Status.HASBUY : open,
      ...(goods ? { goods } : { isAd: look[0] === BY_AD }),
    };
  });
gifts.fresh = { giftL: [] };

/** Heroes and skins, or items that stand for them: who has one needs no second. */
export const uniques: Rule<readonly Gift[], GiftData, GiftRow> = (given) =>
  gifts(given).map((row) => (isOwned(given, row.rewards?.[0]) ? { ...row, status: Status.HASBUY } : row));
uniques.fresh = { giftL: [] };

/** Whether the player has a hero of the kind, or a skin or what stands for it. */
export function isOwned({ held, tables }: Pick<Given<unknown, unknown>, "held" | "tables">, thing?: Triple): boolean {
  if (!thing) return false;
  const [type, code] = thing;
  if (type !== Number(Entity.EEntityTypeItem)) return [Entity.EEntityTypeHero, ...SKINS].includes(type) && held(type, code) > 0;
  const item = tables(ItemLO).get(code);
  // Avatars name their picture in place of what they stand for.
  if (item?.type === Number(ItemType.EPropTypeAvatar)) return false;
  const [kind = 0, skin = 0] = (Json.parse(item?.effect) ?? []) as number[];
  return SKINS.includes(kind) && (held(type, code) > 0 || held(kind, skin) > 0);
}
