import { CreepLO } from "@/config/battle";
import type { ServerBossBossLO, ServerBossTargetLO, TrialBossBossLO, TrialBossTargetLO } from "@/config/pve";
import { BaseModule } from "@/core/manager/BaseModule";
import { TimerManager } from "@/core/manager/TimerManager";
import { UIMgr } from "@/core/manager/UIMgr";
import { UserCacheMgr } from "@/core/userCache/UserCacheMgr";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import type { Carries } from "@/extension/eventListener/Listener";
import { UIEventType } from "@/extension/view/ViewEnums";
import { EBattleSide_Battle_Enum as Side, type EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import type { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import type { TrialBossPlayer_TrialBoss_S2C as BossPlayer } from "@/proxy/proto/TrialBossProto";
import { creepsOf } from "@/rules/battle/creeps";
import { damageTo } from "@/rules/battle/damage";
import { BattleMgr } from "../battle/BattleMgr";
import { BattleModule, BattleModuleEventType } from "../battle/BattleModule";
import type { BattleVo } from "../battle/vos/BattleVo";
import { openScreen } from "../common/openScreen";
import { pveMode } from "../entrance/pveMode";

export enum TrialBossEventType {
  InfoUpdate,
}

export type BossTarget = TrialBossTargetLO | ServerBossTargetLO;

/** Cache key of the time of the last battle. */
const BATTLE_DT = "BATTLE_DT";
const NEW_RECORD_VIEW = "TrialBossNewRecordView";
const RESULT_VIEW = "TrialBossChallSuccView";

/** A boss that can't be defeated. Its targets pay for the highest damage in a battle. */
export abstract class BossModule extends BaseModule {
  declare readonly events: Carries<TrialBossEventType>;

  abstract override readonly moduleId: Feature;
  abstract readonly battleType: BattleType;
  override readonly isDaily = true;
  info: BossPlayer | undefined;
  /** The last battle has set a new damage record. */
  isNewRecord = false;
  /** Id of the last battle. */
  battleUuid = "";

  /** The boss to fight now. */
  abstract get boss(): TrialBossBossLO | ServerBossBossLO | undefined;
  /** Its targets, lowest first. */
  abstract get targets(): BossTarget[];
  abstract challenge(): void;
  /** Claims all rewards that are due. */
  abstract claimRewards(): void;

  /** The row with the background of its battles. */
  protected get backgroundRow(): { readonly battle_background: string } | undefined {
    return this.boss;
  }

  /** The first monster of the boss's team. */
  get firstMonster(): CreepLO | undefined {
    const monsters = this.boss ? creepsOf(this.boss) : [];
    return monsters.flatMap(({ code }) => CreepLO.get(code) ?? [])[0];
  }

  /** Number of targets reached. */
  get achieveNum(): number {
    const { maxHurt = 0 } = this.info ?? {};
    return this.targets.filter(({ target }) => target <= maxHurt).length;
  }

  /** Servers name claimed targets by their damage or by their id. */
  isClaimed({ id, target }: BossTarget): boolean {
    const { targeted } = this.info ?? {};
    return !!targeted && (targeted.contains(target) || targeted.contains(id));
  }

  updateInfo(player: BossPlayer | undefined): void {
    this.info = player;
    this.dispatchEvent(TrialBossEventType.InfoUpdate);
  }

  onChallenged(player: BossPlayer | undefined): void {
    this.isNewRecord = (player?.maxHurt ?? 0) > (this.info?.maxHurt ?? 0);
    UserCacheMgr.Ins.saveData(BATTLE_DT, { battleDt: TimerManager.Ins.getServerTime() });
    this.updateByReply(player);
  }

  /** Updates the record, or asks for it if the reply merely confirms. */
  updateByReply(player: BossPlayer | undefined): void {
    if (player) this.updateInfo(player);
    else this.askData();
  }

  battleRecived(_event: number, [uuid]: [string]): void {
    const { battleType, backgroundRow } = this;
    const battle = BattleModule.Ins.getBattleByUUID(uuid);
    if (battle?.battleType !== battleType) return;
    if (backgroundRow) battle.bgPath = ResPathUtils.getShuzhiPath(backgroundRow.battle_background);
    this.battleUuid = battle.uuid;
    BattleModule.Ins.setDefaultResultView(battleType, true);
    BattleMgr.Ins.startBattle(battleType);
  }

  /** When the player last fought a boss; 0 for never. */
  protected get battleDt(): number {
    return UserCacheMgr.Ins.getData<{ battleDt: number }>(BATTLE_DT)?.battleDt ?? 0;
  }

  /** Registers the boss's battles, and how its screen is opened. */
  protected registerBattles(name: string, jumpFun: () => void): void {
    const { moduleId, battleType } = this;
    pveMode({ moduleId, battleType, name, jumpFun, bgPath: "battle/bg/zhandou_bg_zdcj", startsItself: true });
    Object.assign(BattleModule.Ins.getConfig(battleType)!, {
      viewPrefab: "trial_boss/prefabs/view/battle_view",
      openView: () => openScreen("TrialBossBattleShellView", { battleType }),
    });
    BattleMgr.Ins.addListener(battleType, this.battleRecived, this);
    BattleModule.Ins.addListener(BattleModuleEventType.CustomResultView, this.showResult, this);
    UIMgr.Ins.addListener(UIEventType.Close, this.onViewClosed, this);
  }

  private showResult(_event: number, [battle]: [BattleVo]): void {
    if (battle.battleType !== this.battleType) return;
    const { moduleId: module } = this;
    if (this.isNewRecord) openScreen(NEW_RECORD_VIEW, { module });
    else openScreen(RESULT_VIEW, { module, hurt: damageTo(Side.EBattleSideDefence, battle.entityResults) });
  }

  /** Ends the battle once its result is closed, or can't be shown. */
  private onViewClosed(_event: number, [name]: [string, boolean?]): void {
    if (name === NEW_RECORD_VIEW || name === RESULT_VIEW) BattleMgr.Ins.endBattle(this.battleUuid);
  }
}
