import { TimerManager } from "@/core/manager/TimerManager";
import { List } from "@/extension/basecore/List";
import { GuildFortressBattleMgr } from "@/module/guildFortress/battle/GuildFortressBattleMgr";
import { GuildFortressModule } from "@/module/guildFortress/GuildFortressModule";
import { GuildFortressFightType, GuildFortressState } from "@/rules/guildFortress/phases";
import { type MadeUpWar, madeUpWar } from "@/madeUpWar";
import { mapOf } from "../../data/fortress/maps";
import { startTables, until } from "./client";

/** Starts a fortress war without a server. The player is fighter 1 of guild 1. */
export async function startWar(state = GuildFortressState.FightNormal): Promise<MadeUpWar> {
  await startTables();
  const module = GuildFortressModule.Ins;
  module.curFightType = GuildFortressFightType.Week;
  module.gameStateInfo = { state, serverStartDt: 0, serverEndDt: 0 };
  const war = madeUpWar(mapOf("map_01"), TimerManager.Ins.getServerTime());
  module.checkInInfoDic.set(module.curFightType, { info: List.of(war.guilds) });
  GuildFortressBattleMgr.Ins.init(1, module.mapPath, war.field, module.curFightType);
  await until(() => GuildFortressBattleMgr.Ins.getCubePos(0)[0] === 0);
  return war;
}
