import { ServerBossModule } from "@/module/server_boss/ServerBossModule";
import * as ServerBossProto from "../proto/ServerBossProto";
import { proxy } from "../proxy";

export class ServerBossProxy extends proxy("ServerBoss", ServerBossProto, {
  GetServerBossInfoRResponse({ player, guild, boss }) {
    Object.assign(ServerBossModule.Ins, { bossInfo: boss, guildInfo: guild });
    ServerBossModule.Ins.updateInfo(player);
  },

  ChallengeRResponse({ player, guild }) {
    if (guild) ServerBossModule.Ins.guildInfo = guild;
    ServerBossModule.Ins.onChallenged(player);
  },

  GetHurtRewardsRResponse: ({ player }) => ServerBossModule.Ins.updateByReply(player),
}) {}
