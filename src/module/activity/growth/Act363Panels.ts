import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import type { growth, GrowthRow } from "@/rules/activity/growth";
import { REWARD_STATUS as Status } from "@/rules/rewardStatus";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { Act363GrowViewItem, type RewardRow } from "../Act363GrowViewItem";
import { activityPorts } from "../ActivityModule";
import { ActivityBasePanel } from "../base/ActivityBasePanel";

interface Pack extends RewardRow {
  goodId: number;
  unlcokTxt: string;
}

/** A pack that a growth score unlocks. */
@RefClass
export class Act363GiftViewItem extends bind(Act363GrowViewItem, { unlockTxt: GameLabel }) {
  override setData(pack: RewardRow): void {
    super.setData(pack);
    const { unlockTxt, buyBtn } = this.ui;
    const { state, goodId, unlcokTxt } = pack as Pack;
    unlockTxt.string = unlcokTxt;
    unlockTxt.node.active = state === Status.UNAVAILABLE;
    buyBtn.node.active = state === Status.AVAILABLE;
    buyBtn.string = activityPorts.price(goodId);
    buyBtn.color = BTN_COLOR.YELLOW;
  }
}

/** Rows of one kind, claimable ones first. */
abstract class GrowthPanel extends bind(ActivityBasePanel<typeof growth>, { list: ScrollerListComponent }) {
  static readonly demo = { activityCode: Act.GuildCultivate };
  protected abstract readonly kind: GrowthRow["kind"];
  protected abstract rowOf(row: GrowthRow): RewardRow;

  /** Lets the rows appear one after another. */
  override updateView(data?: { activityCode?: number }): void {
    this.ui.list.restart();
    super.updateView(data);
  }

  override draw(): void {
    const rows = this.rows.filter(({ kind }) => kind === this.kind).map((row) => this.rowOf(row));
    this.ui.list.refill(rows.sort((a, b) => a.state - b.state || a.id - b.id));
  }

  /** Claims the row, or says why not. */
  protected tryClaim(row: GrowthRow): void {
    if (row.status === Status.UNAVAILABLE) PopMgr.Ins.show(i18n("未达成"));
    else if (row.status === Status.HASBUY) PopMgr.Ins.show(i18n("已购买"));
    else this.tap(row);
  }
}

@RefClass
export class Act363GrowView extends GrowthPanel {
  override skinName = "activity/prefabs/views/363/Act363GrowView";
  protected readonly kind = "step";

  protected rowOf(row: GrowthRow): RewardRow {
    const { id, status: state, key = 0, max = 0, rewards = [] } = row;
    return { id, state, titleTxt: i18n`成长值达到${max}`, limitTxt: `${key}/${max}`, rewards, onClick: () => this.tryClaim(row) };
  }
}

/** Returns the state that the list shows for a pack. */
function packState(status: Status): Status {
  if (status === Status.CANBUY) return Status.AVAILABLE;
  return status === Status.HASBUY ? Status.RECEIVED : status;
}

@RefClass
export class Act363GiftView extends GrowthPanel {
  override skinName = "activity/prefabs/views/363/Act363GiftView";
  protected readonly kind = "pack";

  protected rowOf(row: GrowthRow): Pack {
    const { id, status, key = 0, max = 0, rewards = [], from, goods = 0, title = "" } = row;
    return {
      id, state: packState(status), titleTxt: i18n(this.getLang(title)) || i18n("礼包名字"), limitTxt: `${i18n("限购：")}${key}/${max}`,
      unlcokTxt: i18n`成长值${from}解锁`, goodId: goods, rewards,
      onClick: () => this.tryClaim(row),
    };
  }
}
