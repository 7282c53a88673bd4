import { ItemLO } from "@/config/item";
import type { Triple } from "@/config/table";
import { Json } from "@/extension/basecore/Json";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { EEntityType_Common_Enum as Entity, type UnlockType_Common_Enum as UnlockType } from "@/proxy/proto/CommonProto";
import { EPropType_Prop_Enum as ItemType } from "@/proxy/proto/PropProto";
import { findByCode, type ListRule, type Row, type RuleInput } from "../activity";
import { REWARD_STATUS as Status } from "../rewardStatus";

/** A pack for money, or a free one if `goods` is 0. */
export type SentGift = readonly [
  id: number, goods: number, rewards: readonly Triple[], limit: number, resetsDaily?: number, title?: string,
  needs?: readonly [kind: UnlockType, ...values: number[]] | null,
  /** Defined by the page, except that a leading 1 makes the free pack cost an advertisement. */
  ...look: unknown[],
];

export interface GiftData {
  giftL: { code: number; times: number }[];
  /** Day of the last reset of daily packs. */
  day?: number;
}

export interface GiftRow extends Row {
  look: readonly unknown[];
}

const BY_AD = 1;
/** Lists that only use this many elements of a row. Their packs have no look, no advertisement and, with 6 elements, no lock. */
const USED_ELEMENTS: Readonly<Record<number, number>> = { [Act.LanternTimeLimitGift]: 7, [Act.TimeLimitGift7006]: 6, 26006: 6 };

const readGifts = (sent: readonly SentGift[], code: number) =>
  sent.map((gift) => {
    const [id, goods, rewards, limit, resetsDaily, title, needs, ...look] = gift.slice(0, USED_ELEMENTS[code]) as unknown as SentGift;
    return { id, goods, rewards, limit, resetsDaily, title, needs, look };
  });

const SKINS: readonly number[] = [Entity.EEntityTypeDerma, Entity.EEntityTypeSummonerDerma];

/** Packs, each with a limit. */
export const gifts: ListRule<typeof readGifts, GiftData, GiftRow> = ({ config, data, meets }) =>
  config.map(({ id, goods, rewards, limit, title, needs, look }) => {
    const times = findByCode(data.giftL, id)?.times ?? 0;
    const isHidden = !!needs?.length && !meets(...needs);
    const openStatus = goods ? Status.CANBUY : Status.AVAILABLE;
    const status = times >= limit ? Status.HASBUY : openStatus;
    return {
      id, rewards, isHidden, look, remaining: limit - times, key: times, max: limit, title: title || "配置无标题",
      status: isHidden ? Status.UNAVAILABLE : status,
      ...(goods ? { goods } : { isAd: look[0] === BY_AD }),
    };
  });
gifts.readConfig = readGifts;
gifts.initialData = { giftL: [] };

/** Packs of heroes, skins or their items, which count as bought once the player owns one. */
export const uniques: ListRule<typeof readGifts, GiftData, GiftRow> = (context) =>
  gifts(context).map((row) => (isOwned(context, row.rewards?.[0]) ? { ...row, status: Status.HASBUY } : row));
uniques.readConfig = readGifts;
uniques.initialData = { giftL: [] };

/** Whether the player owns a hero of the kind, a skin, or the item that unlocks it. */
export function isOwned({ held, tables }: Pick<RuleInput<unknown, unknown>, "held" | "tables">, thing?: Triple): boolean {
  if (!thing) return false;
  const [type, code] = thing;
  if (type !== Number(Entity.EEntityTypeItem)) return [Entity.EEntityTypeHero, ...SKINS].includes(type) && held(type, code) > 0;
  const item = tables(ItemLO).get(code);
  // An avatar's effect is its picture, not a skin.
  if (item?.type === Number(ItemType.EPropTypeAvatar)) return false;
  const [kind = 0, skin = 0] = (Json.parse(item?.effect) ?? []) as number[];
  return SKINS.includes(kind) && (held(type, code) > 0 || held(kind, skin) > 0);
}
