import { GuildWarModule } from "@/module/guild_war/GuildWarModule";
import { GuildWarEventType as Event } from "@/module/guild_war/types/GuildWarEventType";
import type { GuildWarInfoP_GuildWar_S2C } from "../proto/GuildWarProto";
import * as GuildWarProto from "../proto/GuildWarProto";
import { proxy } from "../proxy";

const changed = (reply: Partial<GuildWarInfoP_GuildWar_S2C>): void => GuildWarModule.Ins.setWar(reply);

export class GuildWarProxy extends proxy("GuildWar", GuildWarProto, {
  GetGuildWarInfoRResponse(reply) {
    changed(reply);
    GuildWarModule.Ins.dispatchEvent(Event.GetGuildWarInfoRResponse);
  },
  EnrollRResponse: changed,
  ChangeRouteRResponse: changed,
  ChangePositionRResponse: changed,
  GuildWarInfoPPush: changed,
  GetBattleRecordRResponse: (reply) => GuildWarModule.Ins.setBattle(reply),
  BattleRecordPPush: (push) => GuildWarModule.Ins.setBattle(push),
  GetAllRoundStatusDtRResponse: ({ rounds }) => GuildWarModule.Ins.setRounds(rounds ?? []),
  GetBattleListRResponse: ({ guilds }) => GuildWarModule.Ins.meet([], guilds),
  GetBattleDetailRResponse: ({ players }) => GuildWarModule.Ins.meet(players ?? []),
  GetMvpInfoRResponse: (reply) => GuildWarModule.Ins.setMvps(reply),
  GuildZhaoMingInfoPPush: ({ zhaoMing }) => GuildWarModule.Ins.setLight(zhaoMing),
}) {}
