import { type HangUpLO, HangUpCreepLO, HangUpTurretLO } from "@/config/hangup";
import type { Fill } from "@/extension/socket/fields";
import {
  EBattleResult_Battle_Enum as Result,
  EBattleType_Battle_Enum as Type,
  type SBattleInfoP_Battle_S2C,
} from "@/proxy/proto/BattleProto";
import { resolveBattle } from "@/rules/battle/rounds";
import type { Player } from "../Player";
import { randomInt, randomUUID } from "../random";
import { row, rows } from "../tables";
import { enemies, fightersOf, teamOf } from "./fight";
import { hangUp } from "./hangUp";

function enemiesOf({ id, round }: HangUpLO, place: number): ReturnType<typeof enemies> {
  const { creeps, life, atk } = row(HangUpCreepLO, round!.get(place - 1)!);
  const first = { life: life / 100, atk: atk / 100, isBoss: round!.length === 1 };
  return enemies(Array.from(creeps!, (code, i) => ({ code, level: id, ...(!i && first) })));
}

/** A round of a stage, for the client to fight: the team stands with full lives. What feeds the torch does the team good, too. */
export function idleBattle(player: Player, now: number, stage: HangUpLO, round: number): Fill<SBattleInfoP_Battle_S2C> {
  const uuid = randomUUID();
  const { code = 0, endDt = 0 } = hangUp(player).turret ?? {};
  const buffs = endDt > now ? row(HangUpTurretLO, code).buff : [];
  return {
    info: { uuid },
    battleType: Type.EBattleTypeHangUpSystem,
    groupId: uuid,
    isValid: true,
    maxRound: row(HangUpCreepLO, stage.round!.get(round - 1)!).battleRound,
    teams: [teamOf({ player, buffs }), enemiesOf(stage, round)],
  };
}

/** Whether the team passes a stage without a tap of its trainer: it wins against each leader and boss. */
export function winsStage(player: Player, stage: HangUpLO): boolean {
  const own = teamOf({ player });
  if (!own.entities.length) return false;
  return [...stage.round!].every((id, i) => {
    const { battleRound, atk } = row(HangUpCreepLO, id);
    if (atk === 100 && stage.round!.length > 2) return true;
    const fighters = fightersOf([own, enemiesOf(stage, i + 1)]);
    return resolveBattle({ rows, seed: randomInt(2 ** 31), maxRound: battleRound }, fighters).result === Result.EBattleResultWin;
  });
}
