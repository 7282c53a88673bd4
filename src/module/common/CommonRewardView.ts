import { AdvButtonComponent } from "@/component/ui/AdvButtonComponent";
import { ColorCostBtnComponent } from "@/component/ui/ColorCostBtnComponent";
import { ListView } from "@/component/ui/list/ListView";
import { UIMgr } from "@/core/manager/UIMgr";
import { isSkipped, saveSkipped } from "@/core/userCache/skipChoice";
import { UIUtils } from "@/core/utils/UIUtils";
import { BasePanel } from "@/core/view/BasePanel";
import { afterGame, isGameMoving, registerGame } from "@/core/view/running";
import { TOGGLE, Toggle } from "@/engine/components/Toggle";
import { EarlyTaps } from "@/engine/EarlyTaps";
import { inRect, type Point } from "@/engine/geometry";
import { Node, NodeEvent } from "@/engine/Node";
import { AudioConfig } from "@/extension/audio/AudioConfig";
import { AudioMgr } from "@/extension/audio/AudioMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { i18n } from "@/extension/language/i18n";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { UIAnimationScale } from "@/extension/view/animation/ViewAnimation";
import { bind } from "@/extension/view/ResBase";
import { UIEventType, UILayerType } from "@/extension/view/ViewEnums";
import { Closing } from "./Closing";
import { closeAround } from "./closeAround";
import { CommonModule, CommonModuleEventType } from "./CommonModule";
import type { CommonRewardBaseItem } from "./CommonRewardBaseItem";
import { EntityDataLoader } from "./entites/EntityDataLoader";
import { rewardPorts } from "./entites/EntityDataParser";
import type { IEntityDataLoader } from "./entites/entities";
import type { AdvConfig, ICommonRewardData, RepeatConfig } from "./entites/ICommonRewardData";
import { RewardList } from "./entites/RewardList";
import { PopUp, whenHome } from "./homecoming";
import { ResourceBarComponent } from "./ResourceBarComponent";
import { ShownRewards } from "./ShownRewards";

/** Seconds between two rewards. */
const REVEAL_SECONDS = 0.09;
/** Seconds after the last reward before a tap closes the view: it may have been meant to skip the animation. */
const TAP_DELAY_SECONDS = 0.3;
/** Small cells per row. Rewards have them if they are many, or fill exactly one row. */
const COLUMNS = 5;
const SCALE = { large: 0.76, small: 0.62 };
const CELL_HEIGHT = 226;
/** Rows in sight, and the space around them. */
const ROWS = { most: 3, margin: 22 };

/** Reveals what the player has received, and offers to draw again. */
@RefClass
export class CommonRewardView extends bind(BasePanel, {
  stage: Node,
  title_eff: GameSpine,
  sweep_tip_lb: GameLabel,
  list: ListView,
  gp_tip: Node,
  lb_rewardTip: GameLabel,
  list_tip: ListView,
  resource_bar: ResourceBarComponent,
  bottom: Node,
  sure_btn: ColorCostBtnComponent,
  open_crystal_btn: ColorCostBtnComponent,
  togg_btn_node: Toggle,
  adv: AdvButtonComponent,
  hint: Node,
  lb_closing: GameLabel,
  block_node: Node,
}) {
  static override readonly demo = (): ICommonRewardData => ({
    entityList: new RewardList([
      [1, 1, 100], [1, 2, 2000], [3, 30000001, 5], [3, 30000102, 1], [3, 30000201, 10], [3, 31001005, 30], [3, 30000302, 1],
    ].flat()),
    mulConfig: {
      toggleTag: "demo",
      getTip1: () => i18n("确 定"),
      getTip2: () => i18n`再开${10}次`,
      getCost1: () => EntityDataLoader.Ins.getDataLoaderByTypeCode(3, 30000102),
    },
    rewardTip: i18n("额外获得"),
    entityListShow: new RewardList([[1, 2, 5000], [2, 1, 300]].flat()),
  });

  /** Seconds until the view closes by itself, if there are only a few rewards. */
  static readonly DEFAULT_COUNTDOWN_TIME = 3;

  override skinName = "resources/prefabs/view/entites/common_reward_view";
  /** Taps beside the rewards close it too. */
  override isBlockInputEvents = false;
  override showsAll = true;
  override isClickMaskerToClose = false;
  override alwaysCache = true;
  /** How many large cells are on screen at most. */
  readonly maxShow = 9;
  /** Scrolling speed of the list, in pixels per second. */
  readonly moveSpeed = 1000;
  private revealedCount = 0;
  private firstRecord: ICommonRewardData | undefined;
  /** Whether the view has come into sight. Rewards are only revealed then. */
  private isSeen = false;
  private isPlaying = false;
  private timer = 0;
  private readonly closing = new Closing(this, () => this.ui.lb_closing, () => UIMgr.Ins.isCovered(this.root));
  /** Screen that presents the next reward, such as a new hero. Set until that reward is revealed. */
  private presenting: string | undefined;
  /** Whether that screen has opened. */
  private hasPresentationOpened = false;

  override onOpening(record: ICommonRewardData): void {
    ShownRewards.Ins.add(record);
    // Darker behind the buttons for another draw, which have no background.
    this.darkAlpha = this.repeat ? 220 : 178;
  }

  override addEvents(): void {
    const { list, sure_btn, open_crystal_btn, togg_btn_node, block_node } = this.ui;
    this.onPress(sure_btn, () => this.repeat?.confirmHandle?.(1));
    this.onPress(open_crystal_btn, () => this.repeat?.confirmHandle?.(10));
    this.listen(togg_btn_node.node, TOGGLE, this.onToggle);
    this.listen(block_node, NodeEvent.TouchEnd, this.hurry);
    this.undo(closeAround(list.node, this));
    // A touch on the rewards stops the countdown.
    this.listen(list.node, NodeEvent.TouchStart, () => this.cancelClosing());
    this.listen(UIMgr.Ins, UIEventType.Open, (_event, [name]) => {
      if (name === this.presenting) this.hasPresentationOpened = true;
    });
    this.listen(UIMgr.Ins, UIEventType.Close, this.onViewClosed);
    this.listen(CommonModule.Ins, CommonModuleEventType.CommonRewardViewRefreshAdvState, this._updateAdv);
    this.listen(CommonModule.Ins, CommonModuleEventType.OndCommonRewardItemAdd, (_event, [record]) => {
      this.onOpening(record as ICommonRewardData);
      this.updateView();
    });
    this.undo(() => this.stopTimer());
    this.undo(registerGame(() => this.isPlaying));
  }

  override updateView(): void {
    const { records } = ShownRewards.Ins;
    const isNew = this.firstRecord !== records[0];
    this.firstRecord = records[0];
    if (isNew) this.revealedCount = 0;
    const { ui, repeat } = this;
    const { sweepTip, tip } = records.findLast((record) => record.sweepTip ?? record.tip) ?? {};
    UIUtils.showText(ui.sweep_tip_lb, sweepTip ?? tip);
    ui.bottom.active = !!repeat;
    ui.togg_btn_node.node.active = !!repeat?.toggleTag;
    for (const node of [ui.bottom, ui.hint]) node.opacity = 0;
    this.cancelClosing();
    ui.gp_tip.active = false;
    ui.resource_bar.node.active = false;
    this._updateAdv();
    this.layOut();
    if (this.isSeen) this.reveal(isNew);
  }

  override appear(): void {
    this.isSeen = true;
    this.reveal(true);
  }

  override onClose(): void {
    this.cancelClosing();
    this.ui.stage.culled = false;
    this.isSeen = false;
    this.playing = false;
    this.presenting = undefined;
    this.firstRecord = undefined;
    this.ui.title_eff.setCompleteListener();
  }

  /** The back key also reveals all rewards first. */
  override quit(): void {
    if (this.isPlaying) this.hurry();
    else if (this.isSeen) super.quit();
  }

  /** A tap on the close button of the window beneath also closes that window. */
  override reachesBeneath(at: Point): boolean {
    const viewBeneath = UIMgr.Ins.getTopView(UILayerType.View, this) ?? UIMgr.Ins.getTopView(UILayerType.FullScreen);
    const closeButton = viewBeneath?.getElm("btn_close");
    return this.isClickMaskerToClose && !!closeButton?.activeInHierarchy && inRect(at, closeButton.worldRect);
  }

  get isPresenting(): boolean {
    return !!this.presenting;
  }

  // One reward after the other

  private reveal(isNew: boolean): void {
    const { title_eff } = this.ui;
    if (isNew) {
      title_eff.restart("ui_gongxihuode_chuxian");
      title_eff.setCompleteListener(() => title_eff.repeat("ui_gongxihuode_xingxing"));
    }
    AudioMgr.Ins.playSound(AudioConfig.UI_Reward_Get);
    this.playing = true;
    if (this.presenting) return;
    this.stopTimer();
    if (!this.isSkipped) return this.revealNext();
    while (this.showNext({ presentsNew: false }));
  }

  private revealNext(): void {
    const cell = this.showNext();
    if (!cell) return;
    this.scrollTo(cell.node);
    this.timer = TimeMgr.Ins.callLater(REVEAL_SECONDS, () => this.revealNext());
  }

  /** Reveals the next reward. Returns its cell, or undefined if there is none or it's presented on a screen first. */
  private showNext({ presentsNew = true } = {}): CommonRewardBaseItem | undefined {
    const cell = this.ui.list.getItemCompByIndex<CommonRewardBaseItem>(this.revealedCount);
    if (!cell) {
      this.finish();
      return undefined;
    }
    if (presentsNew && !this.presenting && this.present(cell)) return undefined;
    this.presenting = undefined;
    this.ui.stage.culled = false;
    this.revealedCount++;
    cell.playAni();
    return cell;
  }

  /** Opens the screen that presents a reward, if it's new. The pop-up is hidden meanwhile. */
  private present({ data }: CommonRewardBaseItem): boolean {
    this.hasPresentationOpened = false;
    this.presenting = ShownRewards.Ins.present(data.entityLoader);
    this.ui.stage.culled = !!this.presenting;
    return !!this.presenting;
  }

  /** Reveals a reward after its presentation. A presentation that was closed before it opened begins again. */
  private onViewClosed(_event: number, [name, hasFailed]: [string, boolean?]): void {
    if (!this.presenting || name !== this.presenting) return;
    if (!this.hasPresentationOpened && !hasFailed) this.presenting = undefined;
    this.revealNext();
  }

  private scrollTo({ y }: Node): void {
    const { scrollView, node } = this.ui.list;
    if (!scrollView?.content) return;
    const bottom = scrollView.content.y + y - (CELL_HEIGHT / 2) * SCALE.small;
    const distance = node.rect.y - bottom;
    if (distance > 0) scrollView.scrollToOffset({ y: scrollView.offsetY + distance }, distance / this.moveSpeed);
  }

  /** Reveals the other rewards at once. New ones are still presented. */
  private hurry(): void {
    if (!this.isPlaying || this.presenting) return;
    this.stopTimer();
    while (this.showNext());
  }

  private set playing(value: boolean) {
    this.isPlaying = value;
    this.ui.block_node.active = value;
    this.isClickMaskerToClose = false;
  }

  private stopTimer(): void {
    TimeMgr.Ins.remove(this.timer);
  }

  // The cells

  /** Gives every reward its cell; those still to be revealed are hidden. */
  private layOut(): void {
    const { list } = this.ui;
    const rewards = ShownRewards.Ins.cells;
    const { columns, scale } = this.gridFor(rewards.length);
    Object.assign(list.content, { columns, itemScale: scale });
    list.itemPrefabScale = scale;
    list.dataProvider = rewards;
    rewards.forEach((_, i) => {
      const cell = list.getItemNodeByIndex(i)!;
      cell.getComponent(UIAnimationScale)?.finish();
      Object.assign(cell, { opacity: i < this.revealedCount ? 255 : 0, scale });
    });
    const rows = Math.min(Math.ceil(rewards.length / columns), ROWS.most);
    list.node.height = rows * (CELL_HEIGHT * scale + list.content.spacingY) + ROWS.margin;
    if (!this.revealedCount) list.scrollView?.scrollToTop();
  }

  private gridFor(count: number): { columns: number; scale: number } {
    const isLarge = count <= this.maxShow && count !== COLUMNS;
    if (!isLarge) return { columns: COLUMNS, scale: SCALE.small };
    // Large cells are spread evenly over rows of up to four.
    const rows = Math.ceil(count / 4);
    return { columns: Math.ceil(count / rows) || 1, scale: SCALE.large };
  }

  // Once all are revealed

  private finish(): void {
    this.playing = false;
    this.timer = TimeMgr.Ins.callLater(TAP_DELAY_SECONDS, () => {
      this.isClickMaskerToClose = true;
    });
    const { bottom, hint, lb_closing } = this.ui;
    bottom.opacity = hint.opacity = 255;
    // Marks the buttons as new, so that the second tap of a double tap doesn't draw again.
    EarlyTaps.Ins.onScreenAppeared(bottom);
    this.showRepeat();
    this.showRewardTip();
    if (!this.closesByItself) return;
    lb_closing.node.active = true;
    this.closing.start(CommonRewardView.DEFAULT_COUNTDOWN_TIME);
  }

  /** Whether the view may close by itself: few rewards, and nothing to choose. */
  private get closesByItself(): boolean {
    return !this.repeat && !this.ui.adv.node.active && !this.ui.gp_tip.active && this.ui.list.dataProvider.length <= this.maxShow;
  }

  private cancelClosing(): void {
    this.closing.stop();
    this.ui.lb_closing.node.active = false;
  }

  private get repeat(): RepeatConfig | undefined {
    return ShownRewards.Ins.records.findLast(({ mulConfig }) => mulConfig)?.mulConfig;
  }

  private get isSkipped(): boolean {
    return isSkipped(this.repeat?.toggleTag);
  }

  /** Shows the buttons for another draw, with their prices and what the player holds for it. */
  private showRepeat(): void {
    const { repeat } = this;
    const { togg_btn_node, sure_btn, open_crystal_btn, resource_bar } = this.ui;
    togg_btn_node.isChecked = this.isSkipped;
    const price = repeat?.getCost1?.();
    // Not shown without a price of one.
    const priceOfTen = price && repeat?.getCost2?.();
    const isTenTimesOne = priceOfTen && !priceOfTen.num;
    setUpDrawButton(sure_btn, repeat?.getTip1?.(), price, 1);
    setUpDrawButton(open_crystal_btn, repeat?.getTip2?.(), isTenTimesOne ? price : priceOfTen, 10);
    if (repeat?.isFree?.()) sure_btn.showCondition(i18n("免费"));
    const data = repeat?.getResourceBarData?.();
    resource_bar.node.active = !!data;
    if (data) resource_bar.setData({ data });
  }

  private onToggle({ isChecked }: Toggle): void {
    const { toggleTag = "", toggleChangedCallBakc } = this.repeat ?? {};
    saveSkipped(toggleTag, isChecked);
    toggleChangedCallBakc?.(isChecked);
  }

  private showRewardTip(): void {
    const { gp_tip, lb_rewardTip, list_tip } = this.ui;
    const { rewardTip = "", entityListShow } = ShownRewards.Ins.records.findLast((record) => record.rewardTip) ?? {};
    gp_tip.active = rewardTip !== "";
    lb_rewardTip.string = rewardTip;
    list_tip.dataProvider = (rewardTip && entityListShow?.cloneJsList()) || [];
  }

  // The advertisement

  private get advConfig(): AdvConfig | undefined {
    return ShownRewards.Ins.records.findLast(({ advConfig }) => advConfig)?.advConfig;
  }

  private _updateAdv(): void {
    const { advConfig, ui } = this;
    const remaining = advConfig ? advConfig.advWatchMaxTimes - advConfig.getCurAdvWatchTimes() : 0;
    ui.adv.node.active = remaining > 0;
    if (!advConfig || remaining <= 0) return;
    const { ad_position: place, advWatchMaxTimes: limit, advWatchCd, advTipsTxt } = advConfig;
    ui.adv.data = { place, remaining, limit, nextDt: advConfig.getLastWatchAdvDt() + advWatchCd, tip: i18n(advTipsTxt) };
  }
}

type Price = IEntityDataLoader | null | undefined;

/** A price without an amount is one piece per draw. */
function setUpDrawButton(button: ColorCostBtnComponent, caption: string | null | undefined, price: Price, draws: number): void {
  button.node.active = !!caption;
  button.string = caption ?? "";
  button.fixStyle = true;
  button.cost = price && { type: price.type, code: price.code, num: price.num || draws };
  button.label!.node.y = price ? -5 : 6;
}

/** Opens the reward pop-up, or adds to the one that is open. */
function showReward(data: ICommonRewardData): void {
  const show = (): void => {
    UIMgr.Ins.open(CommonRewardView, data.specialLayer ?? UILayerType.View, data);
  };
  const view = UIMgr.Ins.getView(CommonRewardView);
  // The pop-up mustn't open over the presentation that it waits for.
  if (view?.isPresenting) return CommonModule.Ins.dispatchEvent(CommonModuleEventType.OndCommonRewardItemAdd, data);
  const wouldInterrupt = !view && !data.showsDuringGame && isGameMoving();
  if (!wouldInterrupt && !data.isUnasked) return show();
  // Noted now, as they may no longer be new when the pop-up opens.
  if (data.serverReward) data.serverReward.presenters ??= rewardPorts.presentersOf(data.serverReward);
  if (wouldInterrupt) afterGame(() => showReward(data), () => isGameMoving() && !UIMgr.Ins.isOpen(CommonRewardView));
  else whenHome(CommonRewardView, show, PopUp.Reward);
}

rewardPorts.show.fill(showReward);
