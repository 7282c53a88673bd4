import { BaseItem } from "@/component/ui/item/BaseItem";
import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ListItemRenderComponent } from "@/component/ui/list/ListItemRenderComponent";
import { ListView } from "@/component/ui/list/ListView";
import type { Triple } from "@/config/table";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { UIUtils } from "@/core/utils/UIUtils";
import { BasePanel } from "@/core/view/BasePanel";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EntityDataLoader } from "../../common/entites/EntityDataLoader";

/** A prize that can be wished for. */
export interface Wish {
  reward: Triple | undefined;
  remaining: number;
  total: number;
}

export interface WishChoice {
  wishes: readonly Wish[];
  /** Index of the chosen prize; -1 for none. */
  chosen: number;
  /** Caption of the tab, if there are several lists. */
  tab?: string;
  choose(place: number): void;
}

const MARGIN = 2;
/** Up to this number, the prizes are centred. */
const FEW = 3;

@RefClass
export class ActView414ChooseItem extends bind(ListItemRenderComponent<Wish & { isChosen: boolean }>, {
  base_item: BaseItem, img_chose: Node, lb_left: GameLabel, soldOut: Node,
}) {
  override setData(wish: Wish & { isChosen: boolean }): void {
    super.setData(wish);
    const { base_item, img_chose, lb_left, soldOut } = this.ui;
    base_item.data = GeneralConfig.entityOf(wish.reward);
    // The number below tells how many are left.
    base_item.isShowNumLabel = !wish.total;
    img_chose.active = wish.isChosen;
    lb_left.string = wish.total ? `${wish.remaining}/${wish.total}` : "";
    soldOut.active = !wish.remaining;
    UIUtils.setGrey(base_item.node, !wish.remaining);
  }
}

/** Lets the player choose a grand prize to wish for. */
@RefClass
export class ActView414Choose extends bind(BasePanel, {
  list: ListView, nullLabel: GameLabel, baseitemnode: Node, base_item: BaseItem, nameLabel: GameLabel, titleLabel: GameLabel,
  btn_sure: CommonButtonComponent, btn_cancel: CommonButtonComponent,
}) {
  static override readonly demo: WishChoice = {
    wishes: ([[1, 1, 100], [3, 30000102, 1], [3, 30000303, 1]] as const).map((reward, i) => ({ reward, remaining: i, total: 2 })),
    chosen: 1,
    choose: () => {},
  };

  override skinName = "activity/prefabs/views/ActView414Choose";
  protected choice!: WishChoice;
  private place = -1;

  override addEvents(): void {
    const { list, btn_sure, btn_cancel } = this.ui;
    this.onPick(list, (_wish: Wish, place) => this.pick(place));
    this.onPress(btn_sure, this.confirm);
    this.onPress(btn_cancel, this.close);
  }

  override updateView(choice: WishChoice): void {
    this.show(choice);
  }

  protected show(choice: WishChoice): void {
    this.choice = choice;
    const { node, content, itemWidth } = this.ui.list;
    const { length } = choice.wishes;
    const freeWidth = node.width + content.spacingX - length * (itemWidth + content.spacingX);
    content.paddingLeft = length > FEW ? MARGIN : freeWidth / 2;
    this.pick(choice.chosen);
  }

  private pick(place: number): void {
    const { list, nullLabel, baseitemnode, base_item, nameLabel, titleLabel } = this.ui;
    this.place = place;
    const { wishes } = this.choice;
    list.dataProvider = wishes.map((wish, i) => ({ ...wish, isChosen: i === place }));
    const prize = GeneralConfig.entityOf(wishes[place]?.reward);
    nullLabel.node.active = !prize;
    baseitemnode.active = !!prize;
    base_item.data = prize;
    const loader = prize && EntityDataLoader.Ins.getDataLoader(prize);
    nameLabel.string = loader?.name ?? "";
    titleLabel.string = loader?.desc ?? "";
  }

  private confirm(): void {
    const wish = this.choice.wishes[this.place];
    if (!wish) return PopMgr.Ins.show(i18n("请选择大奖"));
    if (!wish.remaining) return PopMgr.Ins.show(i18n("该大奖已经抽完"));
    this.close();
    this.choice.choose(this.place);
  }
}
