import { Countdown, TimerComponent } from "@/component/ui/TimerComponent";
import { TimerManager } from "@/core/manager/TimerManager";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameButton } from "@/extension/game/GameButton";
import { GameSprite } from "@/extension/game/GameSprite";
import { bind } from "@/extension/view/ResBase";
import { TournamentModule, TournamentModuleEventType } from "./TournamentModule";

/** A buff of the race with its end, and what is to happen then. */
export interface TournamentBuff {
  buffid: number;
  icon: string;
  buffDes: string;
  timeout?: number;
  buffEndFun: () => void;
}

/** A tap has the race's screen tell what the buff does. */
@RefClass
export class TournamentBuffItem extends bind(BaseComponent<TournamentBuff>, {
  Buff: GameButton,
  Buff_Icon: GameSprite,
  re_Time: TimerComponent,
}) {
  override onEnable(): void {
    this.onPress(this.ui.Buff, () => TournamentModule.Ins.dispatchEvent(TournamentModuleEventType.buffBtnTip, this.data.buffDes));
  }

  override setData(buff: TournamentBuff): void {
    super.setData(buff);
    const { Buff_Icon, re_Time } = this.ui;
    Buff_Icon.source = buff.icon;
    const left = (buff.timeout ?? 0) - TimerManager.Ins.getServerTime();
    re_Time.node.active = left > 0;
    if (left > 0) re_Time.setLeftTime(left, buff.buffEndFun, undefined, Countdown.DaysAndHours);
  }
}
