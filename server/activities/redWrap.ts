import { redWrap } from "@/rules/activity/redWrap";
import { operations } from "../activity/operations";
import { randomOf } from "../chance";
import { guildOf, membersOf } from "../guild/guilds";
import { resetDaily } from "../records";
import { settle } from "../settle";

const PACKETS_PER_DAY = 1;

export default operations(redWrap)({
  refresh({ data, player, world, now }) {
    resetDaily(data, now, { redWrapMax: PACKETS_PER_DAY, redWrapNum: 0 });
    const guild = guildOf(player, world);
    const givers = guild ? membersOf(guild, world).filter((member) => world.isResident(member)) : [];
    data.playerId = givers[data.redWrapNum % givers.length]?.playerId ?? 0;
  },

  operate({ data, config, player, rows: [packet] }) {
    if (packet!.remaining! <= 0 || !data.playerId) return {};
    data.redWrapNum++;
    return { clientReward: settle(player, [], randomOf(config.t_reward_n).rewards).clientReward };
  },
});
