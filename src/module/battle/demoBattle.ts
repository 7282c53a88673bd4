import { HeroLO } from "@/config/hero";
import type { Dictionary } from "@/extension/basecore/Dictionary";
import { List } from "@/extension/basecore/List";
import {
  type BattleEntityType_Battle_Enum as Kind, EAttrType_Battle_Enum as Attr, EBattleType_Battle_Enum as BattleType,
} from "@/proxy/proto/BattleProto";
import { BattleEntityType } from "@/rules/battle/BattleClientDef";
import { plainAttr } from "@/rules/battle/Fighter";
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
  const teams = sides.map((members, side) => {
    const entities = members.map(({ code, level = 1, type }, i) => {
      const { attr, skillList } = strength({ code, level }, {}, ownRows);
      const life = Math.round((attr.getValue(Attr.Life) ?? 0) / 100);
      const angerMax = HeroLO.get(code)?.maxEnergy ?? 100;
      const skillIds = new List(...skillList.map((skill) => skill.code));
      return { entityId: (side + 1) * 1000 + 101 + i, code, level, type, life, lifeMax: life, anger: 0, angerMax, attr, skillIds };
    });
    return { camp: side + 1, entities: List.of(entities), baseInfo: side ? undefined : PlayerModule.Ins.playerInfo };
  });
  const plain = (attr: Dictionary<number, number>) => [...attr].map(([type, value]) => [type, plainAttr(type, value)] as const);
  const fighters = teams.flatMap(({ entities }) =>
    [...entities].map((one) => ({ ...one, entityType: BattleEntityType.HERO, attr: plain(one.attr), skills: one.skillIds })),
  );
  const maxRound = 15;
  const { result, rounds, entityResults } = resolveBattle({ rows: ownRows, seed: seedOf(uuid), maxRound }, fighters);
  if (!BattleModule.Ins.getConfig(battleType)) BattleModule.Ins.setConfig(battleType, new BattleModuleConfig());
  BattleModule.Ins.receiveBattle({
    battleType, maxRound, result,
    isValid: true,
    info: { uuid, rounds: List.of(rounds.map(({ round, results }) => ({ round, results: List.of(results as never[]) }))) },
    teams: List.of(teams),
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
