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
    const isKorea = ZoneUtils.Ins.area === ZoneType.KR;
    btn_img.node.active = !!(isKorea ? lounge : forum);
    this.onPress(btn_retry, this.retry);
    this.onPress(btn_img, () => {
      if (isKorea) openPage(lounge, "sdk");
      else whenGameLoaded(() => loginPorts.community());
    });
  }

  override updateView({ openTime } = AgentMgr.Ins.serverOpenInfo): void {
    const date = new Date(toDeviceCalendar(openTime) * 1000);
    this.ui.lb_content.string = i18n`${date.getFullYear()}年${date.getMonth() + 1}月${date.getDate()}日${date.getHours()}点`;
    this.countDown();
  }

  private get secondsSinceTap(): number {
    return (Date.now() - lastTapTime.value) / 1000;
  }

  private countDown(): void {
    let remaining = this.secondsSinceTap > this._cd ? 0 : this._cd - Math.floor(this.secondsSinceTap);
    const show = (): void => {
      this.ui.lb_tips.string = remaining > 0 ? i18n`进入游戏失败，请稍后重试(${remaining}秒)` : i18n("点击空白区域进入游戏");
    };
    show();
    if (!remaining) return;
    const stop = this.every(1, () => {
      remaining--;
      show();
      if (!remaining) stop();
    });
  }

  private retry(): void {
    if (this.secondsSinceTap <= this._cd) return PopMgr.Ins.show(i18n("点击频繁， 请稍后重试"));
    lastTapTime.value = Date.now();
    AgentMgr.Ins.getServerList();
    this.close();
  }
}
