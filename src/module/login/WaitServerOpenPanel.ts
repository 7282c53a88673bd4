import { AgentMgr } from "@/core/agent/AgentMgr";
import { whenGameLoaded } from "@/core/agent/gameCode";
import { toDeviceCalendar } from "@/rules/serverZone";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { openPage } from "@/core/utils/openPage";
import { ZoneType } from "@/core/utils/ZoneConfig";
import { ZoneUtils } from "@/core/utils/ZoneUtils";
import { BasePanel } from "@/core/view/BasePanel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { State } from "@/extension/basecore/state";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { host } from "@/platform/host";
import { loginPorts } from "./loginPorts";

/** When the player last asked whether the server is open. */
const lastTapTime = new State(() => 0);

const elements = { lb_content: GameLabel, lb_tips: GameLabel, btn_retry: GameButton, btn_img: GameButton };

/** Shown while the chosen server isn't open yet. Closing it lets the player choose another one. */
@RefClass
export class WaitServerOpenPanel extends bind(BasePanel, elements) {
  static override readonly demo = { openTime: Date.UTC(2030, 0, 1, 2) / 1000 };
  override skinName = "login/prefabs/view/login/waitServerOpenPanel";
  override isClickMaskerToClose = false;
  /** Seconds between two tries. */
  private readonly _cd = 5;

  override addEvents(): void {
    const { btn_retry, btn_img } = this.ui;
    const { lounge, forum } = host.now.agent?.pages ?? {};
    const korean = ZoneUtils.Ins.area === ZoneType.KR;
    btn_img.node.active = !!(korean ? lounge : forum);
    this.onPress(btn_retry, this.retry);
    const visit = (): void => (korean ? openPage(lounge, "sdk") : whenGameLoaded(() => loginPorts.community()));
    this.onPress(btn_img, visit);
  }

  override updateView({ openTime } = AgentMgr.Ins.serverOpenInfo): void {
    const opens = new Date(toDeviceCalendar(openTime) * 1000);
    this.ui.lb_content.string = i18n`${opens.getFullYear()}年${opens.getMonth() + 1}月${opens.getDate()}日${opens.getHours()}点`;
    this.countDown();
  }

  private get sinceTap(): number {
    return (Date.now() - lastTapTime.value) / 1000;
  }

  private countDown(): void {
    let left = this.sinceTap > this._cd ? 0 : this._cd - Math.floor(this.sinceTap);
    const show = (): void => {
      this.ui.lb_tips.string = left > 0 ? i18n`进入游戏失败，请稍后重试(${left}秒)` : i18n("点击空白区域进入游戏");
    };
    show();
    if (!left) return;
    const stop = this.every(1, () => {
      left--;
      show();
      if (!left) stop();
    });
  }

  private retry(): void {
    if (this.sinceTap <= this._cd) return PopMgr.Ins.show(i18n("点击频繁， 请稍后重试"));
    lastTapTime.value = Date.now();
    AgentMgr.Ins.getServerList();
    this.close();
  }
}
