import { TrialBossBossLO, TrialBossTargetLO } from "@/config/pve";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { startOfServerDay } from "@/rules/serverZone";
import { TimerManager } from "@/core/manager/TimerManager";
import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { NumberFormatUtils } from "@/core/utils/NumberFormatUtils";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { ins } from "@/extension/basecore/state";
import { i18n } from "@/extension/language/i18n";
import { EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import type { TrialBossPlayer_TrialBoss_S2C as BossPlayer } from "@/proxy/proto/TrialBossProto";
import { TrialBossProxy } from "@/proxy/proxy/TrialBossProxy";
import { awaitBattle } from "../battle/afterBattle";
import { CommonModule } from "../common/CommonModule";
import { jumpToMode } from "../entrance/jumpToMode";
import { openMode, periodsOf, weekday } from "../entrance/PveEntranceConfig";
import { GuildModule } from "../guild/GuildModule";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";
import type { ShowRewardRow } from "../rank/RankShowRewardDataComponent";
import { BossModule } from "./BossModule";

/** The monsters that invade, another one each day. */
@MVCRegister
export class TrialBossModule extends BossModule {
  static get Ins(): TrialBossModule {
    return ins(TrialBossModule);
  }

  override readonly moduleId = Feature.TrialBoss;
  override readonly battleType = BattleType.EBattleTypeTrialBoss;

  /** Today's boss. */
  get curBossCfg(): TrialBossBossLO | undefined {
    const today = weekday();
    const [_start, _end, weekdays = []] = periodsOf(Feature.TrialBoss)[0] ?? [];
    return weekdays.includes(today) ? (TrialBossBossLO.get(today) ?? undefined) : undefined;
  }

  get boss(): TrialBossBossLO | undefined {
    return this.curBossCfg;
  }

  get targets(): TrialBossTargetLO[] {
    return this.getTrialBossTragetCfgByBossCode(this.curBossCfg?.code ?? 0);
  }

  /** Lowest first. */
  getTrialBossTragetCfgByBossCode(code: number): TrialBossTargetLO[] {
    const targets = TrialBossTargetLO.rows.filter(({ bossCode }) => bossCode === code);
    return targets.sort((a, b) => a.target - b.target);
  }

  /** Rows for the list of all rewards. */
  getShowRewardList(): ShowRewardRow[] {
    return this.targets.map((row) => ({
      targetDesc: NumberFormatUtils.formatNumStyle1(row.target),
      rewards: GeneralConfig.convertRewardList(row.rewards.triples),
      isReceive: this.isClaimed(row),
    }));
  }

  override askData(): void {
    TrialBossProxy.Ins.GetTrialBossInfoRequest();
  }

  override onEnterGame(): void {
    this.registerBattles(i18n("怪兽入侵"), () => this.jumpToTrialBossArenaView());
    NoticeMgr.Ins.setChildType(NoticeType.trailBossEntry, NoticeType.trailBoss);
    NoticeMgr.Ins.registerCB(NoticeType.trailBoss, this.checkSeasonArenaRed, this);
  }

  override updateInfo(player: BossPlayer | undefined): void {
    super.updateInfo(player);
    NoticeMgr.Ins.updateNotice(NoticeType.trailBoss);
  }

  challenge(): void {
    const { code } = this.curBossCfg ?? {};
    if (code) awaitBattle(TrialBossProxy.Ins.ChallengeRequest({ code }));
  }

  claimRewards(): void {
    TrialBossProxy.Ins.ReceiveMaxHurtRewardRequest();
  }

  jumpToTrialBossArenaView(): void {
    jumpToMode(Feature.TrialBoss, "TrialBossMainView", { module: Feature.TrialBoss });
  }

  /** Leads to the king of monsters. */
  jumpToTrialBossArenaView2(): void {
    if (!GuildModule.Ins.isJoinGuild) return PopMgr.Ins.show(i18n("加入联盟后才可以挑战"));
    CommonModule.Ins.jumpToMenu(Feature.Campaign);
    openMode("TrialBossMainView", { module: Feature.ServerBoss });
  }

  /** Whether the player hasn't fought today. */
  checkSeasonArenaRed(): boolean {
    if (!UnlockMgr.Ins.checkPass(this.moduleId).allow) return false;
    return startOfServerDay(this.battleDt) < startOfServerDay(TimerManager.Ins.getServerTime());
  }
}
