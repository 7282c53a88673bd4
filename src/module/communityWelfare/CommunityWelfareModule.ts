import { AgentConfig } from "@/core/agent/AgentConfig";
import { BaseModule } from "@/core/manager/BaseModule";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { UserCacheMgr } from "@/core/userCache/UserCacheMgr";
import { openPage } from "@/core/utils/openPage";
import { ins } from "@/extension/basecore/state";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { TaskSubType_Task_Enum as When } from "@/proxy/proto/TaskProto";
import { isClaimable, type RowOf } from "@/rules/activity";
import { community } from "@/rules/activity/community";
import { ActivityModule } from "../activity/ActivityModule";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";

const { COMMUNITY_WELFARE_TASK, LIVE_STEAM_ENTRANCE } = NoticeType;
const SEEN_KEY = "communityWelfareSeen";

/** Rewards for visiting the game's websites and streams. */
@MVCRegister
export class CommunityWelfareModule extends BaseModule {
  static get Ins(): CommunityWelfareModule {
    return ins(CommunityWelfareModule);
  }

  override onEnterGame(): void {
    const isOpen = (): boolean => ActivityModule.Ins.isOpen(Act.GameCommunityTask);
    const hasGift = (): boolean => this.rows.some((row) => row.letter && isClaimable(row));
    NoticeMgr.Ins.registerCB(COMMUNITY_WELFARE_TASK, () => isOpen() && !UserCacheMgr.Ins.getBaseTypeData(SEEN_KEY) && hasGift());
    NoticeMgr.Ins.registerCB(LIVE_STEAM_ENTRANCE, () => isOpen() && this.tasks.some(isClaimable));
  }

  /** Empty before the activity's data have come. */
  get rows(): readonly RowOf<typeof community>[] {
    return ActivityModule.Ins.contextOf(Act.GameCommunityTask, community)?.rows ?? [];
  }

  /** The live stream's tasks. */
  get tasks(): readonly RowOf<typeof community>[] {
    return this.rows.filter(({ when }) => when && when !== When.ActivityGameCommunitySignIn);
  }

  /** Marks the gifts as seen, which removes the red dot. */
  markSeen(): void {
    UserCacheMgr.Ins.saveBaseTypeData(SEEN_KEY, 1);
    NoticeMgr.Ins.updateNotice(COMMUNITY_WELFARE_TASK);
  }

  /** Opens the stream, and reports that. */
  startGameLive(): void {
    openPage(AgentConfig.Ins.agent?.pages?.live);
    ActivityModule.Ins.updateGameClubData([[When.LiveStateDuration, 1]]);
  }
}
