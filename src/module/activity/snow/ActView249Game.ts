import { PopMgr } from "@/core/popMessage/PopMgr";
import { UIMgr } from "@/core/manager/UIMgr";
import { ins } from "@/extension/basecore/state";
import { i18n } from "@/extension/language/i18n";
import { Outcome } from "@/extension/socket/SentRequest";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { UILayerType } from "@/extension/view/ViewEnums";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { FULL, landOf, LANDS, Operation, snowman } from "@/rules/activity/snowman";
import type { IEntityDataLoader } from "../../common/entites/entities";
import { EntityDataLoader } from "../../common/entites/EntityDataLoader";
import { EntityDataParser } from "../../common/entites/EntityDataParser";
import { ActivityModule } from "../ActivityModule";

/** Seconds to look at the finished snowman, for the field's cheers, and to celebrate its new level. */
export const SECONDS = { look: 1.1, cheer: 0.9, feast: 3.6 };
/** Seconds between two actions of the automatic mode. */
const PAUSE_SECONDS = 0.8;

/** The automatic mode. It also runs behind another tab, until the activities' window closes. */
export class ActView249Game {
  static get Ins(): ActView249Game {
    return ins(ActView249Game);
  }

  isOpenAuto = false;
  private timer = 0;
  /** The field's level at the last step. */
  private previousLevel = Infinity;
  /** Set by the page, to show what a throw or a finished snowman has brought. */
  onGain = (_land: number, _operation: Operation, _things: readonly IEntityDataLoader[]): void => {};

  start(): void {
    if (!this.isOpenAuto) UIMgr.Ins.whenClosed("ActEntranceView", () => this.stop());
    this.isOpenAuto = true;
    this.previousLevel = Infinity;
    TimeMgr.Ins.remove(this.timer);
    this.next();
  }

  stop(): void {
    this.isOpenAuto = false;
    TimeMgr.Ins.remove(this.timer);
  }

  /** Makes a snowman of a full pile; else throws snow on the most advanced land. */
  private next(): void {
    const context = ActivityModule.Ins.contextOf(Act.BeachDiaoBao, snowman);
    const price = context?.rows.find(({ isTry }) => isTry)?.costs;
    if (!this.isOpenAuto || !price) return this.stop();
    const hasRisen = context.data.placeLevel > this.previousLevel;
    this.previousLevel = context.data.placeLevel;
    if (hasRisen) return this.goOn(SECONDS.look + SECONDS.cheer + SECONDS.feast);
    // Behind the window, or under the dark screen that saves power, the pop-up doesn't close by itself.
    const isBehind = UIMgr.Ins.getTopView(UILayerType.View)?.name === "ActEntranceView" || UIMgr.Ins.isOpen("PowerSaveDescView");
    if (UIMgr.Ins.isOpen("CommonRewardView") && !isBehind) return this.goOn(PAUSE_SECONDS);
    const lands = Array.from({ length: LANDS }, (_, i) => landOf(context.data, i + 1));
    const { id: land, snow } = lands.sort((a, b) => b.level - a.level || b.snow - a.snow || a.id - b.id)[0]!;
    if (snow < FULL && !EntityDataLoader.Ins.checkEnough(price)) {
      PopMgr.Ins.show(i18n("道具不足，自动模式已停止"));
      return this.stop();
    }
    const id = snow < FULL ? Operation.Throw : Operation.Build;
    const jsonArgs = JSON.stringify({ id, land });
    ActivityModule.Ins.doCommonOperation({ code: Act.BeachDiaoBao, jsonArgs }, undefined, ({ clientReward }) => {
      const reward = EntityDataParser.Ins.takeReward(clientReward);
      this.onGain(land, id, [...reward.rewardList.entites]);
      reward.handleClientReward();
    }).whenEnded((outcome) => {
      if (outcome === Outcome.Reply) this.goOn(PAUSE_SECONDS);
      else this.stop();
    });
  }

  private goOn(pauseSeconds: number): void {
    // Stopping and starting again meanwhile must not leave two timers.
    TimeMgr.Ins.remove(this.timer);
    this.timer = TimeMgr.Ins.callLater(pauseSeconds, () => this.next());
  }
}
