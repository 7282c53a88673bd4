import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import type { Row, RowOf } from "@/rules/activity";
import { signIn } from "@/rules/activity/signIn";
import { REWARD_STATUS as Status } from "@/rules/rewardStatus";
import { ActCommonListView } from "../ActCommonListView";
import { activity } from "../ActivityConfig";
import type { ActivityDataItem } from "../ActivityDataComponent";
import { ActivityBaseView } from "../base/ActivityBaseView";
import { DayItem } from "../days/DayItem";

/** A day of the sign-in. */
@RefClass
export class ActView8Component extends DayItem {
  protected backgroundOf(status: Status): string {
    return `activity/new_ui/8/auto/mrqd_img_hdk${status === Status.AVAILABLE ? 1 : 2}`;
  }
}

@RefClass
export class ActView8 extends bind(ActivityBaseView<typeof signIn>, { list: ScrollerListComponent, lb_tips: GameLabel }) {
  override addEvents(): void {
    super.addEvents();
    this.onPick(this.ui.list, this.tap);
  }

  override draw(): void {
    const { lb_tips, list } = this.ui;
    lb_tips.string = i18n`已签到${this.data.targeted.length}天`;
    list.replaceAll(this.rows, this.rows.findIndex(({ status }) => status !== Status.RECEIVED));
  }
}

/** A day whose item shows its details until it can be claimed. */
@RefClass
export class ActView333Component extends ActView8Component {
  override setData(row: Row): void {
    super.setData(row);
    this.claimOrExplain(row);
  }
}

@RefClass
export class ActView333 extends ActView8 {
  override skinName = "activity/prefabs/views/ActView333";
}

/** The days as a list. */
@RefClass
export class ActView68 extends ActCommonListView<typeof signIn> {
  override itemOf(row: RowOf<typeof signIn>): ActivityDataItem {
    return { ...row, title: i18n`第${row.id}天` };
  }
}

activity(signIn)([Act.DailySignIn], { view: ActView8 });
activity(signIn)([Act.NewSignIn], { view: ActView333 });
activity(signIn)([Act.DailyLogin, Act.LanternDailyLogin], { view: ActView68 });
