import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { HeroDynamicModel } from "@/component/ui/HeroDynamicModel";
import { ListItemRenderComponent } from "@/component/ui/list/ListItemRenderComponent";
import { ListView } from "@/component/ui/list/ListView";
import { TimerComponent } from "@/component/ui/TimerComponent";
import { ItemLO } from "@/config/item";
import type { Triple } from "@/config/table";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { TimerManager } from "@/core/manager/TimerManager";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { UserCacheMgr } from "@/core/userCache/UserCacheMgr";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { ZoneType } from "@/core/utils/ZoneConfig";
import { ZoneUtils } from "@/core/utils/ZoneUtils";
import { Node } from "@/engine/Node";
import { parseTextColor } from "@/engine/richText";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { MathUtils } from "@/extension/utils/MathUtils";
import { bind } from "@/extension/view/ResBase";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { firstRecharge, type FirstRechargeRow } from "@/rules/activity/firstRecharge";
import { REWARD_STATUS as Status } from "@/rules/rewardStatus";
import { DAY } from "@/rules/serverZone";
import { HeroModule } from "../../hero/HeroModule";
import { activity } from "../ActivityConfig";
import { activityPorts } from "../ActivityModule";
import type { RewardCell } from "../ActView417Comp";
import { ActivityBasePanel } from "../base/ActivityBasePanel";
import { playOpening, skinOfZone } from "./opening";

interface DayRow {
  day: number;
  rewards: readonly Triple[];
  isReceive: boolean;
  isCanReceive: boolean;
  claim(): void;
}

const ROW_BACKGROUND = "activity/new_ui/345/auto/sc_img_ditiao";
/** Cache key of the first visit's time. */
const FIRST_VISIT = "show345DT";
const COUNTDOWN_SECONDS = 3 * DAY;
/** Hero shown if the purchase includes none. */
const HOST = 41000101;

/** A day's rewards. */
@RefClass
export class ActView345Comp extends bind(ListItemRenderComponent<DayRow>, {
  item_bg: GameSprite, item_title: GameLabel, reward_list: ListView, item_receive: Node, btn_get: CommonButtonComponent,
}) {
  override onEnable(): void {
    super.onEnable();
    this.onPress(this.ui.btn_get, () => this.data.claim());
  }

  override setData(row: DayRow): void {
    super.setData(row);
    const { item_bg, item_title, reward_list, item_receive, btn_get } = this.ui;
    const { day, rewards, isReceive, isCanReceive } = row;
    const isDue = isCanReceive && !isReceive;
    item_bg.source = ROW_BACKGROUND + (isDue ? 2 : 1);
    item_title.string = i18n`第${MathUtils.formatNumToCharacter(day)}天领取`;
    const plainColor = isReceive ? "#D0BDEE" : "#FFD570";
    item_title.node.color = parseTextColor(isDue ? "#FFFFFF" : plainColor)!;
    item_receive.active = isReceive;
    btn_get.node.active = isDue;
    reward_list.dataProvider = rewards.map((reward): RewardCell => ({ rewards: reward, isEffect: isDue, isGray: isReceive }));
  }
}

/** The first purchase, with rewards for three days. */
@RefClass
export class ActView345 extends bind(ActivityBasePanel<typeof firstRecharge>, {
  heroDynamicModel: HeroDynamicModel, rewards_list: ListView, buyBtn: CommonButtonComponent, hint_title: Node,
  showcase: Node, img_showcase: GameSprite, lb_cd: TimerComponent, lb_offer: GameLabel,
  topSpine1: GameSpine, topSpine2: GameSpine, topSpine3: Node, topSpine4: Node,
}) {
  override skinName = `activity/prefabs/views/345/ActView345_${skinOfZone()}`;
  override isClickMaskerToClose = false;

  override addEvents(): void {
    super.addEvents();
    playOpening(this.ui);
    this.countDown();
    this.onPress(this.ui.buyBtn, this._onTouchBuyHandler);
  }

  /** In some regions a countdown starts with the first visit. The offer outlasts it. */
  private countDown(): void {
    const { lb_cd } = this.ui;
    const now = TimerManager.Ins.getServerTime();
    const firstVisit = UserCacheMgr.Ins.getBaseTypeData<number>(FIRST_VISIT) ?? now;
    const remainingSeconds = firstVisit + COUNTDOWN_SECONDS - now;
    lb_cd.node.active = [ZoneType.SEA, ZoneType.EN].includes(ZoneUtils.Ins.area) && remainingSeconds > 0;
    if (!lb_cd.node.active) return;
    UserCacheMgr.Ins.saveBaseTypeData(FIRST_VISIT, firstVisit);
    lb_cd.decorate = (time) => i18n`${time}后消失`;
    lb_cd.setLeftTime(remainingSeconds, () => lb_cd.hideNode());
  }

  private get order(): FirstRechargeRow {
    return this.rows.find(({ goods }) => goods)!;
  }

  override draw(): void {
    const rewards = this.rows.flatMap((row) => row.rewards ?? []);
    const [, hero] = rewards.find(([type]) => type === Number(Entity.EEntityTypeHero)) ?? [];
    this.ui.heroDynamicModel.code = hero ?? HOST;
    this.ui.lb_offer.string = hero ? i18n`${HeroModule.Ins.getHeroNameFromCode(hero) ?? ""}马上加入` : "";
    this.ui.rewards_list.dataProvider = this.getRewardsList();
    this.updateBuyBtn();
    this._up_tw_hint_title();
  }

  getRewardsList(): DayRow[] {
    const { showcase, img_showcase } = this.ui;
    const [, item = 0] = this.config.shown ?? [];
    const icon = ItemLO.get(item)?.icon;
    showcase.active = !!icon;
    if (icon) img_showcase.source = ResPathUtils.getShuzhiPath(icon);
    return this.rows.flatMap((row): DayRow[] => {
      const { day, rewards = [], status } = row;
      if (!day) return [];
      const isReceive = status === Status.RECEIVED;
      return [{ day, rewards, isReceive, isCanReceive: isReceive || status === Status.AVAILABLE, claim: () => this.claim(row) }];
    });
  }

  updateBuyBtn(): void {
    const { buyBtn } = this.ui;
    const price = activityPorts.price(this.order.goods!);
    buyBtn.color = this.data.lDt ? BTN_COLOR.GRAY : BTN_COLOR.YELLOW;
    if (this.data.lDt) buyBtn.string = i18n("已购买");
    else if (price) buyBtn.string = price;
    else PopMgr.Ins.show(i18n("找不到商品信息"));
  }

  _onTouchBuyHandler(): void {
    if (this.data.lDt) PopMgr.Ins.show(i18n("已购买"));
    // The order always has the id 1, and carries the config's rewards unchanged.
    else this.buy({ ...this.order, id: 1, rewards: this.config.entries as unknown as Triple[] });
  }

  _up_tw_hint_title(): void {
    this.ui.hint_title.active = !this.data.lDt;
  }
}

activity(firstRecharge)([Act.Newfirstrecharge], {
  view: ActView345,
  isOpen: ({ data: { oneisget, twoisget, threeisget } }) => !(oneisget && twoisget && threeisget),
  offer: () => ({ once: "day" }),
});
