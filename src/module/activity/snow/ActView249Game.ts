import { PopMgr } from "@/core/popMessage/PopMgr";
import { UIMgr } from "@/core/manager/UIMgr";
import { Json } from "@/extension/basecore/Json";
import { ins } from "@/extension/basecore/state";
import { i18n } from "@/extension/language/i18n";
import { Outcome } from "@/extension/socket/Asked";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { FULL, landOf, LANDS, snowman, type SnowmanData } from "@/rules/activity/snowman";
import type { IEntityDataLoader } from "../../common/entites/entities";
import { EntityDataLoader } from "../../common/entites/EntityDataLoader";
import { EntityDataParser } from "../../common/entites/EntityDataParser";
import { ActivityModule } from "../ActivityModule";

/** Seconds in which one sees the snowman who has earned the field's reward, how the field cheers, and how its new level is celebrated. */
export const [SEEN, CHEER, FEAST] = [1.1, 0.9, 3.6];
/** Seconds between two deeds of the automatic mode. */
const PAUSE = 0.8;

/** The field plays by itself, also behind another tab, until its window closes. */
export class ActView249Game {
  static get Ins(): ActView249Game {
    return ins(ActView249Game);
  }

  isOpenAuto = false;
  private timer = 0;
  /** The page shows what a throw has brought. */
  onFound = (_land: number, _things: readonly IEntityDataLoader[]): void => {};

  start(): void {
    if (!this.isOpenAuto) UIMgr.Ins.whenClosed("ActEntranceView", () => this.stop());
    this.isOpenAuto = true;
    TimeMgr.Ins.remove(this.timer);
    this.next();
  }

  stop(): void {
    this.isOpenAuto = false;
    TimeMgr.Ins.remove(this.timer);
  }

  /** A full pile becomes a snowman; else snow goes to the land that is ahead of the others. */
  private next(): void {
    const seen = ActivityModule.Ins.seen(Act.BeachDiaoBao, snowman);
    const price = seen?.rows.find(({ isTry }) => isTry)?.costs;
    if (!this.isOpenAuto || !price) return this.stop();
    const lands = Array.from({ length: LANDS }, (_, i) => landOf(seen.data, i + 1));
    const [land, pile] = lands.sort((a, b) => b[2] - a[2] || b[1] - a[1] || a[0] - b[0])[0]!;
    if (pile < FULL && !EntityDataLoader.Ins.checkEnough(price)) {
      PopMgr.Ins.show(i18n("道具不足，自动模式已停止"));
      return this.stop();
    }
    const jsonArgs = JSON.stringify({ id: pile < FULL ? 1 : 2, land });
    const { placeLevel = 1 } = seen.data;
    let pause = PAUSE;
    ActivityModule.Ins.doCommonOperation({ code: Act.BeachDiaoBao, jsonArgs }, undefined, ({ clientReward, info }) => {
      const { placeLevel: risen = 1 } = (Json.parse(info) ?? {}) as SnowmanData;
      if (risen > placeLevel) pause += SEEN + CHEER + FEAST;
      const reward = EntityDataParser.Ins.takeReward(clientReward);
      this.onFound(land, [...reward.rewardList.entites]);
      reward.handleClientReward();
    }).ended((outcome) => {
      if (outcome !== Outcome.Reply) return this.stop();
      // Who has stopped and begun again meanwhile goes on once.
      TimeMgr.Ins.remove(this.timer);
      this.timer = TimeMgr.Ins.callLater(pause, () => this.next());
    });
  }
}
