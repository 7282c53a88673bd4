import { GuildFortressGridTypeLO } from "@/config/guild";
import { ConfigParser } from "@/config/parser/ConfigParser";
import { PreloadConfigParser } from "@/config/parser/PreloadConfigParser";
import { TimerManager } from "@/core/manager/TimerManager";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { Phase, Stage } from "@/engine/Stage";
import { List } from "@/extension/basecore/List";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { UpdateMgr } from "@/extension/update/UpdateMgr";
import { loadTables } from "@/module/login/loadTables";
import { GuildFortressBattleMgr } from "@/module/guildFortress/battle/GuildFortressBattleMgr";
import { GuildFortressModule } from "@/module/guildFortress/GuildFortressModule";
import { files } from "@/platform/files";
import { GuildFortressFightType, GuildFortressState } from "@/rules/guildFortress/phases";
import { type MadeUpWar, madeUpWar } from "@/madeUpWar";
import { mapOf } from "../../data/fortress/maps";
import { readAsset, until } from "./client";

/** A war without a server, in which the player is fighter 1 of guild 1. */
export async function startWar(state = GuildFortressState.FightNormal): Promise<MadeUpWar> {
  files.use({ read: readAsset, url: (address) => address });
  Stage.Ins.on(Phase.Update, (dt) => UpdateMgr.Ins.onUpdate(dt));
  Stage.Ins.on(Phase.LateUpdate, (dt) => UpdateMgr.Ins.onLateUpdate(dt));
  void TimeMgr.Ins;
  let parsed = 0;
  for (
    const [path, parser] of [
      ["login/config/trunk/preload_config", new PreloadConfigParser()], [ResPathUtils.getConfigPath("trunk/config"), new ConfigParser()],
    ] as const
  ) {
    void loadTables(path, parser, () => void parsed++);
  }
  await until(() => parsed === 2 && GuildFortressGridTypeLO.get(5));
  const module = GuildFortressModule.Ins;
  module.curFightType = GuildFortressFightType.Week;
  module.gameStateInfo = { state, serverStartDt: 0, serverEndDt: 0 };
  const war = madeUpWar(mapOf("map_01"), TimerManager.Ins.getServerTime());
  module.checkInInfoDic.set(module.curFightType, { info: List.of(war.guilds) });
  GuildFortressBattleMgr.Ins.init(1, module.mapPath, war.field, module.curFightType);
  await until(() => GuildFortressBattleMgr.Ins.getCubePos(0)[0] === 0);
  return war;
}
