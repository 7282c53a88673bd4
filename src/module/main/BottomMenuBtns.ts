import { EventSubView } from "@/core/view/EventSubView";
import { whenWhole } from "@/core/view/whenWhole";
import { Node } from "@/engine/Node";
import { stopTweens, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import type { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { GameSprite } from "@/extension/game/GameSprite";
import { bind } from "@/extension/view/ResBase";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { CommonModule } from "../common/CommonModule";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";

export enum BottomMenuViewEventType {
  Click = 0,
}

/** How far a selected tab's picture rises; its caption stays. */
const LIFT = 30;

const elements = {
  hit: GameButton,
  lift: Node,
  icon: GameSpine,
  icon_unselect: GameSprite,
  choose_bg: Node,
  un_choose_bg: Node,
  lock: Node,
  red: GameSprite,
};

/** A tab of the bottom menu: for one state of the main menu. */
export abstract class BottomMenuBaseSubBtn extends bind(EventSubView, elements) {
  static readonly Duration = 0.3;
  static readonly SelectBtnSize = { width: 144, height: 90 };
  static readonly UnSelectBtnSize = { width: 115, height: 70 };
  static readonly SelectLabelY = -15;
  static readonly UnSelectLabelY = 15;
  static readonly UnSelecIconColor = 0xa0a0a0;

  abstract readonly module: number;
  protected abstract readonly notice: number;
  IsValid = true;
  private nameLabel: GameLabel | undefined;
  private selected = false;
  private stopWaiting = (): void => {};

  get isSelect(): boolean {
    return this.selected;
  }

  set isSelect(value: boolean) {
    if (this.selected === value) return;
    this.selected = value;
    this.draw(BottomMenuBaseSubBtn.Duration);
  }

  override init(node: Node): void {
    super.init(node);
    this.draw(0);
  }

  setNameLabel(label: GameLabel): void {
    this.nameLabel = label;
    this.draw(0);
  }

  override addEvents(): void {
    this.onPress(this.ui.hit, () => this.dispatchEvent(BottomMenuViewEventType.Click, this));
    this.undo(() => NoticeMgr.Ins.removeNoticeListener(this.notice, this.ui.red.node));
    this.UpdateValidState();
  }

  UpdateValidState(): void {
    this.IsValid = CommonModule.Ins.isStateValid(this.module);
    const { lock, red } = this.ui;
    lock.active = !this.IsValid;
    red.node.active = false;
    if (this.IsValid) NoticeMgr.Ins.addNoticeListenerFromCustom(this.notice, red);
  }

  private draw(duration: number): void {
    const { choose_bg, un_choose_bg, icon, icon_unselect, lift } = this.ui;
    const { SelectBtnSize, UnSelectBtnSize, SelectLabelY, UnSelectLabelY, UnSelecIconColor } = BottomMenuBaseSubBtn;
    const { selected, root } = this;
    const { width, height } = selected ? SelectBtnSize : UnSelectBtnSize;
    choose_bg.active = selected;
    un_choose_bg.active = !selected;
    icon.node.active = selected;
    icon_unselect.node.active = true;
    icon_unselect.node.color = selected ? 0xffffff : UnSelecIconColor;
    this.stopWaiting();
    if (selected) {
      icon.restartLoop("daiji");
      // The still picture is shown until the animated one has loaded.
      this.stopWaiting = whenWhole([icon.node], () => {
        icon_unselect.node.active = false;
      });
    }
    const move = (node: Node, values: Partial<Pick<Node, "width" | "y" | "scaleX" | "scaleY">>): void => {
      stopTweens(node);
      if (duration) tween(node).to(duration, values).start();
      else Object.assign(node, values);
    };
    move(root, { width });
    const scale = height / SelectBtnSize.height;
    move(lift, { y: selected ? LIFT : 0, scaleX: scale, scaleY: scale });
    if (this.nameLabel) move(this.nameLabel.node, { y: selected ? SelectLabelY : UnSelectLabelY });
  }
}

@RefClass
export class BottomMenuHeroBtn extends BottomMenuBaseSubBtn {
  readonly module = Feature.Hero;
  protected readonly notice = NoticeType.HeroMenu;
}

@RefClass
export class BottomMenuEquipmentBtn extends BottomMenuBaseSubBtn {
  readonly module = Feature.Equip;
  protected readonly notice = NoticeType.EquipmentMenu;
}

@RefClass
export class BottomMenuCrystalBtn extends BottomMenuBaseSubBtn {
  readonly module = Feature.CrystalTower;
  protected readonly notice = NoticeType.CrystalMenu;
}

@RefClass
export class BottomMenuAdventureBtn extends BottomMenuBaseSubBtn {
  readonly module = Feature.Risk;
  protected readonly notice = NoticeType.AdvtureMenu;
}

@RefClass
export class BottomMenuBagBtn extends BottomMenuBaseSubBtn {
  readonly module = Feature.Bag;
  protected readonly notice = NoticeType.bagEntryRedpoint;
}

@RefClass
export class BottomMenuCampaignBtn extends BottomMenuBaseSubBtn {
  readonly module = Feature.Campaign;
  protected readonly notice = NoticeType.CampaignMenu;
}
