import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ListView } from "@/component/ui/list/ListView";
import { AgentConfig } from "@/core/agent/AgentConfig";
import { HostType } from "@/core/agent/AgentEventType";
import { AgentMgr } from "@/core/agent/AgentMgr";
import { askHost } from "@/core/agent/askHost";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { BTN_COLOR, CLIENT_TYPE, PerformType } from "@/core/constant/ClientEnum";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { roleRecord } from "@/core/utils/sdks/roleRecord";
import { ZoneType } from "@/core/utils/ZoneConfig";
import { ZoneUtils } from "@/core/utils/ZoneUtils";
import { Node } from "@/engine/Node";
import { readJson } from "@/extension/basecore/Json";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { i18n } from "@/extension/language/i18n";
import { LogMgr } from "@/extension/log/LogMgr";
import { bind } from "@/extension/view/ResBase";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { binding } from "@/rules/activity/binding";
import { REWARD_STATUS as Status } from "@/rules/rewardStatus";
import { HangUpModule } from "../../hangup/HangUpModule";
import { callService } from "../../player/callService";
import { PlayerModule } from "../../player/PlayerModule";
import { PlayerModuleEventType } from "../../player/PlayerModuleEventType";
import { activity } from "../ActivityConfig";
import { ActivityModule } from "../ActivityModule";
import { ActivityBasePanel } from "../base/ActivityBasePanel";
import { ActivityBaseView } from "../base/ActivityBaseView";

/** Test environments, where binding an account is only simulated. */
const TEST_AGENTS: readonly string[] = ["test", "stable"];
const canBind = (): boolean => !!SDKMgr.Ins.getPerformConfig<unknown>(PerformType.BindPhone, true);

interface BindingReply {
  code?: number;
  content?: { bound?: boolean; tmp_account?: boolean };
}

/** Asks the publisher whether the account is bound. Without a platform's login the player's own record decides. */
function askBinding(): void {
  const { loginExtData, wqgid } = AgentMgr.Ins;
  if (!loginExtData.suid) return;
  const account = { client_id: wqgid, user_id: loginExtData.suid, timestamp: loginExtData.timestamp ?? "" };
  askHost(HostType.Center, { action: "rilo_checkUserApi", ...account }, (text) => {
    const { code, content } = (readJson(text) ?? {}) as BindingReply;
    if (code !== 0) LogMgr.logError("获取绑定状态失败:", code);
    const isPermanent = [ZoneType.JA, ZoneType.EN].includes(ZoneUtils.Ins.area) && content?.tmp_account === false;
    if (code === 0 && (content?.bound || isPermanent)) PlayerModule.Ins.onPhoneBound();
  });
}

/** The reward for binding the account. */
@RefClass
export class ActView21 extends bind(ActivityBaseView<typeof binding>, {
  rewards: ListView, btn_bind: CommonButtonComponent, finished: Node, btn_kefu: CommonButtonComponent,
}) {
  override addEvents(): void {
    super.addEvents();
    this.onPress(this.ui.btn_bind, this.onBind);
    this.onPress(this.ui.btn_kefu, callService);
    this.listen(PlayerModule.Ins, PlayerModuleEventType.BindPhoneStatusUpdate, () => ActivityModule.Ins.refresh([this.code]));
    if (canBind() && !this.data?.targeted.length && !PlayerModule.Ins.hasBindPhone) askBinding();
  }

  override draw(): void {
    const { rewards, btn_bind, finished } = this.ui;
    const [row] = this.rows;
    const isClaimed = row!.status === Status.RECEIVED;
    const nextStep = PlayerModule.Ins.hasBindPhone ? i18n("领取奖励") : i18n("前往绑定");
    rewards.dataProvider = GeneralConfig.convertRewardList(row!.rewards);
    finished.active = isClaimed;
    btn_bind.string = isClaimed ? i18n("已领取") : nextStep;
    btn_bind.color = isClaimed ? BTN_COLOR.GRAY : BTN_COLOR.YELLOW;
  }

  private onBind(): void {
    const [row] = this.rows;
    if (row!.status === Status.RECEIVED) PopMgr.Ins.addMidMsg(i18n("已领取"));
    else if (PlayerModule.Ins.hasBindPhone) this.claim(row, undefined, { num: 1 });
    else if (TEST_AGENTS.includes(AgentConfig.Ins.AGENT_CODE)) PopMgr.Ins.show(i18n("绑定成功"));
    else SDKMgr.Ins.sdk.cmd({ type: "BindPhone", ...roleRecord() }, (answer) => SDKMgr.Ins.jscb("BindPhone", answer));
  }
}

/** Invites the player to bind the account, once. */
@RefClass
export class ActView21PopView extends bind(ActivityBasePanel<typeof binding>, { rewards: ListView, btn_bind: CommonButtonComponent }) {
  static readonly demo = { activityCode: Act.UserNameRecharge };
  override skinName = "activity/prefabs/views/ActView21Pop";

  override addEvents(): void {
    super.addEvents();
    this.onPress(this.ui.btn_bind, () => {
      ActivityModule.Ins.openViewByCode(this.code);
      this.close();
    });
  }

  override draw(): void {
    this.ui.rewards.dataProvider = GeneralConfig.convertRewardList(this.rows[0]!.rewards);
  }
}

/** The stage from which the player is invited. */
const invitedFrom = (): number => ([ZoneType.JA, ZoneType.GAT, ZoneType.KR].includes(ZoneUtils.Ins.area) ? 26 : 15);

activity(binding)([Act.UserNameRecharge], {
  view: ActView21,
  isOpen: ({ data }) => !data.targeted.length,
  noticeFunc: ({ data }) => PlayerModule.Ins.hasBindPhone && !data.targeted.length,
  offer: () => {
    const isInvited = AgentConfig.Ins.clientType === CLIENT_TYPE.H5 && canBind() && HangUpModule.Ins.sectionId >= invitedFrom();
    return isInvited ? { once: 1 } : undefined;
  },
  offerView: ActView21PopView,
});
