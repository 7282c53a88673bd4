import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { HeroDynamicModel } from "@/component/ui/HeroDynamicModel";
import { ListItemRenderComponent } from "@/component/ui/list/ListItemRenderComponent";
import { ListView } from "@/component/ui/list/ListView";
import { BasePanel } from "@/core/view/BasePanel";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import type { Row } from "@/rules/activity";
import { tasks } from "@/rules/activity/tasks";
import { REWARD_STATUS as Status } from "@/rules/rewardStatus";
import { EntityDataLoader } from "../../common/entites/EntityDataLoader";
import { RewardList } from "../../common/entites/RewardList";
import { openScreen } from "../../common/openScreen";
import { activity } from "../ActivityConfig";
import { ActivityModule } from "../ActivityModule";
import { ActivityBaseView } from "../base/ActivityBaseView";

/** Returns the picture of what a packet holds. */
function pictureOf({ rewards }: Row): string {
  const [type, code] = rewards?.[0] ?? [0, 0];
  return EntityDataLoader.Ins.getDataLoaderByTypeCode(type, code)?.icon ?? "";
}

/** A red packet with the task that opens it. */
@RefClass
export class ActView350Item extends bind(ListItemRenderComponent<Row>, {
  img_packet: GameSprite, reward: GameSprite, light: Node, lb_title: GameLabel, lb_progress: GameLabel,
}) {
  override setData(row: Row): void {
    super.setData(row);
    const { img_packet, reward, light, lb_title, lb_progress } = this.ui;
    const isOpen = row.status === Status.RECEIVED;
    img_packet.source = `activity/new_ui/350/${isOpen ? "open" : "closed"}`;
    reward.source = isOpen ? pictureOf(row) : "";
    light.active = row.status === Status.AVAILABLE;
    lb_title.string = isOpen ? i18n("已领取") : i18n(ActivityModule.Ins.getLang(row.title ?? ""));
    lb_progress.string = row.max ? `${row.key}/${row.max}` : "";
  }
}

/** Red packets, each opened by a task. */
@RefClass
export class ActView350 extends bind(ActivityBaseView<typeof tasks>, {
  list: ListView, model: HeroDynamicModel, btn_preview: CommonButtonComponent,
}) {
  override addEvents(): void {
    super.addEvents();
    const { list, btn_preview } = this.ui;
    this.onPick(list, this.open);
    this.onPress(btn_preview, () => {
      const contents = this.config.tasks.flatMap(({ rewards }) => rewards.flat());
      openScreen("CommonRewardPreviewView", { entityList: new RewardList(contents), tip: i18n("红包里可能有") });
    });
  }

  private open(row: Row): void {
    if (row.status !== Status.AVAILABLE) return this.tap(row);
    this.claim(row, (reward) => {
      this.ui.model.cheer();
      openScreen(ActView350RewardView, { picture: pictureOf(row), onClosed: () => reward.show() });
    });
  }

  override draw(): void {
    this.ui.list.dataProvider = this.rows.filter(({ isHidden }) => !isHidden);
  }
}

interface OpenedPacket {
  picture: string;
  onClosed?(): void;
}

/** Shows an opened red packet. */
@RefClass
export class ActView350RewardView extends bind(BasePanel, { reward: GameSprite, btn_get: CommonButtonComponent }) {
  static override readonly demo: OpenedPacket = { picture: "shuzhi/item/diamond" };
  override skinName = "activity/prefabs/views/ActView350RewardView";
  private onClosed = (): void => {};

  override addEvents(): void {
    super.addEvents();
    this.onPress(this.ui.btn_get, () => this.close());
    this.undo(() => {
      const { onClosed } = this;
      this.onClosed = () => {};
      onClosed();
    });
  }

  override updateView({ picture, onClosed = () => {} }: OpenedPacket): void {
    this.ui.reward.source = picture;
    this.onClosed = onClosed;
  }
}

activity(tasks)([Act.SpringFestivalRedpacket], { view: ActView350 });
