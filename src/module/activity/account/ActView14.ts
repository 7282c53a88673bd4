import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { AgentConfig } from "@/core/agent/AgentConfig";
import { HostType } from "@/core/agent/AgentEventType";
import { AgentMgr } from "@/core/agent/AgentMgr";
import { askHost } from "@/core/agent/askHost";
import { UIMgr } from "@/core/manager/UIMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { BasePanel } from "@/core/view/BasePanel";
import { EditBox } from "@/engine/components/EditBox";
import { Json, readJson } from "@/extension/basecore/Json";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { i18n } from "@/extension/language/i18n";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { bind } from "@/extension/view/ResBase";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { askFirst } from "../../common/CommonTipsDialog";
import { PlayerModule } from "../../player/PlayerModule";
import { ActivityModule, ActivityModuleEventType } from "../ActivityModule";

/** Messages for the service's result codes. */
const ANSWERS: Readonly<Record<number, string>> = {
  0: "兑换码不存在或者失效", 1: "兑换成功", 2: "已兑换过该兑换码", 3: "您已领取过该批次兑换码", 4: "连接不上服务器,请稍后重试", 5: "连接不上服务器,请稍后重试",
  6: "vip等级不符合", 7: "连接不上服务器,请稍后重试", 8: "兑换码已使用", 9: "无效兑换码",
};
/** Matches codes for returning players. */
const RECALL = /^ZHM.{7}$/s;
/** Seconds from one request to the next. */
const PAUSE_SECONDS = 5;

/** The page for entering gift codes. */
@RefClass
export class ActView14 extends bind(BasePanel, { editBox: EditBox, btn_ope: CommonButtonComponent }) {
  override skinName = "activity/prefabs/views/ActView14";
  private lockTimer = 0;

  override initRunData(): void {
    this.ui.btn_ope.string = i18n`${""}兑 换`;
  }

  override addEvents(): void {
    this.onPress(this.ui.btn_ope, this.onbtnTap);
    this.listen(ActivityModule.Ins, ActivityModuleEventType.ON_OPE_CB, (_event, [[request]]) => {
      const { code, jsonArgs } = request as { code: number; jsonArgs?: string };
      const { code: recallCode } = (Json.parse(jsonArgs) ?? {}) as { code?: string };
      if (code === Number(Act.RegressionConvene) && recallCode) PopMgr.Ins.show(i18n("召回码兑换成功，前往邮箱领取奖励吧"));
    });
    this.undo(() => this.unlock());
  }

  onbtnTap(): void {
    const typed = this.ui.editBox.string;
    const code = typed.replace(" ", "");
    if (this.lockTimer) PopMgr.Ins.show(i18n("请求中，请稍后再试"));
    else if (!typed) PopMgr.Ins.show(i18n("请输入内容"));
    // The server takes the spaces out of recall codes.
    else if (RECALL.test(code)) this.askRecall(typed);
    else this.redeem(code);
  }

  private askRecall(code: string): void {
    askFirst(i18n("您当前兑换的礼包码为召回码，是否进行召回兑换？\n"), () => {
      ActivityModule.Ins.doCommonOperation({ code: Act.RegressionConvene, jsonArgs: JSON.stringify({ id: 1, code }) });
      this.lock();
    });
  }

  private redeem(code: string): void {
    this.lock();
    const typed = this.ui.editBox.string;
    const { playerId } = PlayerModule.Ins.playerInfo!;
    const server = { platform: AgentConfig.Ins.AGENT_CODE, area: AgentMgr.Ins.selectServer!.s_id };
    askHost(HostType.ExchangeCode, { action: "get_code", player_id: playerId, code_id: code, ...server }, (text) => {
      const { success = -1 } = (readJson(text) ?? {}) as { success?: number };
      // Without an answer, the code may have been redeemed all the same.
      PopMgr.Ins.show(i18n(text ? (ANSWERS[success] ?? "兑换失败") : "服务器没有回应，请检查网络"));
      // The player may have gone on typing.
      if (UIMgr.Ins.isOpenAndShowed(this.name) && this.ui.editBox.string === typed) this.ui.editBox.string = "";
    });
  }

  private lock(): void {
    this.unlock();
    this.lockTimer = TimeMgr.Ins.callLater(PAUSE_SECONDS, () => {
      this.lockTimer = 0;
    });
  }

  private unlock(): void {
    TimeMgr.Ins.remove(this.lockTimer);
    this.lockTimer = 0;
  }
}
