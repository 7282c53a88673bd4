import { UserCacheMgr } from "@/core/userCache/UserCacheMgr";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { SubView } from "@/core/view/SubView";
import { Component } from "@/engine/Component";
import { Node } from "@/engine/Node";
import type { Prefab } from "@/engine/Prefab";
import { Stage } from "@/engine/Stage";
import { stopTweens, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BtnEventType } from "@/extension/components/BtnEventType";
import { GameButton } from "@/extension/game/GameButton";
import { bind } from "@/extension/view/ResBase";
import { BUTTON_TYPE, isUnlocked, MainBtnConfig, type MainBtnRow } from "../main/MainBtnConfig";
import { MainToolsButton } from "../main/MainToolsButton";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";
import { entranceSettings, HANDUP_BTN_GROUP_CONFIG } from "./buttonGroups";

/** What the entry buttons are made of. */
@RefClass
export class MainButtonPrefabs extends Component {
  prefabs: Prefab[] = [];
}

const UNFOLDED = "isRight3NodeHide";
const COLUMNS = 6;
const slot = (index: number): { x: number; y: number } => ({ x: -30 - 88 * (index % COLUMNS), y: -60 - 110 * Math.floor(index / COLUMNS) });
const WITHOUT_TIME = 15;

/** The entry buttons around the idle battle, in their groups. */
export class HangUpButtons extends bind(SubView, {
  prefabs: MainButtonPrefabs,
  RIGHT3: Node,
  right3Btn: GameButton,
  LEFT_BOTTOM_BG: Node,
  LEFT: Node,
  btn_left_bottom: GameButton,
}) {
  private readonly buttons = new Map<number, MainToolsButton>();

  override addEvents(): void {
    const { right3Btn, btn_left_bottom } = this.ui;
    this.listen(right3Btn, BtnEventType.OnTouchTap, this._right3BtnClick);
    this.listen(btn_left_bottom, BtnEventType.OnTouchTap, () => this.showList(!this.ui.LEFT.active));
    const dots = HANDUP_BTN_GROUP_CONFIG.value.LEFT!.map((id) => MainBtnConfig.BTN_CONFIG[id]?.noticeType ?? 0).filter(Boolean);
    NoticeMgr.Ins.setChildType(NoticeType.HangupLeftBottomBtn, dots);
    this.undo(NoticeMgr.Ins.addNoticeListener(NoticeType.HangupLeftBottomBtn, btn_left_bottom.node, { x: 30, y: 30, scale: 0.8 }));
  }

  update(): void {
    for (const name of Object.keys(HANDUP_BTN_GROUP_CONFIG.value)) {
      if (name === "RIGHT_NEW") this.updateFolding();
      else this.updateGroup(name);
    }
  }

  updateActivities(): void {
    for (const name of ["RIGHT", "LEFT_TOP"]) this.updateGroup(name);
  }

  private updateGroup(name: string): void {
    const node = this.ResBase.getNode(name)!;
    for (const [id, row] of this.shown(name)) this.draw(id, row, node);
    if (name === "LEFT_BOTTOM") Object.assign(this.ui.LEFT_BOTTOM_BG, { active: node.children.length > 0, width: node.width + 24 });
    if (name === "LEFT") this.ui.btn_left_bottom.node.active = node.children.length > 0;
  }

  /** The list at the left comes out of its button, and goes back there. */
  private showList(isOpen: boolean): void {
    const { LEFT } = this.ui;
    stopTweens(LEFT);
    LEFT.active = true;
    tween(LEFT)
      .to(0.15, { opacity: isOpen ? 255 : 0 })
      .call(() => (LEFT.active = isOpen))
      .start();
  }

  /** Offers and events: some always stand in their slots, the others fold away. */
  updateFolding(): void {
    const { RIGHT3, right3Btn } = this.ui;
    const { unfolded } = this;
    const standing: MainToolsButton[] = [];
    const folded: MainToolsButton[] = [];
    for (const [id, row] of this.shown("RIGHT_NEW")) {
      const [icon, label, always, timer] = entranceSettings(id);
      if (icon) row.icon = ResPathUtils.getActivityEntranceIconPath(icon);
      if (label) row.label = label;
      if (timer === 0) delete row.timerFunc;
      row.buttonType = BUTTON_TYPE.ICON_WITH_TIME;
      (always ? standing : folded).push(this.draw(id, row, RIGHT3));
    }
    for (const { root } of folded) root.active = unfolded;
    const inSlots = unfolded ? [...standing, ...folded] : standing;
    inSlots.forEach((button, i) => {
      const { x, y } = slot(i);
      button.root.setPosition(x, y + (button.get().timerFunc ? 0 : WITHOUT_TIME));
    });

    const { node } = right3Btn;
    const { x, y } = slot(inSlots.length);
    node.active = folded.length > 0;
    node.setPosition(x, y + 10);
    node.angle = unfolded ? 180 : 0;
    const waits = !unfolded && folded.some((button) => NoticeMgr.Ins.isNoticeShow(button.get().noticeType));
    NoticeMgr.Ins.setNoticeImg(node, waits, { x: 18, y: 22 });
  }

  private get unfolded(): boolean {
    return UserCacheMgr.Ins.getBaseTypeData(UNFOLDED) === 1;
  }

  private _right3BtnClick(): void {
    UserCacheMgr.Ins.saveBaseTypeData(UNFOLDED, this.unfolded ? 0 : 1);
    this.updateFolding();
  }

  /** The buttons of a group that show now; the others go. */
  private shown(group: string): [number, MainBtnRow][] {
    const rows = MainBtnConfig.BTN_CONFIG;
    const open = HANDUP_BTN_GROUP_CONFIG.value[group]!.filter((id) => {
      if (rows[id] && isShown(rows[id])) return true;
      this.buttons.get(id)?.destroy();
      this.buttons.delete(id);
      return false;
    });
    return open.map((id) => [id, rows[id]!]);
  }

  private draw(id: number, row: MainBtnRow, parent: Node): MainToolsButton {
    row.showPLTView?.();
    let button = this.buttons.get(id);
    if (!button) this.buttons.set(id, (button = new MainToolsButton(this.create(row.buttonType))));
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

/** An activity with settings of another shape costs its button alone. */
function isShown({ isOpenFunc, isShowWhenModuleLock, unlockModule }: MainBtnRow): boolean {
  let isOpen = false;
  Stage.Ins.guard(() => (isOpen = isOpenFunc()));
  return isOpen && (isShowWhenModuleLock || !unlockModule || isUnlocked(unlockModule));
}
