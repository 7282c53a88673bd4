import { PopMgr } from "@/core/popMessage/PopMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { ins } from "@/extension/basecore/state";
import { i18n } from "@/extension/language/i18n";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { TriggerGiftsTriggerType_Common_Enum as Trigger } from "@/proxy/proto/CommonProto";
import { ActCodeEnum } from "@/core/constant/ClientEnum";
import type { ActivityContext, AnyRule } from "@/rules/activity";
import {
  CODES_PER_TYPE, festivalPacks, GiftType, isLive, newRole, type NewRoleRow, nextEnd, noRecharge, passGift, taskGift, type TimedRow,
  triggeredOf, triggerGift,
} from "@/rules/activity/timedOffers";
import { CommonModule } from "../../common/CommonModule";
import { whenHome } from "../../common/homecoming";
import { OnRewardGetOrderType, OrderCommendType } from "../../common/types/OrderCommend";
import { activity, ActivityConfig, type Entry, type Offer, type PageOf } from "../ActivityConfig";
import { ActivityModule, ActivityModuleEventType, activityPorts } from "../ActivityModule";
import { TimedOffer } from "./TimedOffer";

/** Names of the game modes, and of their stages. */
const MODES: Readonly<Record<GiftType, { readonly name: string; readonly unit: string }>> = {
  [GiftType.TimeGift]: { name: "", unit: "" },
  [GiftType.PassGift]: { name: "冒险", unit: "关" },
  [GiftType.ValleyGuardBattleGift]: { name: "狗神保卫战", unit: "波" },
  [GiftType.AbyssLabyrinthGift]: { name: "深渊迷宫", unit: "层" },
};
const NO_MODE = MODES[GiftType.TimeGift];

/** Returns the names for the mode that triggered a gift. Servers may know other modes. */
const modeOf = ({ mode = GiftType.TimeGift }: TimedRow): typeof NO_MODE => MODES[mode] ?? NO_MODE;

/** Returns the stage that triggered the gift, if its code contains one, or 0. */
const stageOf = ({ id, mode }: TimedRow): number => (Math.floor(id / CODES_PER_TYPE) === Number(mode) ? id % CODES_PER_TYPE : 0);

/** Returns the gift that began last. Its `goods` also is its length in seconds: the settings have one number for both. */
function newest(offers: readonly TimedRow[]): TimedRow | undefined {
  const startOf = ({ endDt, goods: length = 0 }: TimedRow): number => endDt - length;
  const lastStart = Math.max(...offers.map(startOf));
  return offers.findLast((offer) => startOf(offer) === lastStart);
}

/** Gifts for progress in a game mode. */
@RefClass
export class ActView334 extends TimedOffer {
  override skinName = "activity/prefabs/views/ActView334";

  protected override defaultOffer(offers: readonly TimedRow[]): TimedRow | undefined {
    return newest(offers);
  }

  protected override nameOf(row: TimedRow): string {
    const { name } = modeOf(row);
    return name ? i18n`${i18n(name)}贺礼` : i18n("限时贺礼");
  }

  protected override tabOf(row: TimedRow): string {
    const { name } = modeOf(row);
    const stage = stageOf(row);
    return name && stage ? `${i18n(name)} ${stage}` : super.tabOf(row);
  }

  protected override tipOf(row: TimedRow): string {
    const { name, unit } = modeOf(row);
    const stage = stageOf(row);
    return name && stage ? i18n`恭喜通过${i18n(name)}第${stage}${i18n(unit)}` : super.tipOf(row);
  }
}

/** Gifts for a player's first days. Shows only the one that it's opened with. */
@RefClass
export class ActView16 extends TimedOffer {
  override skinName = "activity/prefabs/views/ActView16";
  private openedId = 0;

  override get offers(): TimedRow[] {
    return super.offers.filter(({ id }) => id === this.openedId);
  }

  override initRunData(data?: { activityCode?: number; giftCode?: number }): void {
    this.openedId = 0;
    super.initRunData(data);
  }

  override draw(): void {
    this.openedId ||= this.giftCode || (super.offers[0]?.id ?? 0);
    super.draw();
  }

  protected override drawOffer(row: TimedRow): void {
    super.drawOffer(row);
    this.ui.img_bg.source = `activity/new_ui/16/${(row as NewRoleRow).picture}`;
  }

  protected override tipOf({ goods }: TimedRow): string {
    const price = activityPorts.price(goods!);
    return price && i18n`现特惠${`<color=#ffe682>${price}</color>`}获得`;
  }
}

/** Gifts for tasks. */
@RefClass
export class ActView44 extends TimedOffer {
  override skinName: string = "activity/prefabs/views/ActView44";

  protected override nameOf(row: TimedRow): string {
    return row.title ? super.nameOf(row) : (ActivityConfig.Ins.getActivityImg(this.code)?.des_title ?? "");
  }

  protected override tabOf(row: TimedRow): string {
    return row.title ? super.tabOf(row) : activityPorts.price(row.goods!);
  }
}

@RefClass
export class ActView7044 extends ActView44 {
  override skinName = "activity/prefabs/views/ActView7044";
}

/** Gifts for growth, offered after the rewards that triggered them. */
@RefClass
export class ActView90 extends TimedOffer {
  override skinName = "activity/prefabs/views/ActView90";

  override initRunData(data?: { activityCode?: number; giftCode?: number; uuids?: readonly string[] }): void {
    super.initRunData(data);
    const [newestUuid] = data?.uuids ?? [];
    if (newestUuid && !this.giftCode) this.giftCode = triggeredOf(this.data).find(({ uuid }) => uuid === newestUuid)?.code ?? 0;
    TriggeredGifts.Ins.takeAll();
  }
}

/** Gifts for players who haven't paid. */
@RefClass
export class ActView32 extends TimedOffer {
  override skinName = "activity/prefabs/views/ActView32";
}

/** Gifts during a festival. */
@RefClass
export class ActView1016 extends TimedOffer {
  override close(): void {
    if (!this.shownOffer) PopMgr.Ins.show(i18n("活动已结束"));
    super.close();
  }

  protected override nameOf(): string {
    return ActivityConfig.Ins.getActivityImg(this.code)?.des_title ?? "";
  }

  protected override tabOf({ goods }: TimedRow): string {
    return activityPorts.price(goods!);
  }
}

type Context = ActivityContext<AnyRule> & { rows: TimedRow[] };
const isOpen = ({ rows }: Context): boolean => rows.some(isLive);
const getEndDt = ({ rows }: Context): number => nextEnd(rows);

/** Entry of a page that opens by itself once for each gift. */
const timed = {
  isOpen,
  getEndDt,
  offer({ rows }: Context): Offer | undefined {
    const gift = rows.find(isLive);
    return gift && { once: gift.id };
  },
};

/** Opens when a gift arrives during play, but not for gifts that come with the login. */
function taskGifts(view: PageOf<typeof taskGift>): Entry<typeof taskGift> {
  /** When the last new gift was triggered; 0 if the player has seen it. It outlasts other updates, as the offer may have to wait. */
  let newGiftDt = 0;
  return {
    ...timed,
    view,
    onDataUpdate({ code, data }, previousData) {
      if (!previousData) return;
      const knownCodes = previousData.giftL.map((gift) => gift.code);
      const newGift = data.giftL.find((gift) => !knownCodes.includes(gift.code));
      if (!newGift) return;
      const isSeen = ActivityModule.Ins.isViewHasOpen(code);
      newGiftDt = isSeen ? 0 : newGift.st;
    },
    offer: ({ data }) => (data.giftL.some(({ st }) => st === newGiftDt) ? { once: newGiftDt } : undefined),
  };
}

activity(passGift)([Act.PassGift], {
  getEndDt,
  view: ActView334,
  offer({ rows }) {
    const gift = newest(rows.filter(isLive));
    return gift && { once: gift.id, isUntilRestart: true };
  },
});
activity(newRole)([Act.NewRole], { ...timed, view: ActView16 });
activity(taskGift)([Act.CommonTaskGift], taskGifts(ActView44));
activity(taskGift)([ActCodeEnum.Act7044], taskGifts(ActView7044));
activity(noRecharge)([Act.NoRechargeGift], { ...timed, view: ActView32 });
activity(festivalPacks)([Act.NewRole1016, Act.LanternNewRole], { isOpen, view: ActView1016 });

/** Newly triggered gifts that the player hasn't seen. Those for the player's level come first. */
class TriggeredGifts {
  static get Ins(): TriggeredGifts {
    return ins(TriggeredGifts);
  }

  private readonly levelUuids: string[] = [];
  private readonly heroUuids: string[] = [];

  /** Gifts for a new level follow the reward for it. The others come without a reward, so they are announced here. */
  add(gifts: ReturnType<typeof triggeredOf>): void {
    for (const { uuid, triggerType } of gifts) {
      const isForLevel = triggerType === Number(Trigger.TeamLevelUp);
      (isForLevel ? this.levelUuids : this.heroUuids).push(uuid);
    }
    if (this.heroUuids.length) ActivityModule.Ins.dispatchEvent(ActivityModuleEventType.SHOW_TRIGGER_GIFT);
  }

  needShowTriggerGifts(): boolean {
    const hasGifts = this.levelUuids.length > 0 || this.heroUuids.length > 0;
    return hasGifts && ActivityModule.Ins.isOpen(Act.TriggerGifts);
  }

  offer(): void {
    if (this.needShowTriggerGifts()) whenHome(ActView90, this.showTriggerGifts);
  }

  /** Returns whether there was still a gift to show. */
  private readonly showTriggerGifts = (): boolean => {
    if (!this.needShowTriggerGifts()) return false;
    ActivityModule.Ins.openViewByCode(Act.TriggerGifts, { uuids: this.takeAll() });
    return true;
  };

  /** Returns the unseen gifts, and marks them as seen. */
  takeAll(): string[] {
    return [...this.levelUuids.splice(0), ...this.heroUuids.splice(0)];
  }
}

activity(triggerGift)([Act.TriggerGifts], {
  isOpen,
  getEndDt,
  view: ActView90,
  onDataUpdate({ data }, previousData) {
    if (!previousData) return;
    const knownUuids = new Set(triggeredOf(previousData).map(({ uuid }) => uuid));
    TriggeredGifts.Ins.add(triggeredOf(data).filter(({ uuid }) => !knownUuids.has(uuid)));
  },
  onEnterGame() {
    const triggeredGifts = TriggeredGifts.Ins;
    CommonModule.Ins.addOrderCommend(OrderCommendType.OnRewardGet, {
      order: OnRewardGetOrderType.TriggerGifts,
      judgeFunc: () => triggeredGifts.needShowTriggerGifts(),
      commendFunc: () => triggeredGifts.offer(),
    });
    ActivityModule.Ins.addListener(ActivityModuleEventType.SHOW_TRIGGER_GIFT, () => triggeredGifts.offer());
  },
});
