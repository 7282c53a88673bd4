import { GuildWarModule } from "@/module/guild_war/GuildWarModule";
import { GuildWarEventType as Event } from "@/module/guild_war/types/GuildWarEventType";
import type { GuildWarInfoP_GuildWar_S2C } from "../proto/GuildWarProto";
import * as GuildWarProto from "../proto/GuildWarProto";
import { proxy } from "../proxy";

const update = (push: GuildWarInfoP_GuildWar_S2C): void => GuildWarModule.Ins.setWar(push);
/** Updates the war, or asks for it if the reply lacks it. */
function updateByReply(reply: GuildWarInfoP_GuildWar_S2C): void {
  if (reply.self) update(reply);
  else GuildWarProxy.Ins.GetGuildWarInfoRequest();
}

export class GuildWarProxy extends proxy("GuildWar", GuildWarProto, {
  GetGuildWarInfoRResponse(reply) {
    update(reply);
    GuildWarModule.Ins.dispatchEvent(Event.GetGuildWarInfoRResponse);
  },
  EnrollRResponse: updateByReply,
  ChangeRouteRResponse: updateByReply,
  ChangePositionRResponse: updateByReply,
  GuildWarInfoPPush: update,
  GetBattleRecordRResponse: (reply) => GuildWarModule.Ins.setBattle(reply),
  BattleRecordPPush: (push) => GuildWarModule.Ins.setBattle(push),
  GetAllRoundStatusDtRResponse: ({ rounds }) => GuildWarModule.Ins.setRounds(rounds ?? []),
  GetBattleListRResponse: ({ guilds }) => GuildWarModule.Ins.addPlayers([], guilds),
  GetBattleDetailRResponse: ({ players }) => GuildWarModule.Ins.addPlayers(players ?? []),
  GetMvpInfoRResponse: (reply) => GuildWarModule.Ins.setMvps(reply),
  GuildZhaoMingInfoPPush: ({ zhaoMing }) => GuildWarModule.Ins.setLight(zhaoMing),
}) {}
