import { TrialBossBossLO, TrialBossTargetLO } from "@/config/pve";
import { serverWeekday } from "@/core/manager/serverZone";
import type { Fill } from "@/extension/socket/fields";
import { EBattleSide_Battle_Enum as Side, EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import { MODULE_Common_Enum as Module } from "@/proxy/proto/CommonProto";
import * as TrialBossProto from "@/proxy/proto/TrialBossProto";
import type { TrialBossPlayer_TrialBoss_S2C } from "@/proxy/proto/TrialBossProto";
import { creepsOf } from "@/rules/battle/creeps";
import { damageTo } from "@/rules/battle/damage";
import { ErrorCode, refuse } from "../errors";
import { family } from "../Family";
import { fight } from "../fight";
import { ofDay, type Player, records } from "../Player";
import { settle } from "../settle";
import { row, rows } from "../tables";
import type { World } from "../World";

const MAX_ROUND = 15;

const own = records("TrialBoss", () => ({ day: 0, maxHurt: 0, targeted: [] as number[] }));

/** Every day has its own boss, and begins anew. */
const today = (player: Player, { now }: World): ReturnType<typeof own> => ofDay(own(player), now, { maxHurt: 0, targeted: [] });

const infoOf = ({ maxHurt, targeted }: ReturnType<typeof own>): { player: Fill<TrialBossPlayer_TrialBoss_S2C> } => ({
  player: { maxHurt, targeted },
});

export default family("TrialBoss", TrialBossProto, {
  GetTrialBossInfo: (_message, { player, world }) => infoOf(today(player, world)),

  Challenge({ code }, session) {
    const { player, world } = session;
    const boss = row(TrialBossBossLO, code);
    if (boss.code !== serverWeekday(world.now)) refuse(ErrorCode.NotOpen);
    const terms = { feature: Module.TrialBoss, maxRound: MAX_ROUND };
    const { entityResults } = fight(session, BattleType.EBattleTypeTrialBoss, creepsOf(boss), terms);
    const state = today(player, world);
    state.maxHurt = Math.max(state.maxHurt, damageTo(Side.EBattleSideDefence, entityResults));
    return infoOf(state);
  },

  /** Pays all targets that are due. */
  ReceiveMaxHurtReward(_message, { player, world }) {
    const state = today(player, world);
    const due = [...rows(TrialBossTargetLO).values()].filter(
      ({ id, bossCode, target }) => bossCode === serverWeekday(world.now) && target <= state.maxHurt && !state.targeted.includes(id),
    );
    if (!due.length) refuse(ErrorCode.NotReached);
    const { clientReward } = settle(player, [], due.flatMap(({ rewards }) => rewards.triples));
    state.targeted.push(...due.map(({ id }) => id));
    return { clientReward, ...infoOf(state) };
  },
});
