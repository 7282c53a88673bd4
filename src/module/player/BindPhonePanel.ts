import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ListView } from "@/component/ui/list/ListView";
import type { Triple } from "@/config/table";
import { HostType } from "@/core/agent/AgentEventType";
import { askHost } from "@/core/agent/askHost";
import { ConfigMgr } from "@/core/config/ConfigMgr";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { CMD_RESULT, PerformType } from "@/core/constant/ClientEnum";
import { TimerManager } from "@/core/manager/TimerManager";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { CmdType, SDKMgr } from "@/core/utils/SDKMgr";
import { BasePanel } from "@/core/view/BasePanel";
import { EditBox } from "@/engine/components/EditBox";
import { State } from "@/extension/basecore/state";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { readJson } from "@/extension/basecore/Json";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { PlayerInfoProxy } from "@/proxy/proxy/PlayerInfoProxy";
import { PlayerModule } from "./PlayerModule";

const PHONE = /^\d{7,15}$/;
/** Seconds between two codes. */
const CODE_INTERVAL = 60;

/** When a code was last sent. */
const lastSendDt = new State(() => 0);
const secondsToNextCode = (): number => lastSendDt.value + CODE_INTERVAL - TimerManager.Ins.getServerTime();

const rewards = (): object[] => GeneralConfig.convertRewardList(ConfigMgr.getConstJson<Triple[]>("BindPhoneReward"));

/** Binds the player's phone, which is verified by a code. */
@RefClass
export class BindPhonePanel extends bind(BasePanel, {
  list_reward: ListView,
  input_name: EditBox,
  input_phone: EditBox,
  input_code: EditBox,
  btn_code: CommonButtonComponent,
  btn_bind: CommonButtonComponent,
}) {
  override skinName = "player/prefabs/bindPhonePanel";

  override addEvents(): void {
    const { btn_code, btn_bind } = this.ui;
    this.onPress(btn_code, this.sendCode);
    this.onPress(btn_bind, this.bindPhone);
    this.every(1, () => this.showWait());
  }

  override updateView(): void {
    this.ui.list_reward.dataProvider = rewards();
    this.showWait();
  }

  private showWait(): void {
    const waitSeconds = secondsToNextCode();
    this.ui.btn_code.string = waitSeconds > 0 ? `${waitSeconds}s` : i18n("获取验证码");
  }

  /** Returns the phone's number. If it or the name is missing or wrong, tells the player instead. */
  private readPhone(): string | undefined {
    const name = this.ui.input_name.string.trim();
    const phone = this.ui.input_phone.string.trim();
    if (name && PHONE.test(phone)) return phone;
    PopMgr.Ins.show(name ? i18n("请输入正确的手机号") : i18n("请输入姓名"));
    return undefined;
  }

  private sendCode(): void {
    if (secondsToNextCode() > 0) return PopMgr.Ins.show(i18n("操作太频繁，请稍后再试"));
    const phone = this.readPhone();
    if (!phone) return;
    lastSendDt.value = TimerManager.Ins.getServerTime();
    this.showWait();
    SDKMgr.Ins.sdk.cmd({ type: CmdType.SendPhoneCode, phone }, ({ result }) => {
      const isSent = result === CMD_RESULT.Success;
      // A failed code can be requested again at once.
      if (!isSent) lastSendDt.value = 0;
      PopMgr.Ins.show(isSent ? i18n("验证码已发送") : i18n("验证码发送失败"));
    });
  }

  private bindPhone(): void {
    const phone = this.readPhone();
    if (!phone) return;
    const code = this.ui.input_code.string.trim();
    if (!code) return PopMgr.Ins.show(i18n("请输入验证码"));
    const { playerId } = PlayerModule.Ins.playerInfo!;
    const name = this.ui.input_name.string.trim();
    askHost(HostType.GameCenter, { action: "bind_phone", playerId, name, phone, code }, (text) => {
      const status = readJson(text)?.status;
      if (status !== "ok") return PopMgr.Ins.show(i18n(status ? "验证码错误" : "请求失败，请重试"));
      PlayerInfoProxy.Ins.SureBindPhoneSuccessRequest({ phoneNum: phone });
      this.close();
    });
  }
}

/** Shows the reward for binding the phone, and how to reach customer service. */
@RefClass
export class BindPhonePanelResult extends bind(BasePanel, {
  list_reward: ListView,
  lb_contact: GameLabel,
  btn_confirm: CommonButtonComponent,
}) {
  override skinName = "player/prefabs/bindPhonePanelResult";

  override addEvents(): void {
    this.onPress(this.ui.btn_confirm, this.close);
  }

  override updateView(): void {
    this.ui.list_reward.dataProvider = rewards();
    this.ui.lb_contact.string = i18n("客服QQ：") + String(SDKMgr.Ins.getPerformConfig<unknown>(PerformType.BindPhoneKefu, ""));
  }
}
