import { TrialBossBossLO, TrialBossTargetLO } from "@/config/pve";
import { serverWeekday, startOfServerDay } from "@/rules/serverZone";
import type { Fill } from "@/extension/socket/fields";
import { EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import * as TrialBossProto from "@/proxy/proto/TrialBossProto";
import type { TrialBossPlayer_TrialBoss_S2C } from "@/proxy/proto/TrialBossProto";
import { RankingType_Ranking_Enum as RankType } from "@/proxy/proto/RankingProto";
import { board } from "../boards";
import { ErrorCode, refuse } from "../errors";
import { family } from "../Family";
import { attackBoss, damageOfStage, payTargets } from "../modes/bosses";
import type { Player } from "../Player";
import { records, resetDaily } from "../records";
import { row, rows } from "../tables";
import type { World } from "../World";

const recordOf = records("TrialBoss", () => ({ day: 0, maxHurt: 0, targeted: [] as number[] }));

function hurtOn(player: Player, now: number): number {
  const { day, maxHurt } = recordOf(player);
  return day === startOfServerDay(now) ? maxHurt : 0;
}
board(RankType.RankingTypeTrialBossHurt, (player, { now }) => hurtOn(player, now), { ofStage: damageOfStage });

/** Each day has a new boss, and starts at zero. */
const today = (player: Player, { now }: World): ReturnType<typeof recordOf> =>
  resetDaily(recordOf(player), now, { maxHurt: 0, targeted: [] });

const infoOf = ({ maxHurt, targeted }: ReturnType<typeof recordOf>): { player: Fill<TrialBossPlayer_TrialBoss_S2C> } => ({
  player: { maxHurt, targeted },
});

export default family("TrialBoss", Feature.TrialBoss, TrialBossProto, {
  GetTrialBossInfo: (_message, { player, world }) => infoOf(today(player, world)),

  Challenge({ code }, session) {
    const { player, world } = session;
    const boss = row(TrialBossBossLO, code);
    if (boss.code !== serverWeekday(world.now)) refuse(ErrorCode.ModeClosed);
    const state = today(player, world);
    attackBoss(session, BattleType.EBattleTypeTrialBoss, boss, state);
    return infoOf(state);
  },

  ReceiveMaxHurtReward(_message, { player, world }) {
    const state = today(player, world);
    const clientReward = payTargets(player, state, serverWeekday(world.now), rows(TrialBossTargetLO).all);
    return { clientReward, ...infoOf(state) };
  },
});
