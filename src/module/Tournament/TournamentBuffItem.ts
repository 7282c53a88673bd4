import { Countdown, TimerComponent } from "@/component/ui/TimerComponent";
import { TimerManager } from "@/core/manager/TimerManager";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameButton } from "@/extension/game/GameButton";
import { GameSpine } from "@/extension/game/GameSpine";
import { GameSprite } from "@/extension/game/GameSprite";
import { showOnce } from "@/extension/game/playOnce";
import { bind } from "@/extension/view/ResBase";
import { TournamentModule, TournamentModuleEventType } from "./TournamentModule";

const SECONDS_BETWEEN_TAPS = 1;

/** A buff of the race, with its end time and a callback for that. */
export interface TournamentBuff {
  buffid: number;
  icon: string;
  buffDes: string;
  timeout?: number;
  buffEndFun: () => void;
}

/** A buff's icon. A tap shows its description on the race's screen. */
@RefClass
export class TournamentBuffItem extends bind(BaseComponent<TournamentBuff>, {
  Buff: GameButton,
  Buff_Icon: GameSprite,
  re_Time: TimerComponent,
  clickSpine: GameSpine,
}) {
  private lastTapDt = 0;

  override onEnable(): void {
    this.onPress(this.ui.Buff, () => {
      const now = TimerManager.Ins.getServerTime();
      if (now - this.lastTapDt <= SECONDS_BETWEEN_TAPS) return;
      this.lastTapDt = now;
      this.undo(showOnce(this.ui.clickSpine, "ui_jbs_dj"));
      TournamentModule.Ins.dispatchEvent(TournamentModuleEventType.buffBtnTip, this.data.buffDes);
    });
  }

  override setData(buff: TournamentBuff): void {
    super.setData(buff);
    const { Buff_Icon, re_Time, clickSpine } = this.ui;
    clickSpine.node.active = false;
    Buff_Icon.source = buff.icon;
    const remainingSeconds = (buff.timeout ?? 0) - TimerManager.Ins.getServerTime();
    re_Time.node.active = remainingSeconds > 0;
    if (remainingSeconds > 0) re_Time.setLeftTime(remainingSeconds, buff.buffEndFun, undefined, Countdown.DaysAndHours);
  }
}
