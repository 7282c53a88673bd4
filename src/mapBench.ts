// The page map.html: the fortress war's map with a made-up war and constant marches. ?month shows the monthly war's map.
import { startBench } from "./bench";
import { TimerManager } from "./core/manager/TimerManager";
import { Prefab } from "./engine/Prefab";
import { List } from "./extension/basecore/List";
import { ResourceManager } from "./extension/resources/ResourceManager";
import { TimeMgr } from "./extension/time/TimeMgr";
import { type MadeUpWar, madeUpWar } from "./madeUpWar";
import { GuildFortressBattleEvent as Event } from "./module/guildFortress/battle/GuildFortressBattleEnum";
import { GuildFortressBattleMgr } from "./module/guildFortress/battle/GuildFortressBattleMgr";
import { GuildFortressModule } from "./module/guildFortress/GuildFortressModule";
import { GuildFortressWarMap } from "./module/guildFortress/map/GuildFortressWarMap";
import { EPlayerState_GuildFortress_Enum as State } from "./proxy/proto/GuildFortressProto";
import { readMap } from "./rules/guildFortress/mapData";
import { GuildFortressFightType as FightType } from "./rules/guildFortress/phases";

const scene = await startBench();
const war = GuildFortressBattleMgr.Ins;
const module = GuildFortressModule.Ins;
module.curFightType = new URLSearchParams(location.search).has("month") ? FightType.Month : FightType.Week;

const anyOf = <T>(items: readonly T[]): T => items[Math.floor(Math.random() * items.length)]!;

/** Ends the marches that have arrived, and sends a random member to a random building, which changes hands at once. */
function updateMarches({ grids, members }: MadeUpWar): void {
  const now = TimerManager.Ins.getServerTime();
  for (const member of members) {
    const hasArrived = member.state === State.Move && member.stateEndDt! <= now;
    if (hasArrived) war.updatePlayerInfo(Object.assign(member, { state: State.Normal }));
  }
  const member = anyOf(members);
  const target = anyOf(grids);
  const steps = war.findPath(member.gridId!, target.id!, member.guildId).length;
  if (!steps || member.state === State.Move) return;
  const times = { moveGridNum: steps, stateStartDt: now, stateEndDt: now + steps * module.oneGirdMoveCostTime };
  war.updatePlayerInfo(Object.assign(member, { state: State.Move, originalGridId: member.gridId, gridId: target.id }, times));
  war.updateGridInfo(Object.assign(target, { ownerGuildId: member.guildId }));
}

ResourceManager.sInstance.loadBytes(module.mapPath, (_error, bytes) => {
  const testWar = madeUpWar(readMap(bytes!)!, TimerManager.Ins.getServerTime());
  module.checkInInfoDic.set(module.curFightType, { info: List.of(testWar.guilds) });
  war.init(1, module.mapPath, testWar.field, module.curFightType);
  ResourceManager.sInstance.load("guildFortress/prefabs/warMap", Prefab, (_fault, prefab) => {
    const map = prefab!.instantiate();
    scene.addChild(map);
    war.addListener(Event.ClickBuild, (_event, [build]) => map.getComponent(GuildFortressWarMap)!.map.setSelectBuild(build));
    TimeMgr.Ins.callInterval(2, () => updateMarches(testWar));
  });
});
