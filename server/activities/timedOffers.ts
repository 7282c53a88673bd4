import { TriggerGiftsTriggerType_Common_Enum as Trigger } from "@/proxy/proto/CommonProto";
import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import {
  CODES_PER_TYPE, GiftType, newRole, noRecharge, passGift, taskGift, type TaskGiftData, triggeredOf, triggerGift,
} from "@/rules/activity/timedOffers";
import { DAY, HOUR } from "@/rules/serverZone";
import { operations } from "../activity/operations";
import { figureOf } from "../deeds";
import { payments } from "../payment/payments";
import { dayOfLife } from "../Player";

/** What triggers each type of gift: every so many stages of a mode. */
const MODES: readonly { readonly giftType: GiftType; readonly when: When; readonly every: number }[] = [
  { giftType: GiftType.PassGift, when: When.HangUpSystemSection, every: 10 },
  { giftType: GiftType.ValleyGuardBattleGift, when: When.ExpeditionSection, every: 10 },
  { giftType: GiftType.AbyssLabyrinthGift, when: When.RiskLayerMaxClear, every: 10 },
];
/** The stage from which non-paying players get an offer. */
const NO_RECHARGE_STAGE = 20;

export default [
  operations(passGift)({
    refresh({ data: { timeLimit }, now, player }) {
      for (const { giftType, when, every } of MODES) {
        const stage = Math.floor((figureOf(player, when) ?? 0) / every) * every;
        if (stage) timeLimit[CODES_PER_TYPE * giftType + stage] ??= { giftType, endDt: now + 12 * HOUR };
      }
    },
  }),
  operations(newRole)({
    inMoney: (gifts, { price }) => gifts.map(([id, goods, day, rewards, unused, picture, title, oldPrice = 0]) => [
      id, goods, day, rewards, unused, picture, title, price(oldPrice),
    ]),
    refresh({ config, data: { giftL }, now, player }) {
      const day = dayOfLife(player, now);
      for (const gift of config) {
        if (gift.day === day && !giftL.some(([id]) => id === gift.id)) giftL.push([gift.id, now + DAY]);
      }
    },
  }),
  operations(taskGift)({
    firstData: () => ({ done: {} }) as object,
    onDeed({ config: { gifts }, data, now }, kind, num) {
      const { giftL, done } = data as TaskGiftData & { done: Record<number, number> };
      if (!gifts.some(({ when }) => when === kind)) return;
      done[kind] = (done[kind] ?? 0) + num;
      for (const { id: code, when, target } of gifts) {
        const isDue = when === kind && done[kind] >= target && !giftL.some((gift) => gift.code === code);
        if (isDue) giftL.push({ code, times: 0, st: now, dua: 6 * HOUR });
      }
    },
    onClaim({ data: { giftL } }, { id }) {
      const gift = giftL.find(({ code }) => code === id);
      if (gift) gift.times = (gift.times ?? 0) + 1;
    },
  }),
  operations(triggerGift)({
    refresh({ config, data, now, player }) {
      const triggered = triggeredOf(data);
      for (const trigger of new Set(config.map((gift) => gift.trigger))) {
        const level = trigger === (Trigger.TeamLevelUp as number) ? player.holdings.level : (figureOf(player, When.HeroMaxUpGrade) ?? 0);
        const gifts = config.filter((gift) => gift.trigger === trigger);
        // Several levels at once bring only the last gift.
        const reachedGift = gifts.findLast((gift) => gift.level <= level);
        if (!reachedGift) continue;
        const { id } = reachedGift;
        const hasTriggered = triggered.some(({ code }) => code >= id && gifts.some((gift) => gift.id === code));
        if (hasTriggered) continue;
        triggered.push({ uuid: `${player.playerId}-${id}`, code: id, triggerType: trigger, triggerDt: now });
        data.gifts = JSON.stringify(triggered);
      }
    },
    onClaim({ data }, { id }) {
      data.gifts = JSON.stringify(triggeredOf(data).map((gift) => (gift.code === id ? { ...gift, isBought: true } : gift)));
    },
  }),
  operations(noRecharge)({
    inMoney: (gifts, { price }) => gifts.map(([id, goods, rewards, title, oldPrice]) => [id, goods, rewards, title, price(oldPrice)]),
    refresh({ config: [first], data: { giftL }, now, player }) {
      const isDue = !payments(player, now).count && (figureOf(player, When.HangUpSystemSection) ?? 0) >= NO_RECHARGE_STAGE;
      if (first && isDue && !giftL.length) giftL.push({ code: first.id, dt: now + DAY });
    },
    onClaim({ data: { giftL } }, { id }) {
      giftL.find(({ code }) => code === id)!.isBought = true;
    },
  }),
];
