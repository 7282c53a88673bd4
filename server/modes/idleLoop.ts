import type { Attribute, Triple } from "@/config/table";
import type { Fill } from "@/extension/socket/fields";
import {
  EBattleResult_Battle_Enum as Result, type EBattleType_Battle_Enum as Type, SBattleInfoP_Battle_S2C,
} from "@/proxy/proto/BattleProto";
import type { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { resolveBattle } from "@/rules/battle/rounds";
import { mergeAmounts } from "@/rules/costs";
import { shareOfRound } from "@/rules/idleGold";
import { idleTables } from "@/rules/idleTables";
import { ErrorCode, refuse } from "../errors";
import type { Player } from "../Player";
import { randomInt, randomUUID } from "../random";
import type { Session } from "../Session";
import { settle, type Settled } from "../settle";
import { row, rows } from "../tables";
import type { World } from "../World";
import { enemies, fightersOf, teamOf } from "./fight";
import { type Progress, resumeTurret } from "./hangUp";

interface LoopOptions {
  progressOf: (player: Player) => Progress;
  /** The feature whose team fights; by default the main team. */
  feature?: Feature;
  /** Bonuses besides the food's. */
  buffsOf?: (player: Player, world: World) => readonly Attribute[];
  /** Factor for rewards of sections. */
  income?: (player: Player, world: World) => number;
  /** Reward for winning the last section again. */
  repeatReward?: (player: Player) => readonly Triple[];
}

const MIN_ROUND_SECONDS = 2;
/** Time for a section without the player. */
const SECTION_SECONDS = 300;

const multiplied = (rewards: readonly Triple[], factor: number): Triple[] =>
  rewards.map(([type, code, num]): Triple => [type, code, Math.floor(num * factor)]);

/** Idle battles of a type. The client fights; a win counts once, for the current battle. */
export function idleLoop(
  battleType: Type, { progressOf, feature, buffsOf = () => [], income = () => 1, repeatReward = () => [] }: LoopOptions,
) {
  const { Section, Creeps, Turret, paysFrom } = idleTables(battleType);

  /** The enemies of a round. The first one is their leader. */
  function enemiesOf(section: number, round: number): ReturnType<typeof enemies> {
    const rounds = row(Section, section).round!;
    const { creeps, level, life, atk } = row(Creeps, rounds.get(round - 1)!);
    const leader = { life: life / 100, atk: atk / 100, isBoss: rounds.length === 1 };
    return enemies(Array.from(creeps!, (code, index) => ({ code, level, ...(index === 0 && leader) })));
  }

  /** The torch's food strengthens the team, too. */
  function playersTeam(player: Player, world: World): ReturnType<typeof teamOf> {
    const { code = 0, endDt = 0 } = progressOf(player).turret ?? {};
    return teamOf({ player, feature, buffs: [...(endDt > world.now ? row(Turret, code).buff : []), ...buffsOf(player, world)] });
  }

  /** The next round, with the team at full life. */
  function battleOf(player: Player, world: World): Fill<SBattleInfoP_Battle_S2C> {
    const { sectionId, round } = progressOf(player);
    const uuid = randomUUID();
    const { battleRound: maxRound } = row(Creeps, row(Section, sectionId).round!.get(round - 1)!);
    const teams = [playersTeam(player, world), enemiesOf(sectionId, round)];
    return { info: { uuid }, battleType, groupId: uuid, isValid: true, maxRound, teams };
  }

  function startBattle(session: Session): void {
    const { player, world } = session;
    const battle = battleOf(player, world);
    progressOf(player).fight = { uuid: battle.info!.uuid!, at: world.now };
    session.push(SBattleInfoP_Battle_S2C, battle);
  }

  /** What is left of a section's reward. */
  function unpaidReward(section: number, paid: number): Triple[] {
    const [[type, code, num], ...others] = row(Section, section).passRewards.triples as [Triple, ...Triple[]];
    return [[type, code, num - paid], ...others];
  }

  /** Counts a won round and pays its share. The last round passes the section; the last section repeats. */
  function win(player: Player, world: World): Settled {
    const progress = progressOf(player);
    const { sectionId, round, record, paid } = progress;
    const { round: creepIds, passRewards } = row(Section, sectionId);
    const rounds = creepIds?.length ?? 1;
    const isFirst = record < sectionId;
    const pay = (rewards: readonly Triple[]): Settled => settle(player, [], multiplied(rewards, income(player, world)));
    if (round < rounds) {
      const [type, code, num] = passRewards.triples[0]!;
      const share = isFirst ? shareOfRound(num, round, rounds, paysFrom) : 0;
      Object.assign(progress, { round: round + 1, paid: paid + share });
      return pay(share ? [[type, code, share]] : []);
    }
    Object.assign(progress, { round: 1, paid: 0, record: Math.max(record, sectionId) });
    if (rows(Section).has(sectionId + 1)) progress.sectionId++;
    return pay(isFirst ? unpaidReward(sectionId, paid) : repeatReward(player));
  }

  /** Whether the team passes without the trainer's help: it beats all leaders and bosses. */
  function passes(player: Player, world: World, section: number): boolean {
    const team = playersTeam(player, world);
    if (!team.entities.length) return false;
    const creepIds = [...row(Section, section).round!];
    return creepIds.every((id, index) => {
      const { battleRound: maxRound, atk } = row(Creeps, id);
      // Ordinary rounds count as won, except in short sections, which have no others.
      if (atk === 100 && creepIds.length > 2) return true;
      const fighters = fightersOf([team, enemiesOf(section, index + 1)]);
      return resolveBattle({ rows, seed: randomInt(2 ** 31), maxRound }, fighters).result === Result.EBattleResultWin;
    });
  }

  return {
    progressOf,
    startBattle,
    battleOf,
    /** The current battle no longer counts. */
    dropBattle(player: Player): void {
      progressOf(player).fight = undefined;
    },

    /** Returns a win's reward and the battle's seconds. A loss names no battle. */
    report(player: Player, world: World, { result, battleUuid }: { result?: Result; battleUuid?: string }) {
      const progress = progressOf(player);
      const { fight } = progress;
      const isWon = result === Result.EBattleResultWin;
      if (!fight || (isWon && battleUuid !== fight.uuid)) return refuse(ErrorCode.Outdated);
      const seconds = world.now - fight.at;
      if (isWon && seconds < MIN_ROUND_SECONDS) refuse(ErrorCode.Outdated);
      progress.fight = undefined;
      return { isWon, seconds, clientReward: isWon ? win(player, world).clientReward : undefined };
    },

    /** Lets the team go on alone while it wins. */
    playOffline(player: Player, world: World, seconds: number): { passed: number; rewards: Triple[] } {
      const progress = progressOf(player);
      const firstSection = progress.sectionId;
      const lastSection = firstSection + Math.floor(seconds / SECTION_SECONDS);
      const rewards: Triple[] = [];
      while (progress.sectionId < lastSection) {
        const { sectionId, paid } = progress;
        if (!rows(Section).has(sectionId + 1) || !passes(player, world, sectionId)) break;
        rewards.push(...multiplied(unpaidReward(sectionId, paid), income(player, world)));
        Object.assign(progress, { sectionId: sectionId + 1, round: 1, paid: 0, record: sectionId, fight: undefined });
      }
      return { passed: progress.sectionId - firstSection, rewards: mergeAmounts(rewards) };
    },

    /** Handlers shared by all idle battles. */
    handlers: {
      UseTurret({ code = 0 }: { code?: number }, { player, world }: Session) {
        const progress = progressOf(player);
        const { cost, duration } = row(Turret, code);
        const { clientCost } = settle(player, cost.triples);
        resumeTurret(progress, player, world);
        // More of the same food burns longer.
        const startDt = progress.turret?.code === code ? Math.max(progress.turret.endDt, world.now) : world.now;
        progress.turret = { code, endDt: startDt + duration, awayDt: world.now };
        return { turret: progress.turret, clientCost };
      },

      RequestStopTurret(_message: object, { player, world }: Session): void {
        const { turret } = progressOf(player);
        if (turret && turret.endDt > world.now) turret.left = turret.endDt - world.now;
      },

      RequestStartTurret(_message: object, { player, world }: Session) {
        resumeTurret(progressOf(player), player, world);
        const { code, endDt } = progressOf(player).turret ?? {};
        return { code, endDt };
      },
    },
  };
}
