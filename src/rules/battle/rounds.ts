import type { Fill } from "@/extension/socket/fields";
import type { SBattleRound_BattleDef_S2C, SEntityResult_BattleDef_S2C } from "@/proxy/proto/BattleDefProto";
import { EBattleResult_Battle_Enum as Result } from "@/proxy/proto/BattleProto";
import { Battle, type BattleOptions } from "./Battle";
import type { FighterInfo } from "./Fighter";
import type { BattleRes } from "./IBattleAgency";

export interface ResolvedBattle {
  /** Result for the attacking side. */
  result: Result;
  rounds: Fill<SBattleRound_BattleDef_S2C>[];
  entityResults: Fill<SEntityResult_BattleDef_S2C>[];
}

/** Simulates a whole battle at once. */
export function resolveBattle(options: Omit<BattleOptions, "agency" | "mode">, fighters: Iterable<FighterInfo>): ResolvedBattle {
  const rounds: { round: number; results: BattleRes[] }[] = [];
  const record = (results: readonly BattleRes[]): void => {
    rounds.at(-1)!.results.push(...results);
  };
  let result = Result.EBattleResultDraw;
  const battle: Battle = new Battle({
    ...options,
    agency: {
      startOneRound: (round) => rounds.push({ round, results: [] }),
      pushBattleRes(results) {
        record(results);
        const [{ sourceId = 0, skillId = 0 } = {}] = results;
        battle.onSkillDone(sourceId, skillId);
      },
      pushSyncBattleRes: record,
      pushBattleCmdRes() {},
      endEndRound() {},
      battleEnd(outcome) {
        result = outcome;
      },
    },
  });
  for (const fighter of fighters) battle.addEntity(fighter);
  while (!battle.isEnd) battle.procress(0);
  const entityResults = [...battle.entites.values()].map(({ id, life, totalHurt, totalCure, totalInjury }) => ({
    entityId: id, life, totalHurt, totalCure, totalInjury,
  }));
  return { result, rounds, entityResults };
}

/** Groups a round's results by action. Each begins with the caster's own result, which has no effect id. Buffs have groups of their own. */
export function actionsOf(results: Iterable<BattleRes>): BattleRes[][] {
  const actions: BattleRes[][] = [];
  for (const res of results) {
    const action = actions.at(-1);
    const [first] = action ?? [];
    const isSameSkill = first?.sourceId === res.sourceId && first?.skillId === res.skillId;
    const isCastersOwn = !!res.skillId && !res.effectId;
    if (action && isSameSkill && !isCastersOwn) action.push(res);
    else actions.push([res]);
  }
  return actions;
}
