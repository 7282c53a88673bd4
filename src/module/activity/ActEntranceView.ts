import { ListItemRenderComponent } from "@/component/ui/list/ListItemRenderComponent";
import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { TabBarComponent } from "@/component/ui/TabBarComponent";
import type { ActivityImgLO } from "@/config/activity";
import { ACTIVITY_ENTRANCE as Entrance } from "@/core/constant/ClientEnum";
import { TimerManager } from "@/core/manager/TimerManager";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { UserCacheMgr } from "@/core/userCache/UserCacheMgr";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { BaseView } from "@/core/view/BaseView";
import { isGameRunning } from "@/core/view/running";
import { ViewStackComponent } from "@/core/view/compoment/ViewStackComponent";
import { Widget } from "@/engine/components/Widget";
import { Node, NodeEvent } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { ranked } from "@/extension/basecore/ranked";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { DateUtils } from "@/extension/utils/DateUtils";
import { bind } from "@/extension/view/ResBase";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { toDeviceCalendar } from "@/rules/serverZone";
import { CommonModule, CommonModuleEventType } from "../common/CommonModule";
import { leaveGame } from "../common/CommonTipsDialog";
import { ResourceBarComponent } from "../common/ResourceBarComponent";
import { entranceSettings } from "../hangup/buttonGroups";
import { BTN_ID } from "../main/MainBtnConfig";
import { NoticeType } from "../notice/NoticeType";
import { ActEntranceBgColor } from "./ActEntranceBgColor";
import { ActivityConfig } from "./ActivityConfig";
import { groupOf, hasPlaceDot, placeOf, shareOnePlace } from "./ActivityEntranceTabBarConfig";
import { ActivityModule, ActivityModuleEventType as Event } from "./ActivityModule";
import { barOf } from "./entranceBar";
import { entranceName } from "./entranceName";

const BG = "resources/new_ui/common_unpack/bg/";
/** Resources at the top: pixels between them, and how many fit side by side. */
const RESOURCES = { gap: 35, fitting: 3 };
/** Activities whose pages use the space of the resources. */
const WITHOUT_TOP: readonly number[] = [Act.FishingActivity, Act.ValentineSendFlowers];
/** From this priority on, an activity has no fixed place in the row. */
const NO_FIXED_PLACE = 1000;
/** Number of icons to keep visible before the one that opens first. */
const VISIBLE_BEFORE = 2;
const TAB_HEIGHT = 66;
/** Plays on the selected tab. */
const GLEAM = { path: "resources/spine/newui/ui_xiangouyouhui/ui_xiangouyouhui", action: "ui_xiangouyouhui", isLoop: true };
const ROW_HEIGHT = 160;
/** In pixels: distance between icons, padding at both ends of the row, minimum margin to the screen's sides. */
const ICON_ROW = { step: 97, ends: 21, margin: 8 };

/** An activity in the window's row. */
@RefClass
export class ActEntranceItem extends bind(ListItemRenderComponent<ActivityImgLO>, {
  icon: GameSprite, lb_name: GameLabel, chosen: Node, lock: Node, dot: Node,
}) {
  override setData(look: ActivityImgLO): void {
    super.setData(look);
    const { icon, lb_name, chosen, lock, dot } = this.ui;
    icon.source = ResPathUtils.getActivityEntranceIconPath(look.img_icon?.[0] ?? "");
    lb_name.string = look.des_title;
    chosen.active = this.selected;
    lock.active = !ActivityModule.Ins.isOpen(look.id);
    dot.active = hasPlaceDot(look.id);
  }
}

interface EntranceData {
  entrance: Entrance;
  /** The activity whose page opens first. */
  activityCode?: number;
}

/** The window of an entrance: its activities in a row, and the page of one of them. */
@RefClass
export class ActEntranceView extends bind(BaseView, {
  img_bg: GameSprite, img_glow: GameSprite, garland_left: GameSprite, garland_right: GameSprite, lb_title: GameLabel,
  _gp_top: Node, _resourceBar: ResourceBarComponent,
  _serverTimeYear: GameLabel, _serverTimeMouth: GameLabel, _serverTimeDay: GameLabel,
  gp_list: Node, _list_topItems: ScrollerListComponent,
  below: Node, tabBar: TabBarComponent, footTabs: TabBarComponent, _gp_content: ViewStackComponent,
  _blockNode: Node, _block_List: Node, _block_page: Node,
}) {
  static override readonly demo: EntranceData = { entrance: Entrance.FIX };
  override skinName = "activity/prefabs/ActEntranceView";
  override isOpaque = true;
  private curEntrance = 0 as Entrance;
  /** The activity for which the window has opened. */
  private openedCode = 0;
  /** Name of a festival's decorations; empty in other windows. */
  private festival = "";
  /** The activity whose page is shown. */
  curActCode = 0;

  private blockedText = "";
  /** The row's order, fixed for the day: no icon moves under the player's finger. */
  private order: readonly number[] = [];
  /** Top margin of the area below the row. */
  private belowTop = 0;

  override init(): void {
    this.belowTop = this.ui.below.getComponent(Widget)!.top!;
    for (const bar of this.tabBars) bar.onItemSelectCallback = (index) => this.tabBarTapFunc(index);
  }

  override initRunData(): void {
    this.setBlockActive();
    this.setListBlock();
    this.blockPage();
  }

  override addEvents(): void {
    const { Ins } = ActivityModule;
    const { _list_topItems, _block_List, _block_page, _blockNode } = this.ui;
    const { INFO_UPDATE, INFOS_UPDATE, DATA_UPDATE, ROWS_UPDATE, UPDATE_ENTR_VIEW } = Event;
    // Undone last: a page that is left may bring its reward, at which the window would turn to another one.
    this.undo(() => this.turnTo(0));
    this.listen(Ins, [INFO_UPDATE, INFOS_UPDATE, DATA_UPDATE, ROWS_UPDATE, UPDATE_ENTR_VIEW], this.showItems);
    this.listen(Ins, Event.CHANGE_ENTR_BG_COLOR, (_event, [colour]) => this.setBg(colour));
    this.listen(Ins, Event.BLOCkVIEW, (_event, [isBlocked]) => this.setBlockActive(isBlocked));
    this.listen(Ins, Event.BLOCkVIEW_LIST, (_event, [isBlocked]) => this.setListBlock(isBlocked));
    this.listen(Ins, Event.CHANGECOST, (_event, [code]) => this.changeCost(code));
    // What a page costs may follow from its data, which may come after it has opened.
    this.listen(Ins, DATA_UPDATE, (_event, [code]) => {
      if (code === this.curActCode) this.changeCost(code);
    });
    this.listen(CommonModule.Ins, CommonModuleEventType.BlockTouchEvent, (_event, [isBlocked, text]) => this.blockPage(isBlocked, text));
    for (const block of [_block_page, _blockNode]) this.listen(block, NodeEvent.TouchEnd, () => PopMgr.Ins.show(this.blockedText));
    this.listen(_block_List, NodeEvent.TouchEnd, () => PopMgr.Ins.show(i18n("请稍候")));
    this.onPick(_list_topItems, ({ id }: ActivityImgLO) => this.onItemTap(id));
    this.every(1, () => this.updateServerTiem());
  }

  override updateView({ entrance, activityCode = this.curActCode }: EntranceData): void {
    const { lb_title, garland_left, garland_right } = this.ui;
    this.curEntrance = entrance;
    this.openedCode = activityCode;
    // Its decorations are named after its icon.
    this.festival = entranceSettings(BTN_ID.DynamicActivity + entrance).icon;
    garland_left.source = garland_right.source = this.festival && `ext_ui/activity/garland/${this.festival}`;
    lb_title.string = entranceName(entrance);
    this.updateServerTiem();
    this.sortRow();
    if (this.isListed(activityCode)) this.turnTo(activityCode);
    this.showItems();
    const selectedIndex = this.items.findIndex(({ id }) => shareOnePlace(id, this.curActCode));
    this.ui._list_topItems.scrollToIndex(Math.max(selectedIndex - VISIBLE_BEFORE, 0));
  }

  /** Asks before leaving a running game. The blocked row alone doesn't tell: it stays blocked while a game's end is shown. */
  override quit(): void {
    if (this.ui._blockNode.active) return PopMgr.Ins.show(this.blockedText);
    leaveGame(() => this.ui._block_List.active && isGameRunning(), () => this.close());
  }

  // The row

  /** The running activities of the entrance. One that has none stands there only with those that share its place. */
  private get running(): ActivityImgLO[] {
    const looks = ActivityModule.Ins.getActivityImgByEntrance(this.curEntrance);
    return this.curEntrance > 0 ? looks : looks.filter(({ id }) => shareOnePlace(id, this.openedCode));
  }

  private isListed(code: number): boolean {
    return this.running.some(({ id }) => id === code);
  }

  /** The row's icons. Activities that share a place appear as the first running one; new ones are added at the end. */
  private get items(): ActivityImgLO[] {
    const { running } = this;
    const isFirstOfPlace = ({ id }: ActivityImgLO): boolean =>
      groupOf(id).find((tab) => running.some((look) => look.id === tab.code))!.code === id;
    const positionOf = ({ id }: ActivityImgLO): number => {
      const index = this.order.indexOf(placeOf(id));
      return index < 0 ? Infinity : index;
    };
    return ranked(running.filter(isFirstOfPlace), (look) => [positionOf(look)]);
  }

  /**
   * Sorts the row: fixed places first, then activities with a red dot, then by end time, and locked ones last. The order is kept for the
   * day, since players remember the places.
   */
  private sortRow(): void {
    const key = `ActivityRow${this.curEntrance}`;
    this.order = UserCacheMgr.Ins.getTodayData<readonly number[]>(key) ?? [];
    if (this.order.length) return;
    const { Ins } = ActivityModule;
    const ranksOf = ({ id, priority }: ActivityImgLO): number[] => [
      Number(!Ins.isOpen(id)), Math.min(priority, NO_FIXED_PLACE), Number(!hasPlaceDot(id)), Ins.getActivityEndDt(id) || Infinity, priority,
    ];
    this.order = ranked(this.items, ranksOf).map(({ id }) => placeOf(id));
    UserCacheMgr.Ins.saveTodayData(key, this.order);
  }

  /** If the shown activity has ended, turns to the next one. */
  private showItems(): void {
    const { items } = this;
    if (!this.isListed(this.curActCode)) {
      const openItems = items.filter(({ id }) => ActivityModule.Ins.isOpen(id));
      const neighbour = openItems.find(({ id }) => shareOnePlace(id, this.curActCode));
      const next = neighbour ?? openItems.find(({ id }) => hasPlaceDot(id)) ?? openItems[0];
      // No notice for an activity that merely has nothing more to offer.
      const info = ActivityModule.Ins.getInfo(this.curActCode);
      const hasEnded = !info || (!!info.endDt && info.endDt < TimerManager.Ins.getServerTime());
      if ((this.curActCode && hasEnded) || !next) PopMgr.Ins.show(i18n("活动已结束"));
      if (!next) return this.close();
      this.turnTo(next.id);
    }
    const { gp_list, _list_topItems, below, tabBar } = this.ui;
    gp_list.active = items.length > 1;
    // Centres a row of few icons.
    const side = Math.max((gp_list.parent!.width - items.length * ICON_ROW.step - ICON_ROW.ends) / 2, ICON_ROW.margin);
    Object.assign(gp_list.getComponent(Widget)!, { left: side, right: side });
    below.getComponent(Widget)!.top = this.belowTop - (gp_list.active ? 0 : ROW_HEIGHT);
    if (this.tabs.length !== tabBar.data.length) this.showTabs();
    const selectedIndex = items.findIndex(({ id }) => shareOnePlace(id, this.curActCode));
    _list_topItems.select(selectedIndex, true, { deselectsOthers: true });
    _list_topItems.replaceAll(items);
  }

  private onItemTap(code: number): void {
    if (shareOnePlace(code, this.curActCode)) return;
    if (!ActivityModule.Ins.isOpen(code)) return ActivityModule.Ins.openViewByCode(code);
    this.turnTo(code);
    this.showItems();
  }

  // The page

  /** Always opens a new page, since two activities may share a page class. */
  private turnTo(code: number): void {
    if (code === this.curActCode) return;
    this.curActCode = code;
    this.ui._gp_content.leave();
    this.showTabs();
    const [tone] = ActivityConfig.Ins.getActivityImg(code)?.img_bg ?? [];
    const glow = this.festival || tone;
    this.ui.img_glow.source = glow ? `ext_ui/activity/glow/${glow}` : "";
    const view = ActivityConfig.Ins.getConfig(code)?.view;
    // Other pages do this as they open.
    if (ActivityConfig.Ins.isPanel(code)) {
      this.setBg(ActEntranceBgColor.LightBrown);
      this.changeCost(code);
    }
    if (view) this.ui._gp_content.open(view, { activityCode: code });
  }

  private get tabs() {
    return groupOf(this.curActCode).filter(({ code }) => ActivityModule.Ins.isOpen(code));
  }

  private get tabBars(): TabBarComponent[] {
    return [this.ui.tabBar, this.ui.footTabs];
  }

  private showTabs(): void {
    const { footTabs, _gp_content } = this.ui;
    const { tabs } = this;
    const isBelow = tabs.some(({ picture }) => picture);
    for (const bar of this.tabBars) {
      bar.node.active = tabs.length > 1 && isBelow === (bar === footTabs);
      bar.currentIndex = tabs.findIndex(({ code }) => code === this.curActCode);
      bar.data = tabs.map(({ code, caption, color, picture }, index) => ({
        index, text: caption, fontFixedColor: color, icon: picture, spineInfo: GLEAM, notice: NoticeType.makeActivityType(code),
      }));
    }
    const room = tabs.length > 1 ? TAB_HEIGHT : 0;
    Object.assign(_gp_content.getComponent(Widget)!, isBelow ? { top: 0, bottom: room } : { top: room, bottom: 0 });
  }

  tabBarTapFunc(index: number): void {
    const tab = this.tabs[index];
    if (tab) this.turnTo(tab.code);
  }

  // Around the page

  /** A festival's glow would look grey on a red background. */
  setBg(colour: ActEntranceBgColor): void {
    this.ui.img_bg.source = BG + (colour === ActEntranceBgColor.Red && !this.festival ? "zhanling_bg_buodongdi2" : "lhhd_bg_huodongdi");
  }

  changeCost(code = 0): void {
    this.ui._gp_top.active = !WITHOUT_TOP.includes(code);
    const bar = barOf(code, this.curEntrance);
    this.ui._resourceBar.data = { data: bar, gap: RESOURCES.gap };
    this.ui._resourceBar.node.scale = Math.min(RESOURCES.fitting / bar.length, 1);
  }

  /** Blocks the whole window. */
  setBlockActive(isBlocked = false): void {
    this.ui._blockNode.active = isBlocked;
  }

  setListBlock(isBlocked = false): void {
    this.ui._block_List.active = isBlocked;
    for (const { node } of this.tabBars) node.ignoresTouches = isBlocked;
  }

  /** Blocks touches on the page, such as during an animation, and answers them with `text`. The window can still be closed. */
  private blockPage(isBlocked = false, text = ""): void {
    this.ui._block_page.active = isBlocked;
    this.blockedText = isBlocked ? text : "";
  }

  /** Shows the time in the server's zone, since its midnight ends the day. */
  updateServerTiem(): void {
    const now = toDeviceCalendar(TimerManager.Ins.getServerTime()) * 1000;
    const { _serverTimeYear, _serverTimeMouth, _serverTimeDay } = this.ui;
    _serverTimeYear.string = DateUtils.formatTime(now, i18n("/yyyy"));
    _serverTimeMouth.string = DateUtils.formatTime(now, i18n("MM/dd"));
    _serverTimeDay.string = DateUtils.formatTime(now, i18n("hh:mm:ss"));
  }
}
