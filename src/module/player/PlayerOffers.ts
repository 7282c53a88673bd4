import { AgentConfig } from "@/core/agent/AgentConfig";
import { PerformType } from "@/core/constant/ClientEnum";
import { BaseModule } from "@/core/manager/BaseModule";
import { UserCacheMgr } from "@/core/userCache/UserCacheMgr";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { List } from "@/extension/basecore/List";
import type { GetBindPhoneCheckInfoR_PlayerInfo_S2C, PlayerInfo_PlayerInfo_S2C } from "@/proxy/proto/PlayerInfoProto";
import type { PlayerInfoProxy } from "@/proxy/proxy/PlayerInfoProxy";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";
import { type PlayerEvents, PlayerModuleEventType } from "./PlayerModuleEventType";

/** A reward for upgrading the client; version 0 for none. */
export interface VerUpgradeInfo {
  version: number;
  /** JSON text of entity triples. */
  reward?: string;
  context: string;
}

/** Whether the platform can add the game to the player's favourites. */
export const canCollect = (): boolean => !!SDKMgr.Ins.getPerformConfig<unknown>(PerformType.TouTiao, "");

/** What players are rewarded for outside the game: binding a phone, surveys, updates, and keeping the game as a favourite. */
export abstract class PlayerOffers extends BaseModule {
  /** Storage key: 1 once the player has added the game to their favourites. */
  static readonly TouTiaoCollect = "TouTiaoCollect";

  declare readonly events: PlayerEvents;

  abstract readonly playerInfo: PlayerInfo_PlayerInfo_S2C | undefined;
  /** Comes from the subclass, as the proxy imports that. */
  protected abstract get requests(): PlayerInfoProxy;

  override onEnterGame(): void {
    const hasCollected = (): boolean => !!UserCacheMgr.Ins.getBaseTypeData(PlayerOffers.TouTiaoCollect);
    NoticeMgr.Ins.registerCB(NoticeType.BindPhone1, () => !this.hasBindPhone && this.hasBindPhoneQualification);
    NoticeMgr.Ins.registerCB(NoticeType.Questionnaire, () => this.hasQuestionnaire);
    NoticeMgr.Ins.registerCB(NoticeType.TouTiaoCollect, () => canCollect() && !hasCollected());
    NoticeMgr.Ins.registerCB(NoticeType.VerUpgrade, () => this.verUpgradeInfoVersion > 0 && this.hasUpgraded);
    NoticeMgr.Ins.updateNotice(NoticeType.TouTiaoCollect);
  }

  override askData(): void {
    if (SDKMgr.Ins.getPerformConfig<unknown>(PerformType.BindPhoneKefu, "")) this.requests.GetBindPhoneCheckInfoRequest({});
    this.requests.GetQuestionnaireInfoRequest();
  }

  override onUpdateData(newDay: boolean): void {
    if (newDay) this.requests.GetQuestionnaireInfoRequest();
  }

  // Binding a phone

  hasBindPhoneQualification = false;
  /** Bound since the player's record was loaded. */
  private hasJustBound = false;

  get hasBindPhone(): boolean {
    return this.hasJustBound || !!this.playerInfo?.bindPhoneNum;
  }

  checkBindPhoneQualificationByServerData(reply: GetBindPhoneCheckInfoR_PlayerInfo_S2C): void {
    this.hasBindPhoneQualification = reply.canBind ?? false;
    NoticeMgr.Ins.updateNotice(NoticeType.BindPhone1);
    this.dispatchEvent(PlayerModuleEventType.BindPhoneQualificationUpdate);
  }

  onPhoneBound(): void {
    this.hasJustBound = true;
    this.hasBindPhoneQualification = false;
    this.requests.GetPlayerInfoRequest([() => this.dispatchEvent(PlayerModuleEventType.BindPhoneStatusUpdate)]);
    NoticeMgr.Ins.updateNotice(NoticeType.BindPhone1);
  }

  // Surveys

  questionnaireIds = new List<number>();
  questionnaireGameParam = "";
  questionnaireMainPlatformParam = "";

  /** Whether there's a survey to fill in. */
  get hasQuestionnaire(): boolean {
    return Number(SDKMgr.Ins.getPerformConfig<unknown>(PerformType.OpenQuestionnaire, 0)) === 1 && this.questionnaireIds.length > 0;
  }

  updateQuestionnaireParam(game = "", mainPlatform = ""): void {
    this.questionnaireGameParam = game;
    this.questionnaireMainPlatformParam = mainPlatform;
  }

  updateQuestionnaireIds(ids = new List<number>()): void {
    this.questionnaireIds = ids;
    NoticeMgr.Ins.updateNotice(NoticeType.Questionnaire);
    this.dispatchEvent(PlayerModuleEventType.QuestionnaireIdsUpdate);
  }

  // Updates of the client

  private verUpgradeInfo: VerUpgradeInfo = { version: 0, context: "" };

  /** Version that is rewarded; 0 for none. */
  get verUpgradeInfoVersion(): number {
    return this.verUpgradeInfo.version;
  }

  get verUpgradeInfoReward(): string | undefined {
    return this.verUpgradeInfo.reward;
  }

  get verUpgradeInfoContext(): string {
    return this.verUpgradeInfo.context;
  }

  /** Whether this client has the rewarded version or a later one. */
  get hasUpgraded(): boolean {
    return Number(AgentConfig.Ins.numR) >= this.verUpgradeInfoVersion;
  }

  updateVerUpgradeInfo(info: VerUpgradeInfo): void {
    this.verUpgradeInfo = info;
    this.dispatchEvent(PlayerModuleEventType.VerUpgradeInfo);
  }
}
