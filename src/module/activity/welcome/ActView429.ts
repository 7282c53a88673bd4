import { RefClass } from "@/extension/basecore/ClassUtils";
import { i18n } from "@/extension/language/i18n";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { welcome } from "@/rules/activity/welcome";
import { REWARD_STATUS as Status } from "@/rules/rewardStatus";
import { ActCommonListView } from "../ActCommonListView";
import { activity } from "../ActivityConfig";
import type { ActivityDataItem } from "../ActivityDataComponent";

/** Welcomes a player who returns: a reward for each day. */
@RefClass
export class ActView429 extends ActCommonListView<typeof welcome> {
  override draw(): void {
    super.draw();
    const [rounds] = this.config;
    if (rounds > 1) this.updateRounds(0, rounds);
  }

  override itemOf(row: ActivityDataItem): ActivityDataItem {
    return row.status === Status.AVAILABLE ? { ...row, btnLabel: i18n("签到") } : row;
  }
}

activity(welcome)([Act.RegressionSignin], { view: ActView429, getEndDt: ({ data: { endTime = 0 } }) => endTime });
