import { i18n } from "@/extension/language/i18n";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import { TeamType_TeamExpedition_Enum as Type } from "@/proxy/proto/TeamExpeditionProto";
import { ActivityModule } from "../activity/ActivityModule";
import { battleKind } from "../battle/battleKind";
import { BattleMgr } from "../battle/BattleMgr";
import { BattleModule, BattleModuleEventType } from "../battle/BattleModule";
import type { BattleVo } from "../battle/vos/BattleVo";
import { TeamExpeditionModule } from "./TeamExpeditionModule";
import { TeamExpeditionModuleEventType as Event } from "./TeamExpeditionModuleEventType";

const BATTLE = BattleType.EBattleTypeTeamExpedition;
/** The team boss event and its reskins. */
const BOSSES: readonly number[] = [Act.TeamBoss, 1370, 2370];

const isBossShown = (): boolean => BOSSES.some((code) => ActivityModule.Ins.isViewHasOpen(code));

/** The team's battles against its boss. Only the boss's page shows them. */
export class TeamBattles {
  /** Number of battles begun, by group. */
  private readonly fightNum = new Map<string, number>();

  register(): void {
    battleKind(BATTLE, {
      name: i18n("组队挑战"), isModal: false, keepOnlyOne: false, keepOnlyOneGroup: false, autoNext: 10, startsItself: true,
      openView: () => this.openBattleView34(),
    });
    BattleMgr.Ins.addListener(BATTLE, (_event, [uuid]) => this.battleStar34(uuid), this);
    BattleModule.Ins.addListener(BattleModuleEventType.BattleDataRemoved, (_event, [battle]) => this.battleEnd34(battle), this);
  }

  private battleStar34(uuid: string): void {
    const battle = BattleModule.Ins.getBattleByUUID(uuid);
    if (!battle) return;
    if (!isBossShown()) return BattleMgr.Ins.endBattle(uuid);
    this.addMembers(battle);
    const runtime = BattleMgr.Ins.getRuntime(BATTLE);
    const isBusy = runtime.isInBattle || runtime.isFocus;
    if (!isBusy || BattleMgr.Ins.clearBattleExpectNewOneGroup(runtime)) BattleMgr.Ins.startBattle(BATTLE);
  }

  /** The members fight one after another, so the number of earlier battles tells how many have fallen. */
  private addMembers(battle: BattleVo): void {
    const members = TeamExpeditionModule.Ins.getTeamInfo(Type.TeamBoss)?.teamInfo?.team?.members;
    if (!members) return;
    const fallen = this.fightNum.get(battle.groupId) ?? 0;
    battle.menberInfo = Array.from(members, ({ baseInfo }, i) => ({ info: baseInfo, isDead: i < fallen }));
    this.fightNum.set(battle.groupId, fallen + 1);
  }

  private openBattleView34(): void {
    if (isBossShown()) return TeamExpeditionModule.Ins.dispatchEvent(Event.BATTLE_START, BATTLE);
    const runtime = BattleMgr.Ins.getRuntime(BATTLE);
    if (runtime.isLoaded) runtime.start();
  }

  private battleEnd34({ battleType, groupId }: BattleVo): void {
    if (battleType !== BATTLE) return;
    if (BattleMgr.Ins.getRuntime(BATTLE).hasBattle()) return BattleMgr.Ins.startBattle(BATTLE);
    this.fightNum.delete(groupId);
    TeamExpeditionModule.Ins.dispatchEvent(Event.BATTLE_END, BATTLE);
  }
}
