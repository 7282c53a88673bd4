import { EMailType_Mail_Enum as Kind } from "@/proxy/proto/MailProto";
import { dailyRecharge } from "@/rules/activity/dailyRecharge";
import { daySpecial, isMadeFree } from "@/rules/activity/daySpecial";
import { pass } from "@/rules/activity/pass";
import { rechargeDays } from "@/rules/activity/rechargeDays";
import { taskPass } from "@/rules/activity/taskPass";
import { weekCard } from "@/rules/activity/weekCard";
import { mergeAmounts } from "@/rules/costs";
import { startOfServerDay } from "@/rules/serverZone";
import type { Run } from "../../data/activity/running";
import { runs } from "../../data/activity/runs";
import { whenOver } from "../calendar";
import { sendMail } from "../mails";
import { activityDataAt, takeUnclaimed } from "./activities";

const { code, config } = runs.find(({ rule }) => rule === daySpecial) as Run<typeof daySpecial>;
const passes = runs.filter(({ rule }) => rule === pass || rule === taskPass);
/** All that these give has been paid for. */
const bonuses = runs.filter(({ rule }) => rule === weekCard || rule === dailyRecharge || rule === rechargeDays);

// Mails yesterday's unclaimed deals that came with another purchase.
whenOver("DaySpecial", startOfServerDay, (world, last) => {
  for (const player of world.realPlayers) {
    world.run(() => {
      const data = activityDataAt(daySpecial, code, player, last);
      if (!data) return;
      const unclaimed = config.t_gifts.filter(({ g_id }) => isMadeFree(config, data, g_id) && !data.giftMap.includes(g_id));
      if (!unclaimed.length) return;
      const attachs = unclaimed.flatMap(({ rewards }) => rewards);
      sendMail(world, player, { key: Kind.EMailTypeSystem, theme: "每日特惠", text: "昨天的特惠礼包还没有领取，都在附件里。", attachs });
    });
  }
});

// Mails unclaimed rewards of ended passes and bonuses. What was paid for waits for as long as the player is away.
whenOver("Passes", startOfServerDay, (world, last) => {
  for (const player of world.realPlayers) {
    for (const run of [...passes, ...bonuses]) {
      world.run(() => {
        const unclaimed = takeUnclaimed(run, player, world, last).filter(({ kind }) => kind !== "task");
        const attachs = mergeAmounts(unclaimed.flatMap(({ rewards = [] }) => rewards));
        if (!attachs.length) return;
        const text = bonuses.includes(run) ? "活动已经结束，没有领取的奖励都在附件里。" : "战令已经结束，没有领取的奖励都在附件里。";
        const isPaid = unclaimed.some(({ kind }) => kind !== "free");
        sendMail(world, player, { key: Kind.EMailTypeSystem, theme: run.title, text, attachs, days: isPaid ? 0 : 30 });
      });
    }
  }
});
