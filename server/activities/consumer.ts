import { type ConsumerData, consumer, tasksOf } from "@/rules/activity/consumer";
import { operations } from "../operations";
import { profile } from "../profile";
import type { Player } from "../Player";

/** Who pays with money has further to go, for more. */
const typeOf = (player: Player): number => (profile(player).vipLevel ? 2 : 1);

export default operations(consumer)({
  begin({ config, player }): ConsumerData {
    const type = typeOf(player);
    const tasks = tasksOf(config, type).map(([code]) => ({ code, key: 0, targeted: false }));
    return { consumerRewardType: type, tasks, roundNum: 0, totalGrade: 0 };
  },
  counted({ config, data }, kind, num) {
    const counts = tasksOf(config, data.consumerRewardType).filter(([, , , when]) => when === kind);
    for (const [code] of counts) data.tasks.find((task) => task.code === code)!.key += num;
    if (counts.length) data.totalGrade = (data.totalGrade ?? 0) + num;
  },
  took({ config, data }, { id }) {
    data.tasks.find((task) => task.code === id)!.targeted = true;
    if (data.tasks.some(({ targeted }) => !targeted)) return;
    data.roundNum = (data.roundNum ?? 0) + 1;
    if (data.roundNum >= config[2][0]) return;
    // What was spent beyond a round counts for the next one.
    const most = Math.max(...tasksOf(config, data.consumerRewardType).map(([, [target]]) => target));
    data.tasks = data.tasks.map(({ code, key }) => ({ code, key: Math.max(key - most, 0), targeted: false }));
  },
});
