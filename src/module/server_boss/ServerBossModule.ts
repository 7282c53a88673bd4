import { ServerBossBossLO, ServerBossTargetLO, type TrialBossBossLO } from "@/config/pve";
import { ModuleMgr, MVCRegister } from "@/core/manager/ModuleMgr";
import { ins } from "@/extension/basecore/state";
import { i18n } from "@/extension/language/i18n";
import { EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import type {
  ServerBossGuild_ServerBoss_S2C as BossGuild,
  ServerBossInfo_ServerBoss_S2C as BossInfo,
  ServerBossPlayer_ServerBoss_S2C as BossPlayer,
} from "@/proxy/proto/ServerBossProto";
import { ServerBossProxy } from "@/proxy/proxy/ServerBossProxy";
import { awaitBattle } from "../battle/afterBattle";
import { GuildModule, GuildModuleEventType } from "../guild/GuildModule";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";
import { BossModule } from "../trial_boss/BossModule";
import { TrialBossModule } from "../trial_boss/TrialBossModule";

/** The boss that guilds fight together, another one each week. */
@MVCRegister
export class ServerBossModule extends BossModule {
  static get Ins(): ServerBossModule {
    return ins(ServerBossModule);
  }

  override readonly moduleId = Feature.ServerBoss;
  override readonly battleType = BattleType.EBattleTypeServerBoss;
  bossInfo: BossInfo | undefined;
  guildInfo: BossGuild | undefined;

  get boss(): ServerBossBossLO | undefined {
    return ServerBossBossLO.get(this.bossInfo?.code ?? 0) ?? undefined;
  }

  /** Its battles have the background of the day's monster. */
  protected override get backgroundRow(): TrialBossBossLO | undefined {
    return TrialBossModule.Ins.curBossCfg;
  }

  get targets(): ServerBossTargetLO[] {
    return this.getServerBossTragetCfgByBossCode(this.bossInfo?.code ?? 0);
  }

  /** Lowest first. */
  getServerBossTragetCfgByBossCode(code: number): ServerBossTargetLO[] {
    const targets = ServerBossTargetLO.rows.filter(({ bossCode }) => bossCode === code);
    return targets.sort((a, b) => a.target - b.target);
  }

  override askData(): void {
    if (GuildModule.Ins.isJoinGuild) ServerBossProxy.Ins.GetServerBossInfoRequest();
  }

  override onEnterGame(): void {
    this.registerBattles(i18n("王级怪兽"), () => TrialBossModule.Ins.jumpToTrialBossArenaView2());
    GuildModule.Ins.addListener(GuildModuleEventType.GuildPlayerGuildUpdate, () => ModuleMgr.Ins.requestData(this), this);
    NoticeMgr.Ins.setChildType(NoticeType.trailBossEntry, NoticeType.ServerBoss);
    NoticeMgr.Ins.registerCB(NoticeType.ServerBoss, this.hasFightOrReward, this, Feature.TrialBoss);
  }

  override updateInfo(player: BossPlayer | undefined): void {
    super.updateInfo(player);
    NoticeMgr.Ins.updateNotice(NoticeType.ServerBoss);
    NoticeMgr.Ins.updateNotice(NoticeType.trailBoss);
  }

  challenge(): void {
    awaitBattle(ServerBossProxy.Ins.ChallengeRequest());
  }

  claimRewards(): void {
    ServerBossProxy.Ins.GetHurtRewardsRequest({ code: this.bossInfo?.code });
  }

  /** Whether a member has yet to fight this week, or can claim a reward. */
  private hasFightOrReward(): boolean {
    if (!GuildModule.Ins.isJoinGuild || !this.boss) return false;
    return !this.info?.maxHurt || this.achieveNum > (this.info.targeted?.length ?? 0);
  }
}
