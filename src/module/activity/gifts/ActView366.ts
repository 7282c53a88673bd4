import { Node } from "@/engine/Node";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { isClaimable, type Row } from "@/rules/activity";
import { daySpecial } from "@/rules/activity/daySpecial";
import { REWARD_STATUS as Status } from "@/rules/rewardStatus";
import { ActCommonListView } from "../ActCommonListView";
import type { ActivityDataItem } from "../ActivityDataComponent";
import { activity } from "../ActivityConfig";

/** Id of the gift that describes what it opens. The settings usually name the same one as `specialIdFree`. */
const INTRODUCED = 101;

@RefClass
export class ActView366 extends bind(ActCommonListView<typeof daySpecial>, { btn_free: GameButton, img_free: GameSprite, free_dot: Node }) {
  override skinName = "activity/prefabs/views/ActView366";

  /** The free chest; of several the last one that is still closed. */
  private get free(): Row | undefined {
    const chests = this.rows.filter(({ goods }) => !goods);
    return chests.findLast(isClaimable) ?? chests.at(-1);
  }

  override addEvents(): void {
    super.addEvents();
    this.onPress(this.ui.btn_free, () => this.free && this.onBtnTap(this.free));
  }

  override draw(): void {
    super.draw();
    const isDue = this.free?.status === Status.AVAILABLE;
    this.ui.free_dot.active = isDue;
    this.ui.img_free.source = `activity/new_ui/366/auto/mrth_icon_bx${isDue ? 1 : 2}`;
  }

  override itemOf(row: Row): ActivityDataItem {
    return { ...row, isExit: true, hasDoneMark: true, introduce: row.id === INTRODUCED };
  }

  /** The gift that opens the others stands first. */
  override getDataList(): ActivityDataItem[] {
    const { specialIdFree } = this.config.t_const;
    return super.getDataList().sort((a, b) => Number(b.id === specialIdFree) - Number(a.id === specialIdFree));
  }

  override onBtnTap(row: ActivityDataItem): void {
    if (row.status === Status.AVAILABLE) {
      this.operate(row.args!);
      return;
    }
    const bundle = this.rows.find(({ id }) => id === this.config.t_const.specialIdFree);
    const isBundle = row.id === bundle?.id;
    if (row.status === Status.RECEIVED && isBundle) return PopMgr.Ins.show(i18n("已购买"));
    if (row.status !== Status.CANBUY || !bundle || isBundle) return this.tap(row);
    const nameOf = ({ title = "" }: Row): string => i18n(this.getLang(title));
    const commonTips = i18n`您当前正在购买“${nameOf(row)}”, 购买“${nameOf(bundle)}”，可立即获得每日特惠的所有礼包，是否继续？`;
    const isDue = (): boolean => this.rows.some(({ id, status }) => id === row.id && status === Status.CANBUY);
    this.askFirst({ commonTips, isDue }, () => this.buy(row));
  }
}

/** Only the free chest lights the red dot. */
const isChestDue = ({ rows }: { rows: Row[] }): boolean => rows.some(({ goods, status }) => !goods && status === Status.AVAILABLE);

activity(daySpecial)([366], { view: ActView366, noticeFunc: isChestDue });
