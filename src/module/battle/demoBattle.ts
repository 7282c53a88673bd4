import { BufferUtils, classInfo } from "@/extension/socket/BufferUtils";
import type { Fill } from "@/extension/socket/fields";
import {
  EBattleSide_Battle_Enum as Side, EBattleType_Battle_Enum as BattleType, SBattleInfoP_Battle_S2C,
} from "@/proxy/proto/BattleProto";
import type { Hero_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import { type Enemy, enemyEntity, fighterInfo, heroEntity } from "@/rules/battle/entities";
import { resolveBattle } from "@/rules/battle/rounds";
import { seedOf } from "@/rules/random";
import { ownRows } from "@/rules/rows";
import { strength } from "@/rules/strength";
import { PlayerModule } from "../player/PlayerModule";
import { BattleModule } from "./BattleModule";
import { BattleModuleConfig } from "./vos/BattleModuleConfig";

const MAX_ROUND = 15;

/** Resolves a battle of heroes against creeps as the server would, and stores it in BattleModule. Returns its uuid. */
export function simulateBattle(
  uuid: string, heroes: Fill<Hero_GameDef_S2C>[], enemies: Enemy[], battleType = BattleType.EBattleTypeTest,
): string {
  const attackers = heroes.map((hero, i) => {
    const { attr, skillList } = strength(hero, {}, ownRows);
    return heroEntity({ ...hero, pos: i + 1, attr, skillList }, Side.EBattleSideAttack, ownRows);
  });
  const defenders = enemies.map((enemy, i) => enemyEntity(enemy, Side.EBattleSideDefence, i + 1, ownRows));
  const { result, rounds, entityResults } = resolveBattle(
    { rows: ownRows, seed: seedOf(uuid), maxRound: MAX_ROUND },
    [...attackers, ...defenders].map(fighterInfo),
  );
  if (!BattleModule.Ins.getConfig(battleType)) BattleModule.Ins.setConfig(battleType, new BattleModuleConfig());
  const battle: Fill<SBattleInfoP_Battle_S2C> = {
    battleType, result, entityResults,
    maxRound: MAX_ROUND,
    isValid: true,
    info: { uuid, rounds },
    teams: [
      { camp: Side.EBattleSideAttack, entities: attackers, baseInfo: PlayerModule.Ins.playerInfo },
      { camp: Side.EBattleSideDefence, entities: defenders },
    ],
    // Example reward, only for test battles.
    clientReward:
      battleType === BattleType.EBattleTypeTest ? { money: [{ type: 1, code: 2, num: 1200 }, { type: 1, code: 1, num: 50 }] } : undefined,
  };
  const info = classInfo(SBattleInfoP_Battle_S2C);
  BattleModule.Ins.receiveBattle(BufferUtils.decode(info, BufferUtils.encode(info, battle)));
  return uuid;
}

/** A sample battle to preview the battle screens. */
export const makeDemoBattle = (battleType?: BattleType): string =>
  simulateBattle(
    "showcase",
    [41000001, 41000101, 41000201, 41000301, 41000401].map((code) => ({ code, level: 20 })),
    [9002001, 9002002, 9002003, 9002004, 9002101].map((code) => ({ code, level: 20 })),
    battleType,
  );
