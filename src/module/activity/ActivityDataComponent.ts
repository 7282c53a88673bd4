import { ColorCostBtnComponent } from "@/component/ui/ColorCostBtnComponent";
import { commonProgressBar } from "@/component/ui/commonProgressBar";
import type { MarkedItem } from "@/component/ui/item/SelectFilterItemDataComponent";
import { ListItemRenderComponent } from "@/component/ui/list/ListItemRenderComponent";
import { ListView } from "@/component/ui/list/ListView";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { UIUtils } from "@/core/utils/UIUtils";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameRichText } from "@/extension/game/GameRichText";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { Row } from "@/rules/activity";
import { REWARD_STATUS as Status } from "@/rules/rewardStatus";
import { EntityDataLoader } from "../common/entites/EntityDataLoader";
import { ActivityModule } from "./ActivityModule";
import { isForSale, showPrice, showRowButton } from "./rowButton";

/** A row of a list, with options of its page. */
export interface ActivityDataItem extends Row {
  activityCode?: number;
  /** Custom data of the page. */
  ext?: unknown;
  /** Called when the button is tapped. Without it, taps have no effect. */
  btnFunc?: ((row: ActivityDataItem) => void) | undefined;
  /** Replaces the button's usual caption; an empty text shows none. */
  btnLabel?: string;
  /** Keeps the button when nothing is left to do. */
  isExit?: boolean;
  /** Beside such a button, marks the row as done. */
  hasDoneMark?: boolean;
  /** Text in front of the progress. */
  progressPrefix?: string;
  isSpecial?: boolean;
  specialDiscount?: string;
  /** Marks a row that costs an advertisement, with this text. */
  showAdvGp?: boolean;
  advTxt?: string;
  /** Shows the costs in front of the rewards. */
  showsCosts?: boolean;
  /** The rewards with marks, for a prefab with cells that have them. The row itself has none then. */
  marked?: MarkedItem[];
  /** Whether the plate is dark. By default it is if nothing can be done. */
  isMuted?: boolean | undefined;
  /** Adds a text that names the rewards, and says that the packs below come with them. */
  introduce?: boolean;
}

/** Lets a task's button ignore taps until it's done, unless it leads there. */
export const silentUntilDone = (row: Row): ActivityDataItem =>
  row.status === Status.UNAVAILABLE && !row.jumpId ? { ...row, btnFunc: undefined } : row;

const DONE: readonly Status[] = [Status.RECEIVED, Status.HASBUY];
/** States in which something is left to do. */
const OPEN: readonly Status[] = [Status.UNAVAILABLE, Status.GO_RECHARGE];
/** Id of the pack that opens others. */
const SPECIAL = 101;
const ENTRANCE = "activity/new_ui/entrance/";

/** A row of an activity's list, with its rewards, progress and button. */
@RefClass
export class ActivityDataComponent extends bind(ListItemRenderComponent<ActivityDataItem>, {
  img_bg: GameSprite, lb_title: GameLabel, count: Node, lb_tip_cur: GameLabel, lb_tip_max: GameLabel, doneBar: commonProgressBar,
  discount_tip_gp: Node, discount_tip_lb: GameLabel,
  goods: Node, costs: ListView, arrow: Node, rewards: ListView, rewardDesc: GameRichText,
  btn_operate: ColorCostBtnComponent, showAdv: Node, advTxt: GameLabel, receive_flag: Node, corner_flag: Node,
}) {
  override onEnable(): void {
    super.onEnable();
    this.onPress(this.ui.btn_operate, this.onBtnTap);
  }

  override setData(row: ActivityDataItem): void {
    super.setData(row);
    const { ui } = this;
    const { id, kind, status, key = 0, max = 0, progressPrefix = "", isSpecial = false, introduce } = row;
    const isMuted = row.isMuted ?? (status === Status.UNAVAILABLE || DONE.includes(status));
    ui.lb_title.string = row.title ? i18n(ActivityModule.Ins.getLang(row.title)) : (loaderOf(row.rewards?.[0])?.name ?? "");
    ui.lb_tip_cur.string = `${progressPrefix}${row.key ?? ""}`;
    ui.lb_tip_max.string = max ? `/${max}` : "";
    for (const label of [ui.lb_tip_cur, ui.lb_tip_max]) label.node.color = isMuted ? 0x39e3dd : 0xffe466;
    // Only tasks have a progress bar: for free gifts the same numbers count how often they were claimed.
    const isTask = !progressPrefix && max > 0 && (kind === "task" || OPEN.includes(status) || (status === Status.AVAILABLE && key >= max));
    ui.doneBar.node.active = isTask;
    ui.count.active = !isTask;
    ui.doneBar.init(key, max);
    const plate = id === SPECIAL || isSpecial ? "activity/new_ui/366/auto/mrth_img_lbx" : `${ENTRANCE}lhhd_img_hdlb1`;
    // Highlighted packs stay orange, only darker.
    ui.img_bg.source = isMuted && !isSpecial ? `${ENTRANCE}lhhd_img_hdlb2` : plate;
    ui.img_bg.node.color = isMuted && isSpecial ? 0xc8b0b0 : 0xffffff;
    ui.discount_tip_gp.active = isSpecial;
    ui.discount_tip_lb.string = i18n(ActivityModule.Ins.getLang(row.specialDiscount ?? ""));
    ui.showAdv.active = !!row.showAdvGp;
    ui.advTxt.string = row.advTxt ?? "";
    ui.costs.dataProvider = GeneralConfig.convertRewardList(row.showsCosts ? row.costs : []);
    ui.arrow.active = !!row.showsCosts;
    ui.rewards.dataProvider = row.marked ?? GeneralConfig.convertRewardList(row.shown ?? row.rewards);
    UIUtils.showText(ui.rewardDesc, introduce ? describe(row) : "");
    this.updateBtn();
  }

  updateBtn(): void {
    const { btn_operate, receive_flag, corner_flag } = this.ui;
    const { status, btnFunc, btnLabel, isExit, hasDoneMark, showsCosts, costs = [], marked } = this.data;
    const isDone = DONE.includes(status);
    receive_flag.active = isDone && !isExit && !marked;
    corner_flag.active = isDone && !!hasDoneMark;
    btn_operate.node.active = status !== Status.NEXT_REWARD && (!isDone || !!isExit);
    btn_operate.enabled = !!btnFunc;
    showRowButton(btn_operate, this.data, { [status]: btnLabel });
    if (showsCosts && status === Status.UNAVAILABLE_BUY) btn_operate.color = BTN_COLOR.GRAY;
    showPrice(btn_operate, isForSale(this.data) && !showsCosts ? costs : []);
  }

  private onBtnTap(): void {
    this.data.btnFunc?.(this.data);
  }
}

const loaderOf = ([type, code]: readonly number[] = []) => EntityDataLoader.Ins.getDataLoaderByTypeCode(type ?? 0, code ?? 0);
const colored = (color: string, text: string): string => `<color=${color}>${text}</color>`;

function describe({ rewards = [] }: Row): string {
  const names = rewards.map(([type, code, num]) => colored("#80FF80", i18n`${num}个${loaderOf([type, code])?.name ?? ""}`));
  const parts = [
    colored("#ffffff", i18n("立即领取")),
    names.join(colored("#ffffff", i18n("和"))),
    colored("#ffffff", i18n("并可立即获得下方")),
    colored("#80FF80", i18n("特惠礼包")),
  ];
  return `<outline color=#000000 width=3>${parts.join("")}</outline>`;
}
