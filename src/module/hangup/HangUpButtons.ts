import { UIMgr } from "@/core/manager/UIMgr";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { SubView } from "@/core/view/SubView";
import { Component } from "@/engine/Component";
import { EarlyTaps } from "@/engine/EarlyTaps";
import { inRect } from "@/engine/geometry";
import { Node } from "@/engine/Node";
import type { Prefab } from "@/engine/Prefab";
import { Stage } from "@/engine/Stage";
import { stopTweens, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { bind } from "@/extension/view/ResBase";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { UIEventType, UILayerType } from "@/extension/view/ViewEnums";
import { CommonModule, CommonModuleEventType } from "../common/CommonModule";
import { isHomeBusy, openNextPopUp } from "../common/homecoming";
import { BUTTON_TYPE, isUnlocked, MainBtnConfig, type MainBtnRow } from "../main/MainBtnConfig";
import { MainToolsButton } from "../main/MainToolsButton";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";
import { entranceSettings, HANDUP_BTN_GROUP_CONFIG } from "./buttonGroups";

interface Entry {
  id: number;
  row: MainBtnRow;
}

@RefClass
export class MainButtonPrefabs extends Component {
  prefabs: Prefab[] = [];
}

/** Maximum number of offers and events in the row. The others are in a card that the last button opens. */
const MAX_IN_ROW = 5;
/** Seconds for which the list on the left stays open. Meanwhile no window opens by itself. */
const OPEN_SECONDS = { byItself: 3, byTap: 8 };
/** Height of the buttons in the card, in pixels. It has room for a countdown. */
const CARD_BUTTON_HEIGHT = 130;

/** The entry buttons around the idle battle, in their groups. */
export class HangUpButtons extends bind(SubView, {
  prefabs: MainButtonPrefabs,
  RIGHT: Node,
  RIGHT3: Node,
  right3Btn: GameButton,
  arrow: Node,
  more_shade: GameButton,
  more_list: Node,
  LEFT_BOTTOM_BG: Node,
  LEFT: Node,
  LEFT_TOP: Node,
  LEFT_FIX: Node,
  btn_left_bottom: GameButton,
}) {
  private readonly buttons = new Map<number, MainToolsButton>();
  private isCardOpen = false;
  /** The screen that was opened from the list on the left, and the button for it. */
  private openedFromList: { name: string; button: MainToolsButton } | undefined;
  private closeTimer = 0;

  override addEvents(): void {
    const { right3Btn, more_shade, btn_left_bottom } = this.ui;
    // The second tap of a double tap mustn't close a list again, nor hit what it shows.
    const onToggle = (button: GameButton, toggle: () => void): void =>
      this.onPress(button, () => {
        toggle();
        EarlyTaps.Ins.onScreenAppeared(this.root);
      });
    for (const button of [right3Btn, more_shade]) onToggle(button, () => this._right3BtnClick());
    // Closes the card when the player is led to the battle.
    this.listen(CommonModule.Ins, CommonModuleEventType.SwitchMainViewSubView, () => this.isCardOpen && this._right3BtnClick());
    onToggle(btn_left_bottom, () => this.showList(!this.ui.LEFT.active));
    // Closes the list when a screen covers it. After that screen, the list opens for a moment if other buttons have red dots.
    this.listen(UIMgr.Ins, UIEventType.Open, (_event, [name]) => {
      const tops = [UILayerType.View, UILayerType.FullScreen].map((layer) => UIMgr.Ins.getTopView(layer));
      const isOver = tops.some((view) => view?.name === name && view.isBlockInputEvents);
      if (!isOver || !this.ui.LEFT.active) return;
      const button = this.listButtons.find(({ root }) => inRect(EarlyTaps.Ins.lastTapPoint, root.worldRect));
      this.openedFromList = button && { name, button };
      this.showList(false);
    });
    this.listen(UIMgr.Ins, UIEventType.Close, (_event, [name]) => {
      if (name !== this.openedFromList?.name) return;
      const { button } = this.openedFromList;
      this.openedFromList = undefined;
      const hasOtherDots = this.listButtons.some((other) => other !== button && NoticeMgr.Ins.isNoticeShow(other.get().noticeType));
      if (hasOtherDots && !isHomeBusy()) this.showList(true, { byItself: true });
    });
    this.undo(() => TimeMgr.Ins.remove(this.closeTimer));
    const dots = HANDUP_BTN_GROUP_CONFIG.value.LEFT!.map((id) => MainBtnConfig.BTN_CONFIG[id]?.noticeType ?? 0).filter(Boolean);
    NoticeMgr.Ins.setChildType(NoticeType.HangupLeftBottomBtn, dots);
    this.undo(NoticeMgr.Ins.addNoticeListener(NoticeType.HangupLeftBottomBtn, btn_left_bottom.node, { x: 30, y: 30, scale: 0.8 }));
    this.undo(NoticeMgr.Ins.addNoticeListener(NoticeType.HangupMore, right3Btn.node, { x: 30, y: 34, scale: 0.8 }));
  }

  update(): void {
    for (const name of Object.keys(HANDUP_BTN_GROUP_CONFIG.value)) {
      // The offers ("RIGHT") are drawn together with the events.
      if (name === "RIGHT_NEW") this.updateOffers();
      else if (name !== "RIGHT") this.updateGroup(name);
    }
  }

  updateActivities(): void {
    this.updateOffers();
    for (const name of ["LEFT_TOP", "LEFT_FIX", "LEFT"]) this.updateGroup(name);
  }

  private updateGroup(name: string): void {
    const node = this.ResBase.getNode(name)!;
    for (const entry of this.updateVisible(name)) this.draw(entry, node);
    if (name === "LEFT_BOTTOM") Object.assign(this.ui.LEFT_BOTTOM_BG, { active: node.children.length > 0, width: node.width + 24 });
    if (name === "LEFT") this.ui.btn_left_bottom.node.active = node.children.length > 0;
  }

  /** The buttons of the list at the left. */
  private get listButtons(): MainToolsButton[] {
    return [...this.buttons.values()].filter(({ root }) => root.parent === this.ui.LEFT);
  }

  /** Opens or closes the list on the left. The buttons above it are hidden while it's open. */
  private showList(isOpen: boolean, { byItself = false } = {}): void {
    const { LEFT, LEFT_TOP, LEFT_FIX } = this.ui;
    stopTweens(LEFT);
    TimeMgr.Ins.remove(this.closeTimer);
    const seconds = byItself ? OPEN_SECONDS.byItself : OPEN_SECONDS.byTap;
    if (isOpen) this.closeTimer = TimeMgr.Ins.callLater(seconds, () => this.showList(false, { byItself: true }));
    LEFT.active = true;
    // A list that closes by itself still takes taps for a moment.
    LEFT.ignoresTouches = !isOpen && !byItself;
    LEFT_TOP.active = LEFT_FIX.active = LEFT.ignoresTouches;
    tween(LEFT)
      .to(0.15, { opacity: isOpen ? 255 : 0 })
      .call(() => {
        LEFT.active = isOpen;
        if (!isOpen) openNextPopUp();
      })
      // The buttons above wait, too, so that a tap on the list doesn't hit them.
      .delay(byItself ? 0.5 : 0)
      .call(() => {
        LEFT_TOP.active = !isOpen;
        LEFT_FIX.active = !isOpen;
      })
      .start();
  }

  /** Draws the offers and events: a few in the row, the others in the card. */
  updateOffers(): void {
    const { RIGHT, RIGHT3, more_list } = this.ui;
    const events = this.updateVisible("RIGHT_NEW");
    for (const { id, row } of events) {
      const { icon, label, hasCountdown } = entranceSettings(id);
      if (icon) row.icon = ResPathUtils.getActivityEntranceIconPath(icon);
      if (label) row.label = label;
      if (!hasCountdown) delete row.timerFunc;
      row.buttonType = BUTTON_TYPE.ICON_WITH_TIME;
    }
    const [firstOffer, ...offers] = this.updateVisible("RIGHT");
    if (firstOffer) this.draw(firstOffer, RIGHT);
    const room = firstOffer ? MAX_IN_ROW - 1 : MAX_IN_ROW;
    // A few buttons need no card.
    const isFew = offers.length + events.length <= room;
    const foremost = rankedEvents(events).slice(0, room);
    const inRow = isFew ? [...events, ...offers] : events.filter((event) => foremost.includes(event));
    for (const entry of inRow) this.draw(entry, RIGHT3);
    const inCard = isFew ? [] : [...offers, ...events.filter((event) => !inRow.includes(event))];
    const cardButtons = inCard.map((entry) => this.draw(entry, more_list));
    for (const { root } of cardButtons) root.height = CARD_BUTTON_HEIGHT;
    this.showCard(cardButtons);
  }

  private showCard(buttons: readonly MainToolsButton[]): void {
    const { more_shade, more_list, right3Btn, arrow } = this.ui;
    const isOpen = this.isCardOpen && buttons.length > 0;
    more_shade.node.active = more_list.active = isOpen;
    arrow.angle = isOpen ? 180 : 0;
    right3Btn.node.active = buttons.length > 0;
    NoticeMgr.Ins.removeCB(NoticeType.HangupMore);
    if (!isOpen) NoticeMgr.Ins.setChildType(NoticeType.HangupMore, buttons.map((button) => button.get().noticeType ?? 0));
  }

  private _right3BtnClick(): void {
    this.isCardOpen = !this.isCardOpen;
    this.updateOffers();
    if (!this.isCardOpen) openNextPopUp();
  }

  /** Returns the visible buttons of a group, and removes the others. */
  private updateVisible(group: string): Entry[] {
    const entries: Entry[] = [];
    for (const id of HANDUP_BTN_GROUP_CONFIG.value[group]!) {
      const row = MainBtnConfig.BTN_CONFIG[id];
      if (row && isShown(row)) {
        entries.push({ id, row });
      } else {
        this.buttons.get(id)?.destroy();
        this.buttons.delete(id);
      }
    }
    return entries;
  }

  private draw({ id, row }: Entry, parent: Node): MainToolsButton {
    row.showPLTView?.();
    let button = this.buttons.get(id);
    if (!button) {
      button = new MainToolsButton(this.create(row.buttonType));
      this.buttons.set(id, button);
    }
    button.root.name = `entry${id}`;
    parent.addChild(button.root);
    button.data = row;
    return button;
  }

  private create(type: BUTTON_TYPE): Node {
    const path = MainBtnConfig.BTN_PREFAB_BY_TYPE[type];
    return this.ui.prefabs.prefabs.find((prefab) => prefab._uuid === path)!.instantiate();
  }
}

/** Returns the events that may stand in the row: by rank, then those without a countdown, then the latest ones. */
function rankedEvents(events: readonly Entry[]): Entry[] {
  const startOf = ({ timerFunc, startFunc }: MainBtnRow): number => (timerFunc ? (startFunc?.() ?? 0) : Number.MAX_SAFE_INTEGER);
  const ranked = events.flatMap((event) => {
    const { rank } = entranceSettings(event.id);
    return rank ? [{ event, rank, start: startOf(event.row) }] : [];
  });
  ranked.sort((a, b) => b.rank - a.rank || b.start - a.start);
  return ranked.map(({ event }) => event);
}

/** Whether a button is shown. Invalid settings of an activity mustn't affect the other buttons. */
function isShown({ isOpenFunc, isShowWhenModuleLock, unlockModule }: MainBtnRow): boolean {
  let isOpen = false;
  Stage.Ins.guard(() => {
    isOpen = isOpenFunc();
  });
  return isOpen && (isShowWhenModuleLock || !unlockModule || isUnlocked(unlockModule));
}
