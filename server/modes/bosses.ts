import type { ServerBossTargetLO, TrialBossTargetLO } from "@/config/pve";
import type { Fill } from "@/extension/socket/fields";
import { EBattleSide_Battle_Enum as Side, type EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import type { SClientReward_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import { creepsOf } from "@/rules/battle/creeps";
import { damageTo } from "@/rules/battle/damage";
import { mergeAmounts } from "@/rules/costs";
import { ErrorCode, refuse } from "../errors";
import type { Player } from "../Player";
import type { Session } from "../Session";
import { settle } from "../settle";
import { fight } from "./fight";

const MAX_ROUND = 15;

interface BossRecord {
  /** Most damage that the player has done in one attack. */
  maxHurt: number;
  /** Targets whose reward has been claimed. */
  targeted: number[];
}

/** Damage of residents at a stage. */
export const damageOfStage = (stage: number): number => 80 * stage ** 2;

/** Attacks a boss, and keeps the best damage. The same team fights both kinds of bosses. */
export function attackBoss(session: Session, battleType: BattleType, boss: Parameters<typeof creepsOf>[0], state: BossRecord): void {
  const { entityResults } = fight(session, battleType, creepsOf(boss), { feature: Feature.TrialBoss, maxRound: MAX_ROUND });
  state.maxHurt = Math.max(state.maxHurt, damageTo(Side.EBattleSideDefence, entityResults));
}

/** Gives the player the rewards of all the boss's targets that are reached and not claimed. Refuses if there are none. */
export function payTargets(
  player: Player, state: BossRecord, boss: number, targets: Iterable<TrialBossTargetLO | ServerBossTargetLO>,
): Fill<SClientReward_GameDef_S2C> {
  const claimable = [...targets].filter(
    ({ id, bossCode, target }) => bossCode === boss && target <= state.maxHurt && !state.targeted.includes(id),
  );
  if (!claimable.length) refuse(ErrorCode.NotReached);
  const { clientReward } = settle(player, [], mergeAmounts(claimable.flatMap(({ rewards }) => rewards.triples)));
  state.targeted.push(...claimable.map(({ id }) => id));
  return clientReward;
}
