import { PopMgr } from "@/core/popMessage/PopMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { ins } from "@/extension/basecore/state";
import { i18n } from "@/extension/language/i18n";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { TriggerGiftsTriggerType_Common_Enum as Trigger } from "@/proxy/proto/CommonProto";
import { ActCodeEnum } from "@/core/constant/ClientEnum";
import type { ActivityContext, AnyRule } from "@/rules/activity";
import {
  festivalPacks, GIFT_TYPE, GiftType, isLive, newRole, type NewRoleRow, nextEnd, noRecharge, passGift, taskGift, type TimedRow, triggeredOf,
  triggerGift,
} from "@/rules/activity/timedOffers";
import { CommonModule } from "../../common/CommonModule";
import { whenHome } from "../../common/homecoming";
import { OnRewardGetOrderType, OrderCommendType } from "../../common/types/OrderCommend";
import { activity, ActivityConfig, type Entry, type Offer, type PageOf } from "../ActivityConfig";
import { ActivityModule, ActivityModuleEventType, activityPorts } from "../ActivityModule";
import { TimedOffer } from "./TimedOffer";

const MODES: Record<GiftType, readonly [mode: string, unit: string]> = {
  [GiftType.TimeGift]: ["", ""],
  [GiftType.PassGift]: ["冒险", "关"],
  [GiftType.ValleyGuardBattleGift]: ["狗神保卫战", "波"],
  [GiftType.AbyssLabyrinthGift]: ["深渊迷宫", "层"],
};

/** Returns the stage that triggered the gift, if its code contains one, or 0. */
const stepOf = ({ id, mode }: TimedRow): number => (Math.floor(id / GIFT_TYPE) === Number(mode) ? id % GIFT_TYPE : 0);

/** Returns the gift that ends last. The goods' id is subtracted, as the server's config expects. */
const latest = (offers: readonly TimedRow[]): TimedRow | undefined =>
  offers.reduce<TimedRow | undefined>((best, one) => (best && best.endDt - best.goods! > one.endDt - one.goods! ? best : one), undefined);

/** Gifts for progress in a game mode. */
@RefClass
export class ActView334 extends TimedOffer {
  override skinName = "activity/prefabs/views/ActView334";

  protected override defaultOffer(offers: readonly TimedRow[]): TimedRow | undefined {
    return latest(offers);
  }

  protected override nameOf({ mode }: TimedRow): string {
    const [name] = MODES[mode!] ?? [];
    return name ? i18n`${i18n(name)}贺礼` : i18n("限时贺礼");
  }

  protected override tabOf(row: TimedRow): string {
    const [name] = MODES[row.mode!] ?? [];
    const step = stepOf(row);
    return name && step ? `${i18n(name)} ${step}` : super.tabOf(row);
  }

  protected override tipOf(row: TimedRow): string {
    const [name, unit] = MODES[row.mode!] ?? [];
    const step = stepOf(row);
    return name && step ? i18n`恭喜通过${i18n(name)}第${step}${i18n(unit)}` : super.tipOf(row);
  }
}

/** Gifts for a player's first days. Shows only the one that it's opened with. */
@RefClass
export class ActView16 extends TimedOffer {
  override skinName = "activity/prefabs/views/ActView16";
  private opened = 0;

  override get offers(): TimedRow[] {
    const offers = super.offers;
    this.opened ||= this.giftCode || (offers[0]?.id ?? 0);
    return offers.filter(({ id }) => id === this.opened);
  }

  override initRunData(data?: { activityCode?: number; giftCode?: number }): void {
    this.opened = 0;
    super.initRunData(data);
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
    const [newest] = data?.uuids ?? [];
    this.giftCode ||= (newest && triggeredOf(this.data).find(({ uuid }) => uuid === newest)?.code) || 0;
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
    if (!this.chosen) PopMgr.Ins.show(i18n("活动已结束"));
    super.close();
  }

  protected override nameOf(): string {
    return ActivityConfig.Ins.getActivityImg(this.code)?.des_title ?? "";
  }

  protected override tabOf({ goods }: TimedRow): string {
    return activityPorts.price(goods!);
  }
}

type Timed = ActivityContext<AnyRule> & { rows: TimedRow[] };
const isOpen = ({ rows }: Timed): boolean => rows.some(isLive);
const getEndDt = ({ rows }: Timed): number => nextEnd(rows);
/** Each gift opens by itself once, or with `isOfRun` once per start of the game. */
const offer = (choose: (offers: readonly TimedRow[]) => TimedRow | undefined, isOfRun = false) => ({ rows }: Timed): Offer | undefined => {
  const next = choose(rows.filter(isLive));
  return next && { once: next.id, isUntilRestart: isOfRun };
};
const timed = { isOpen, getEndDt, offer: offer(([next]) => next) };

/** Opens when a gift arrives during play, but not for gifts that come with the login. */
function taskGifts(view: PageOf<typeof taskGift>): Entry<typeof taskGift> {
  let fresh = 0;
  return {
    ...timed,
    view,
    onDataUpdate({ code, data }, before) {
      const known = before?.giftL.map((gift) => gift.code);
      const gift = known && data.giftL.find((one) => !known.includes(one.code));
      if (gift) fresh = ActivityModule.Ins.isViewHasOpen(code) ? 0 : gift.st;
    },
    /** `fresh` outlasts other updates, as the offer may have to wait. */
    offer: ({ data }) => (data.giftL.some(({ st }) => st === fresh) ? { once: fresh } : undefined),
  };
}

activity(passGift)([Act.PassGift], { getEndDt, view: ActView334, offer: offer(latest, true) });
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

  private readonly uuids = { playerLevel: [] as string[], hero: [] as string[] };

  /** Gifts for a new level follow the reward for it. The others come without a reward, so they are announced here. */
  add(gifts: ReturnType<typeof triggeredOf>): void {
    for (const { uuid, triggerType } of gifts) {
      this.uuids[triggerType === Number(Trigger.TeamLevelUp) ? "playerLevel" : "hero"].push(uuid);
    }
    if (this.uuids.hero.length) ActivityModule.Ins.dispatchEvent(ActivityModuleEventType.SHOW_TRIGGER_GIFT);
  }

  needShowTriggerGifts(): boolean {
    return Object.values(this.uuids).some(({ length }) => length) && ActivityModule.Ins.isOpen(Act.TriggerGifts);
  }

  offer(): void {
    if (this.needShowTriggerGifts()) whenHome(ActView90, this.showTriggerGifts);
  }

  private readonly showTriggerGifts = (): unknown =>
    this.needShowTriggerGifts() && ActivityModule.Ins.openViewByCode(Act.TriggerGifts, { uuids: this.takeAll() });

  /** Returns the unseen gifts, and marks them as seen. */
  takeAll(): string[] {
    const { playerLevel, hero } = this.uuids;
    return [...playerLevel.splice(0), ...hero.splice(0)];
  }
}

activity(triggerGift)([Act.TriggerGifts], {
  isOpen,
  getEndDt,
  view: ActView90,
  onDataUpdate({ data }, before) {
    if (!before) return;
    const known = new Set(triggeredOf(before).map(({ uuid }) => uuid));
    TriggeredGifts.Ins.add(triggeredOf(data).filter(({ uuid }) => !known.has(uuid)));
  },
  onEnterGame() {
    const { Ins } = TriggeredGifts;
    CommonModule.Ins.addOrderCommend(OrderCommendType.OnRewardGet, {
      order: OnRewardGetOrderType.TriggerGifts,
      judgeFunc: () => Ins.needShowTriggerGifts(),
      commendFunc: () => Ins.offer(),
    });
    ActivityModule.Ins.addListener(ActivityModuleEventType.SHOW_TRIGGER_GIFT, () => Ins.offer());
  },
});
