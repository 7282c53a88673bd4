import { List } from "@/extension/basecore/List";
import type { SBattleEntity_BattleDef_S2C } from "@/proxy/proto/BattleDefProto";
import { type BattleEntityType_Battle_Enum as Kind, EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import { fighterInfo, heroEntity } from "@/rules/battle/entities";
import { resolveBattle } from "@/rules/battle/rounds";
import { seedOf } from "@/rules/random";
import { ownRows } from "@/rules/rows";
import { strength } from "@/rules/strength";
import { PlayerModule } from "../player/PlayerModule";
import { BattleModule } from "./BattleModule";
import { BattleModuleConfig } from "./vos/BattleModuleConfig";

interface Member {
  code: number;
  level?: number;
  type?: Kind;
}

/** Resolves a battle between heroes or creeps of the tables, as the server would, and puts it into the store; gives its uuid. */
export function demoBattle(uuid: string, sides: readonly [Member[], Member[]], battleType = BattleType.EBattleTypeTest): string {
  const teams = sides.map((members, side) => ({
    camp: side + 1,
    entities: members.map(({ code, level = 1, type }, i) => {
      const hero = { code, level, pos: i + 1 };
      const entity = heroEntity({ ...hero, ...strength(hero, {}, ownRows) }, side + 1, ownRows);
      return { ...entity, type: type ?? entity.type };
    }),
    baseInfo: side ? undefined : PlayerModule.Ins.playerInfo,
  }));
  const fighters = teams.flatMap(({ entities }) => entities).map(fighterInfo);
  const maxRound = 15;
  const { result, rounds, entityResults } = resolveBattle({ rows: ownRows, seed: seedOf(uuid), maxRound }, fighters);
  if (!BattleModule.Ins.getConfig(battleType)) BattleModule.Ins.setConfig(battleType, new BattleModuleConfig());
  BattleModule.Ins.receiveBattle({
    battleType, maxRound, result,
    isValid: true,
    info: { uuid, rounds: List.of(rounds.map(({ round, results }) => ({ round, results: List.of(results as never[]) }))) },
    teams: List.of(teams.map(({ entities, ...team }) => ({ ...team, entities: List.of(entities as SBattleEntity_BattleDef_S2C[]) }))),
    entityResults: List.of(entityResults),
    clientReward: { money: new List({ type: 1, code: 2, num: 1200 }, { type: 1, code: 1, num: 50 }) },
  });
  return uuid;
}

/** For whoever looks at the battle's screens. */
export const showcase = (): string =>
  demoBattle("showcase", [
    [41000001, 41000101, 41000201, 41000301, 41000401].map((code) => ({ code, level: 10 })),
    [41004001, 41004002, 41004003, 41004004].map((code) => ({ code, level: 10 })),
  ]);
