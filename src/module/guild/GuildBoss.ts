import { GuildTranscriptLO } from "@/config/guild";
import { ADV_FUNTION_NAME } from "@/core/constant/ClientEnum";
import { ConfigMgr } from "@/core/config/ConfigMgr";
import { BaseModule } from "@/core/manager/BaseModule";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { Dictionary } from "@/extension/basecore/Dictionary";
import { i18n } from "@/extension/language/i18n";
import type { SentRequest } from "@/extension/socket/SentRequest";
import { EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import type { SClientReward_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import type {
  GuildTranscriptDetailInfo_GuildTranscript_S2C as BossInfo, GuildTranscriptInfo_GuildTranscript_S2C as BossProgress,
} from "@/proxy/proto/GuildTranscriptProto";
import type { GuildTranscriptProxy } from "@/proxy/proxy/GuildTranscriptProxy";
import { bossLife } from "@/rules/guild";
import { ownRows } from "@/rules/rows";
import { awaitBattle } from "../battle/afterBattle";
import { BattleMgr } from "../battle/BattleMgr";
import { BattleModule, BattleModuleEventType } from "../battle/BattleModule";
import { EntityDataParser, rewardPorts } from "../common/entites/EntityDataParser";
import type { ServerRewardList } from "../common/entites/ServerRewardList";
import { openScreen } from "../common/openScreen";
import { pveMode } from "../entrance/pveMode";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";
import { type GuildEvents, GuildModuleEventType as Event } from "./GuildModuleEventType";

const BATTLE = BattleType.EBattleTypeGuildTranscript;
const FIRST_BOSS = 1;

/** The boss that a guild's members fight together. */
export abstract class GuildBoss extends BaseModule {
  declare readonly events: GuildEvents;

  /** Comes from the subclass, as the proxy imports that. */
  protected abstract get bossRequests(): GuildTranscriptProxy;
  abstract get isJoinGuild(): boolean;

  private progress: BossProgress | undefined;
  private readonly bosses = new Dictionary<number, BossInfo>();
  /** Rewards of challenges, shown after the battle. */
  private readonly rewards: ServerRewardList[] = [];

  override onEnterGame(): void {
    pveMode({
      moduleId: Feature.GuildTranscript, battleType: BATTLE, name: i18n("联盟首领"),
      bgPath: "battle/bg/zhandou_bg_zdcj", showStrongWay: false,
      jumpFun: () => this.isJoinGuild && openScreen("GuildTranscriptMainView"),
    });
    BattleModule.Ins.addListener(BattleModuleEventType.BattleDataRemoved, (_event, [{ battleType }]) => {
      // The reward of a replaced battle waits, as it would give away the result of the next one.
      if (battleType === BATTLE && !BattleModule.Ins.getRuntime(BATTLE)?.hasBattle()) this.showReward();
    }, this);
    BattleMgr.Ins.onMissedBattle(BATTLE, () => this.showReward());
    SDKMgr.Ins.onAdWatched(ADV_FUNTION_NAME.GuildTranscriptChallenge, () => this.onAdWatched());
    const canChallenge = (): boolean => this.isJoinGuild && this.freeChallenges > 0 && !this.isLastBossKilled;
    NoticeMgr.Ins.registerCB(NoticeType.GuildBoss, canChallenge, this, Feature.Guild);
  }

  /** Requests the guild's boss, which only members can do. */
  protected requestBoss(): void {
    if (!this.isJoinGuild) return;
    this.bossRequests.GetGuildTranscriptInfoRequest();
    const boss = this.getCurBossCfg;
    // Others may have damaged it while the connection was lost.
    if (boss && this.bosses.contains(boss.id)) this.fetchGuildTranscriptDate(boss.id);
  }

  /** Forgets the boss of the previous guild. */
  protected forgetBoss(): void {
    this.progress = undefined;
    this.bosses.clear();
  }

  get guildTranscriptInfo(): BossProgress | undefined {
    return this.progress;
  }

  set guildTranscriptInfo(info: BossProgress | undefined) {
    if (!info) return;
    const oldKilledId = this.progress?.killedId;
    this.progress = info;
    const { killedId = 0 } = info;
    // The data of a defeated boss lacks the last blow.
    if (oldKilledId !== undefined && killedId !== oldKilledId) this.fetchGuildTranscriptDate(killedId);
    const next = GuildTranscriptLO.get(killedId)?.nextId;
    if (!killedId) this.fetchGuildTranscriptDate(FIRST_BOSS);
    else if (next && !this.bosses.contains(next)) this.fetchGuildTranscriptDate(next);
    this.dispatchEvent(Event.GuildTranscriptInfoUpdate);
  }

  /** Free challenges that are left today. */
  get freeChallenges(): number {
    return Math.max(0, ConfigMgr.getConstValue("GuildTranscriptTimes") - (this.progress?.num ?? 0));
  }

  get getCurBossCfg(): GuildTranscriptLO | undefined {
    return GuildTranscriptLO.get((this.progress?.killedId ?? 0) + 1) ?? undefined;
  }

  /** Remaining life of the current boss. */
  get bossLifeLeft(): number {
    const boss = this.getCurBossCfg;
    if (!boss) return 0;
    let life = bossLife(boss, ownRows);
    for (const { hurt = 0 } of this.bosses.getValue(boss.id)?.killInfo ?? []) life -= hurt;
    return life;
  }

  get isLastBossKilled(): boolean {
    const killed = GuildTranscriptLO.get(this.progress?.killedId ?? 0);
    return !!killed && !killed.nextId;
  }

  // Damage, by boss

  get getAllGuildTranscriptBossInfo(): Dictionary<number, BossInfo> {
    return this.bosses;
  }

  getGuildTranscriptBossInfoById(id: number, callback: (info: BossInfo | undefined) => void): void {
    const info = this.bosses.getValue(id);
    if (info) callback(info);
    else this.fetchGuildTranscriptDate(id, callback);
  }

  fetchGuildTranscriptDate(id: number, callback?: (info: BossInfo | undefined) => void): void {
    this.bossRequests.GetGuildTranscriptDetailInfoRequest({ id }, [callback && (({ detailInfo }) => callback(detailInfo)), id]);
  }

  setBossInfo(info: BossInfo | undefined, id = info?.id): void {
    if (!info || !id) return;
    this.bosses.add(id, info);
    this.dispatchEvent(Event.GuildTranscriptBossInfoUpdate);
  }

  // Challenges

  private onAdWatched(): void {
    const boss = this.getCurBossCfg;
    if (boss) this.challenge({ id: boss.id, watchAd: true });
  }

  challenge(message: { id: number; num?: number; watchAd?: boolean }): SentRequest {
    return awaitBattle(this.bossRequests.ChallengeGuildTranscriptRequest(message, [{ watchAd: message.watchAd }]));
  }

  /** Takes a challenge's result, but holds its reward until the battle is over. */
  onChallenged(info: BossProgress | undefined, reward: SClientReward_GameDef_S2C | undefined): void {
    this.rewards.push(EntityDataParser.Ins.takeReward(reward));
    this.guildTranscriptInfo = info;
    const boss = this.getCurBossCfg;
    // The boss's data now includes the player's damage.
    if (boss) this.fetchGuildTranscriptDate(boss.id);
    this.dispatchEvent(Event.ChallengeGuildTranscriptRResponse, reward);
  }

  private showReward(): void {
    for (const serverReward of this.rewards.splice(0)) rewardPorts.show({ entityList: serverReward.rewardList, serverReward });
  }
}
