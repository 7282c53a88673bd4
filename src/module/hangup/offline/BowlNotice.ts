import { BaseModule } from "@/core/manager/BaseModule";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { Alarm, TimerManager } from "@/core/manager/TimerManager";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { ins } from "@/extension/basecore/state";
import { i18n } from "@/extension/language/i18n";
import { notifications } from "@/platform/notifications";
import { HangUpModule, HangUpModuleEventType } from "../HangUpModule";

class BowlNoticeVo {
  isOn = false;
}

/** Notifies players who want it that the bowl is full, while the game is in the background. */
@MVCRegister
export class BowlNotice extends BaseModule {
  static get Ins(): BowlNotice {
    return ins(BowlNotice);
  }

  private readonly alarm = new Alarm();

  override onEnterGame(): void {
    HangUpModule.Ins.addListener(HangUpModuleEventType.InfoUpdate, this.plan, this);
  }

  get isOn(): boolean {
    return this.cacheData(BowlNoticeVo).isOn;
  }

  /** Turns the notification on or off. The browser may refuse it. */
  async setOn(on: boolean): Promise<void> {
    const isAllowed = on && (await notifications.now.requestPermission());
    if (on && !isAllowed) PopMgr.Ins.show(i18n("请先允许浏览器发送通知"));
    this.cacheData(BowlNoticeVo).isOn = isAllowed;
    this.saveCacheData();
    this.plan();
  }

  private plan(): void {
    this.alarm.stop();
    const { hangUpLGDt = 0, hangUpLimit = 0 } = HangUpModule.Ins.hangupInfo ?? {};
    const fullDt = hangUpLGDt + hangUpLimit;
    if (!this.isOn || fullDt <= TimerManager.Ins.getServerTime()) return;
    this.alarm.set(fullDt, () => notifications.now.show(i18n("狗盆满啦！"), i18n("快回来领取挂机奖励吧")));
  }
}
