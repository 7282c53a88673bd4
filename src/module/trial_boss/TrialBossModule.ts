import { TrialBossBossLO, TrialBossTargetLO } from "@/config/pve";
import { BaseModule } from "@/core/manager/BaseModule";
import { JumpMgr } from "@/core/manager/JumpMgr";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { startOfServerDay } from "@/core/manager/serverZone";
import { TimerManager } from "@/core/manager/TimerManager";
import { UIMgr } from "@/core/manager/UIMgr";
import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { UserCacheMgr } from "@/core/userCache/UserCacheMgr";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { ins } from "@/extension/basecore/state";
import type { EventArgs } from "@/extension/eventListener/Listener";
import { i18n } from "@/extension/language/i18n";
import { UIEventType, UILayerType } from "@/extension/view/ViewEnums";
import { EBattleSide_Battle_Enum as Side, EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import { MODULE_Common_Enum as Module } from "@/proxy/proto/CommonProto";
import type { TrialBossPlayer_TrialBoss_S2C as BossPlayer } from "@/proxy/proto/TrialBossProto";
import { TrialBossProxy } from "@/proxy/proxy/TrialBossProxy";
import { damageTo } from "@/rules/battle/damage";
import { BattleMgr } from "../battle/BattleMgr";
import { BattleModule, BattleModuleEventType } from "../battle/BattleModule";
import type { BattleVo } from "../battle/vos/BattleVo";
import { openScreen } from "../common/openScreen";
import { jumpToMode } from "../entrance/jumpToMode";
import { periodsOf, weekday } from "../entrance/PveEntranceConfig";
import { pveMode } from "../entrance/pveMode";
import { GuildModule } from "../guild/GuildModule";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";

export enum TrialBossEventType {
  InfoUpdate,
}

const BATTLE_DT = "BATTLE_DT";
const battleType = BattleType.EBattleTypeTrialBoss;
const RESULTS = ["TrialBossNewRecordView", "TrialBossChallSuccView"];

/** The monsters that invade, another one each day. */
@MVCRegister
export class TrialBossModule extends BaseModule {
  static get Ins(): TrialBossModule {
    return ins(TrialBossModule);
  }

  override readonly moduleId = Module.TrialBoss;
  override readonly isDaily = true;
  info: BossPlayer | undefined;
  /** The last battle brought more damage than those before. */
  isNewRecord = false;
  /** Of the last battle. */
  battleUuid = "";

  /** Today's boss. */
  get curBossCfg(): TrialBossBossLO | undefined {
    const day = weekday();
    const [period] = periodsOf(Module.TrialBoss);
    return (period?.[2].includes(day) && TrialBossBossLO.get(day)) || undefined;
  }

  /** The targets reached today. */
  get achieveNum(): number {
    const { maxHurt = 0 } = this.info ?? {};
    return this.targets.filter(({ target }) => target <= maxHurt).length;
  }

  /** Those of today's boss. */
  get targets(): TrialBossTargetLO[] {
    return this.getTrialBossTragetCfgByBossCode(this.curBossCfg?.code ?? 0);
  }

  /** From the lowest. */
  getTrialBossTragetCfgByBossCode(code: number): TrialBossTargetLO[] {
    const all = TrialBossTargetLO.store.getValues().getArray();
    return all.filter(({ bossCode }) => bossCode === code).sort((a, b) => a.target - b.target);
  }

  override askData(): void {
    TrialBossProxy.Ins.GetTrialBossInfoRequest();
  }

  override onEnterGame(): void {
    pveMode({
      moduleId: Module.TrialBoss,
      battleType,
      name: i18n("怪兽入侵"),
      bgPath: "battle/bg/zhandou_bg_zdcj",
      jumpFun: () => this.jumpToTrialBossArenaView(),
      startsItself: true,
    });
    Object.assign(BattleModule.Ins.getConfig(battleType)!, {
      viewPrefab: "trial_boss/prefabs/view/battle_view",
      openView: () => UIMgr.Ins.open("TrialBossBattleShellView", UILayerType.View, { battleType }),
    });
    JumpMgr.Ins.addModuleJumpConfig(Module.ServerBoss, () => this.jumpToTrialBossArenaView2());
    BattleMgr.Ins.addListener(battleType, this.battleRecived, this);
    BattleModule.Ins.addListener(BattleModuleEventType.CustomResultView, this.showResult, this);
    UIMgr.Ins.addListener(UIEventType.Close, this.onViewClosed, this);
    NoticeMgr.Ins.setChildType(NoticeType.trailBossEntry, NoticeType.trailBoss);
    NoticeMgr.Ins.registerCB(NoticeType.trailBoss, this.checkSeasonArenaRed, this);
  }

  updateInfo(player: BossPlayer | undefined): void {
    this.info = player;
    this.dispatchEvent(TrialBossEventType.InfoUpdate);
    NoticeMgr.Ins.updateNotice(NoticeType.trailBoss);
  }

  onChallenged(player: BossPlayer | undefined): void {
    this.isNewRecord = (player?.maxHurt ?? 0) > (this.info?.maxHurt ?? 0);
    UserCacheMgr.Ins.saveData(BATTLE_DT, { battleDt: TimerManager.Ins.getServerTime() });
    this.updateInfo(player);
  }

  jumpToTrialBossArenaView(): void {
    jumpToMode(Module.TrialBoss, "TrialBossMainView", { module: Module.TrialBoss });
  }

  jumpToTrialBossArenaView2(): void {
    PopMgr.Ins.show(i18n(GuildModule.Ins.isJoinGuild ? "敬请期待" : "加入联盟后才可以挑战"));
  }

  battleRecived(_event: number, [uuid]: EventArgs): void {
    const battle = BattleModule.Ins.getBattleByUUID(uuid as string);
    if (battle?.battleType !== battleType) return;
    const { battle_background } = this.curBossCfg ?? {};
    if (battle_background) battle.bgPath = ResPathUtils.getShuzhiPath(battle_background);
    this.battleUuid = battle.uuid;
    BattleModule.Ins.setDefaultResultView(battleType, true);
    BattleMgr.Ins.startBattle(battleType);
  }

  /** The player has yet to fight today. */
  checkSeasonArenaRed(): boolean {
    if (!UnlockMgr.Ins.checkPass(this.moduleId).allow) return false;
    const { battleDt } = UserCacheMgr.Ins.getData<{ battleDt: number }>(BATTLE_DT) ?? {};
    return !battleDt || startOfServerDay(battleDt) < startOfServerDay(TimerManager.Ins.getServerTime());
  }

  private showResult(_event: number, [battle]: EventArgs): void {
    const { battleType: type, entityResults } = battle as BattleVo;
    if (type !== battleType) return;
    const [record, outcome] = RESULTS;
    if (this.isNewRecord) openScreen(record!, { module: Module.TrialBoss });
    else openScreen(outcome!, { hurt: damageTo(Side.EBattleSideDefence, entityResults) });
  }

  /** The battle is over once its result has been seen, or can't be. */
  private onViewClosed(_event: number, [name]: EventArgs): void {
    if (RESULTS.includes(name as string)) BattleMgr.Ins.endBattle(this.battleUuid);
  }
}
