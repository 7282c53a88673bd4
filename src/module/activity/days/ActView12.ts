import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { HeroDynamicModel } from "@/component/ui/HeroDynamicModel";
import { BaseItem } from "@/component/ui/item/BaseItem";
import { ListView } from "@/component/ui/list/ListView";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { ActCodeEnum } from "@/core/constant/ClientEnum";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { UIUtils } from "@/core/utils/UIUtils";
import { ZoneType } from "@/core/utils/ZoneConfig";
import { ZoneUtils } from "@/core/utils/ZoneUtils";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { MathUtils } from "@/extension/utils/MathUtils";
import { bind } from "@/extension/view/ResBase";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import type { IEntityData } from "../../common/entites/BaseEntityDataLoader";
import { type ActivityContext, isClaimable } from "@/rules/activity";
import { tasks } from "@/rules/activity/tasks";
import { REWARD_STATUS as Status } from "@/rules/rewardStatus";
import { activity, type Offer } from "../ActivityConfig";
import { ActivityBasePanel } from "../base/ActivityBasePanel";
import { showRowButton } from "../rowButton";

const UI = "activity/new_ui/12/ui/";
const LAST_DAY = 7;

interface Day {
  isBig: boolean;
  day: number;
  itemData: IEntityData | null;
  status: Status;
  bgSource: string;
}

/** A day of the week; the last one is as wide as two. */
@RefClass
export class ActView12Component extends bind(BaseComponent<Day>, {
  normal: Node, special: Node, bg: GameSprite, bg_special: GameSprite, light: GameSpine, light_special: GameSpine,
  lb_day: GameLabel, vo: BaseItem, received: Node, content: Node,
}) {
  override setData(day: Day): void {
    super.setData(day);
    const { normal, special, bg, bg_special, light, light_special, lb_day, vo, received, content } = this.ui;
    const isReady = day.status === Status.AVAILABLE;
    normal.active = !day.isBig;
    special.active = day.isBig;
    bg.source = bg_special.source = day.bgSource;
    light.node.active = light_special.node.active = isReady;
    content.x = day.isBig ? special.x : 0;
    lb_day.string = i18n`第${MathUtils.formatNumToCharacter(day.day)}天`;
    vo.data = day.itemData;
    received.active = day.status === Status.RECEIVED;
    for (const node of [bg.node, bg_special.node, vo.node]) UIUtils.setBlack(node, received.active, 0.6);
  }
}

/** A reward for each day of a player's first week. */
@RefClass
export class ActView12 extends bind(ActivityBasePanel<typeof tasks>, {
  img_bg: GameSprite, HeroDynamicModel, rewardList: ListView, btn_get: CommonButtonComponent,
}) {
  /** Background of a small day that can't be claimed yet. */
  protected readonly plain: string = "qrqd_img_wpk1";

  protected get pageBackground(): string {
    return `qrqd_img_dik${ZoneUtils.Ins.area === ZoneType.EN ? "_en" : ""}`;
  }

  override addEvents(): void {
    super.addEvents();
    this.ui.img_bg.source = `activity/new_ui/12/${this.pageBackground}`;
    this.onPress(this.ui.btn_get, () => {
      if (this._getCanGetDays().length) this.claim();
      else PopMgr.Ins.show(i18n("暂无可领取奖励"));
    });
  }

  _getCanGetDays(): number[] {
    return this.rows.filter(isClaimable).map(({ id }) => id);
  }

  override draw(): void {
    const { rows, config: { tasks } } = this;
    const days = tasks.map(({ target: day, rewards }, i): Day => {
      const { status } = rows[i]!;
      const isBig = day === LAST_DAY;
      const isReady = status === Status.AVAILABLE;
      const bigBackground = isReady ? "qrqd_img_wpk4" : "qrqd_img_wpk3";
      const smallBackground = isReady ? "qrqd_img_wpk2" : this.plain;
      const bgSource = UI + (isBig ? bigBackground : smallBackground);
      return { isBig, day, status, itemData: GeneralConfig.entityOf(rewards[0]) ?? null, bgSource };
    });
    this.ui.rewardList.dataProvider = days.sort((a, b) => a.day - b.day);
    // Shows the hero who is the last day's reward.
    const { type, code = 0 } = days.at(-1)?.itemData ?? {};
    if (type === Entity.EEntityTypeHero) this.ui.HeroDynamicModel.code = code;
    // If no day can be claimed, the first one has been, and the button says so.
    showRowButton(this.ui.btn_get, rows.find(isClaimable) ?? rows[0]!);
  }
}

/** The autumn version. */
@RefClass
export class ActView8010 extends bind(ActView12, { festive: GameSpine }) {
  override skinName = "activity/prefabs/views/ActView8010";
  protected override readonly plain = "zqqd_img_wpk1";

  protected override get pageBackground(): string {
    return "zhongqiu";
  }

  override init(root: Node): void {
    super.init(root);
    this.ui.HeroDynamicModel.node.active = false;
  }
}

/** Opens by itself while a day's reward waits. */
const offer = ({ rows }: ActivityContext<typeof tasks>): Offer | undefined =>
  rows.some(isClaimable) ? { once: "delivery" } : undefined;

activity(tasks)([Act.SevenLoginDay], { view: ActView12, offer });
activity(tasks)([ActCodeEnum.Act8010], { view: ActView8010, offer });
