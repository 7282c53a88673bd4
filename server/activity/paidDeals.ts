import { EMailType_Mail_Enum as Kind } from "@/proxy/proto/MailProto";
import { daySpecial, isMadeFree } from "@/rules/activity/daySpecial";
import { pass } from "@/rules/activity/pass";
import { taskPass } from "@/rules/activity/taskPass";
import { mergeAmounts } from "@/rules/costs";
import { startOfServerDay } from "@/rules/serverZone";
import type { Run } from "../../data/activity/running";
import { runs } from "../../data/activity/runs";
import { whenOver } from "../calendar";
import { sendMail } from "../mails";
import { activityDataAt, takeUnclaimed } from "./activities";

const { code, config } = runs.find(({ rule }) => rule === daySpecial) as Run<typeof daySpecial>;
const passes = runs.filter(({ rule }) => rule === pass || rule === taskPass);

// Mails yesterday's unclaimed deals that came with another purchase.
whenOver("DaySpecial", startOfServerDay, (world, last) => {
  for (const player of world.realPlayers) {
    world.run(() => {
      const data = activityDataAt(daySpecial, code, player, last);
      if (!data) return;
      const unclaimed = config.t_gifts.filter(({ g_id }) => isMadeFree(config, data, g_id) && !data.giftMap.includes(g_id));
      if (!unclaimed.length) return;
      const attachs = unclaimed.flatMap(({ rewards }) => rewards);
      sendMail(world, player, { key: Kind.EMailTypeSystem, theme: "每日特惠", text: "昨天的特惠礼包还没有领取，都在附件里。", attachs, days: 30 });
    });
  }
});

// Mails unclaimed rewards of ended passes.
whenOver("Passes", startOfServerDay, (world, last) => {
  for (const player of world.realPlayers) {
    for (const run of passes) {
      world.run(() => {
        const unclaimed = takeUnclaimed(run, player, world, last).filter(({ kind }) => kind !== "task");
        const attachs = mergeAmounts(unclaimed.flatMap(({ rewards = [] }) => rewards));
        if (!attachs.length) return;
        sendMail(world, player, { key: Kind.EMailTypeSystem, theme: run.title, text: "战令已经结束，没有领取的奖励都在附件里。", attachs, days: 30 });
      });
    }
  }
});
