import type { Triple } from "@/config/table";
import { Widget } from "@/engine/components/Widget";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { Row } from "@/rules/activity";
import { prizeTasks } from "@/rules/activity/tasks";
import { multiply } from "@/rules/costs";
import { REWARD_STATUS as Status } from "@/rules/rewardStatus";
import { ItemDataLoader } from "../../bag/ItemEntity";
import { EntityDataLoader } from "../../common/entites/EntityDataLoader";
import { ActCommonListView } from "../ActCommonListView";
import { activity } from "../ActivityConfig";
import { ActivityDataComponent } from "../ActivityDataComponent";
import { showStrip } from "./rounds";

/** Height of the prize above the list, in pixels. */
const PRIZE = 170;
const PLATE = "activity/new_ui/366/auto/mrth_img_lbx";

/** Returns what a box lets the player choose from. */
function choices([type, code, num]: Triple): Triple[] {
  const loader = EntityDataLoader.Ins.getDataLoaderByTypeCode(type, code);
  return loader instanceof ItemDataLoader ? multiply(loader.pool, num) : [];
}

/** A week's tasks, below the prize for all of them: chips for a hero of the player's choice. */
@RefClass
export class ActView40 extends bind(ActCommonListView<typeof prizeTasks>, { prize: ActivityDataComponent }) {
  override skinName = "activity/prefabs/views/ActView40";

  override draw(): void {
    super.draw();
    showStrip(this);
    const { prize, list } = this.ui;
    const row = this.rows.find(({ kind }) => kind === "prize");
    prize.node.active = !!row;
    if (!row) {
      list.getComponent(Widget)!.top! -= PRIZE;
      return;
    }
    const { status, key = 0, max = 0, rewards = [] } = row;
    prize.data = {
      ...row, title: i18n("完成全部任务，任选一位狗将"), shown: choices(rewards[0]!), btnFunc: () => this.tap(row),
      btnLabel: status === Status.UNAVAILABLE ? i18n`还差${max - key}项` : undefined,
    };
    prize.ui.img_bg.source = PLATE;
  }

  override itemOf(row: Row): Row | undefined {
    return row.kind === "prize" ? undefined : row;
  }
}

activity(prizeTasks)([40], { view: ActView40 });
