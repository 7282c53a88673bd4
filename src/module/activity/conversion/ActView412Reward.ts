import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ListView } from "@/component/ui/list/ListView";
import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { Outcome } from "@/extension/socket/SentRequest";
import { bind } from "@/extension/view/ResBase";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import type { encounter, FavourRow } from "@/rules/activity/encounter";
import { REWARD_STATUS as Status } from "@/rules/rewardStatus";
import { ActivityModule } from "../ActivityModule";
import { ActivityBasePanel } from "../base/ActivityBasePanel";

interface Shown {
  row: FavourRow;
  claim(): void;
}

@RefClass
export class ActView412RewardItem extends bind(BaseComponent<Shown>, {
  lb_level: GameLabel, rewardList: ListView, btn_get: CommonButtonComponent, received: Node, lb_closed: Node,
}) {
  override onEnable(): void {
    this.onPress(this.ui.btn_get, () => this.data.claim());
  }

  override setData(shown: Shown): void {
    super.setData(shown);
    const { level, rewards = [], status } = shown.row;
    const { lb_level, rewardList, btn_get, received, lb_closed } = this.ui;
    lb_level.string = String(level);
    rewardList.dataProvider = GeneralConfig.convertRewardList(rewards);
    btn_get.node.active = status === Status.AVAILABLE;
    received.active = status === Status.RECEIVED;
    lb_closed.active = status === Status.UNAVAILABLE;
  }
}

/** The rewards for each level of a hero's favour. */
@RefClass
export class ActView412Reward extends bind(ActivityBasePanel<typeof encounter>, { list: ScrollerListComponent }) {
  static readonly demo = { activityCode: Act.HeroEncounter, h_id: 1 };

  override skinName = "activity/prefabs/views/412/ActView412Reward";
  private hero = 0;
  /** Order of the rows when the list opened. */
  private order: number[] = [];
  /** Rewards shown as claimed before the reply has come. */
  private readonly claimedIds = new Set<number>();

  override updateView(open: { activityCode: number; h_id: number }): void {
    this.hero = open.h_id;
    this.order = [];
    this.claimedIds.clear();
    super.updateView(open);
  }

  override draw(): void {
    const rank = ({ status }: FavourRow): number => [Status.AVAILABLE, Status.UNAVAILABLE, Status.RECEIVED].indexOf(status);
    const rows = this.rows.filter(({ hero }) => hero === this.hero);
    if (!this.order.length) this.order = [...rows].sort((a, b) => rank(a) - rank(b)).map(({ id }) => id);
    rows.sort((a, b) => this.order.indexOf(a.id) - this.order.indexOf(b.id));
    this.ui.list.replaceAll(rows.map((row): Shown => ({
      row: this.claimedIds.has(row.id) ? { ...row, status: Status.RECEIVED } : row,
      claim: () => this.take(row),
    })));
  }

  private take({ id, args }: FavourRow): void {
    const request = ActivityModule.Ins.doCommonOperation({ code: this.code, jsonArgs: JSON.stringify(args) });
    this.claimedIds.add(id);
    this.draw();
    request.whenEnded((outcome) => {
      if (outcome === Outcome.Reply) return;
      this.claimedIds.delete(id);
      this.draw();
    });
  }
}
