import { GuildWarModule } from "@/module/guild_war/GuildWarModule";
import { GuildWarEventType as Event } from "@/module/guild_war/types/GuildWarEventType";
import type { GuildWarInfoP_GuildWar_S2C } from "../proto/GuildWarProto";
import * as GuildWarProto from "../proto/GuildWarProto";
import { proxy } from "../proxy";

const update = (reply: Partial<GuildWarInfoP_GuildWar_S2C>): void => GuildWarModule.Ins.setWar(reply);

export class GuildWarProxy extends proxy("GuildWar", GuildWarProto, {
  GetGuildWarInfoRResponse(reply) {
    update(reply);
    GuildWarModule.Ins.dispatchEvent(Event.GetGuildWarInfoRResponse);
  },
  EnrollRResponse: update,
  ChangeRouteRResponse: update,
  ChangePositionRResponse: update,
  GuildWarInfoPPush: update,
  GetBattleRecordRResponse: (reply) => GuildWarModule.Ins.setBattle(reply),
  BattleRecordPPush: (push) => GuildWarModule.Ins.setBattle(push),
  GetAllRoundStatusDtRResponse: ({ rounds }) => GuildWarModule.Ins.setRounds(rounds ?? []),
  GetBattleListRResponse: ({ guilds }) => GuildWarModule.Ins.addPlayers([], guilds),
  GetBattleDetailRResponse: ({ players }) => GuildWarModule.Ins.addPlayers(players ?? []),
  GetMvpInfoRResponse: (reply) => GuildWarModule.Ins.setMvps(reply),
  GuildZhaoMingInfoPPush: ({ zhaoMing }) => GuildWarModule.Ins.setLight(zhaoMing),
}) {}
