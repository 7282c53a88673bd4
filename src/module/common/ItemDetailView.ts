import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { BaseItem } from "@/component/ui/item/BaseItem";
import { ListView } from "@/component/ui/list/ListView";
import { MultOptGroup } from "@/component/ui/MultOptGroup";
import { ItemLO, PropertyColorLO } from "@/config/item";
import { TimerManager } from "@/core/manager/TimerManager";
import { NumberFormatUtils } from "@/core/utils/NumberFormatUtils";
import { UIUtils } from "@/core/utils/UIUtils";
import { BasePanel } from "@/core/view/BasePanel";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameRichText } from "@/extension/game/GameRichText";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { EItemUseType_Prop_Enum as UseType, EPropType_Prop_Enum as ItemType } from "@/proxy/proto/PropProto";
import { BagProxy } from "@/proxy/proxy/BagProxy";
import { BOX_TYPES } from "../bag/BagModule";
import { ItemDataLoader } from "../bag/ItemEntity";
import { AddResButton } from "./AddResButton";
import { CommonModule, CommonModuleEventType } from "./CommonModule";
import { entitiesText } from "./CommonTipsDialog";
import type { IEntityDataLoader } from "./entites/entities";
import { EntityDataLoader } from "./entites/EntityDataLoader";
import { choicesOf, kindOf } from "./ItemSimpleDetailView";
import { leadTo } from "./leadTo";
import { openScreen } from "./openScreen";

/** Something that the player can do with an entity. */
interface Action {
  text: string;
  /** Greatest number that can be chosen, if there is a choice. */
  max?: number;
  run(count: number): void;
}

/** Returns codes of ways to obtain more. */
export const waysOf = ({ type, code }: IEntityDataLoader): readonly number[] =>
  (type === Entity.EEntityTypeItem ? ItemLO.get(code)?.ways : PropertyColorLO.find(type, code)?.modules) ?? [];

function actionsOf(loader: IEntityDataLoader): Action[] {
  if (!(loader instanceof ItemDataLoader) || !loader.config) return [];
  const { code, hasNum, config, compoundNum } = loader;
  const { type, useType, moduleId, sellRewards, goodsId } = config;
  const isChoice = type === ItemType.EPropTypeSelectBox;
  const buy: Action[] = goodsId ? [{ text: "购 买", run: () => loader.showBuyView() }] : [];
  if (hasNum <= 0) return buy;
  const choose = (): void => openScreen("BagItemUseView", { itemInfo: loader });
  const actions: Action[] = [];
  if (useType === UseType.Direct && isChoice) actions.push({ text: "使 用", run: choose });
  // Other items are used on their own screens.
  if (useType === UseType.Direct && !isChoice && BOX_TYPES.includes(type)) {
    actions.push({ text: "使 用", max: hasNum, run: (num) => BagProxy.Ins.UsePropRequest({ code, num }) });
  }
  if (hasNum >= compoundNum && compoundNum > 0) {
    const max = Math.floor(hasNum / compoundNum);
    actions.push({ text: "合 成", max, run: (num) => BagProxy.Ins.CompoundRequest({ code, num }) });
  }
  if (moduleId > 0) actions.push({ text: "前 往", run: () => leadTo(moduleId) });
  if (sellRewards.length > 0) {
    actions.push({ text: "出 售", max: hasNum, run: (num) => BagProxy.Ins.SellPropRequest({ code, num }) });
  }
  return [...actions, ...buy];
}

function showAction(button: CommonButtonComponent, action: Action | undefined): void {
  button.node.active = !!action;
  button.string = i18n(action?.text ?? "");
}

export interface ItemDetailViewData {
  data: IEntityDataLoader;
  /** Shows the ways to obtain it at once. */
  showAccess?: boolean;
}

/** Details of an entity that the player holds, and the actions for it. */
@RefClass
export class ItemDetailView extends bind(BasePanel, {
  base_item: BaseItem,
  lb_name: GameLabel,
  lb_sub_name: GameLabel,
  lb_num: GameLabel,
  lb_desc: GameRichText,
  lb_price: GameRichText,
  lb_limit: GameLabel,
  gp_reward: ListView,
  gp_access: Node,
  list_access: ListView,
  btn_access: CommonButtonComponent,
  mult_opt_group: MultOptGroup,
  btn_left: CommonButtonComponent,
  btn_right: CommonButtonComponent,
  quickAddResBtn: AddResButton,
}) {
  static override get demo(): ItemDetailViewData {
    return { data: EntityDataLoader.Ins.getDataLoaderByTypeCode(Entity.EEntityTypeItem, 30000302)!, showAccess: true };
  }

  override skinName = "resources/prefabs/view/entites/detai/item_detail_view";
  /** The last one gets the right button. */
  private actions: Action[] = [];

  override addEvents(): void {
    const { btn_access, btn_left, btn_right } = this.ui;
    this.onPress(btn_access, () => this.showWays(true));
    this.onPress(btn_left, () => this.act(this.actions.at(-2)));
    this.onPress(btn_right, () => this.act(this.actions.at(-1)));
    this.listen(CommonModule.Ins, CommonModuleEventType.ItemAccessJump, () => this.close());
  }

  override updateView({ data, showAccess = false }: ItemDetailViewData): void {
    const { base_item, lb_name, lb_sub_name, lb_num, lb_desc, lb_price, gp_reward, list_access, quickAddResBtn } = this.ui;
    base_item.isShowNumLabel = false;
    base_item.loader = data;
    UIUtils.showName(lb_name, data);
    lb_sub_name.string = kindOf(data) || i18n("道具");
    // Experience has no amount to show, as levels use it up.
    lb_num.node.active = data.type !== Number(Entity.EEntityTypeExp);
    lb_num.string = i18n`数量：${NumberFormatUtils.formatNumStyle1(data.hasNum)}`;
    lb_desc.string = data.desc;
    quickAddResBtn.data = data;
    const choices = choicesOf(data);
    gp_reward.node.active = choices.length > 0;
    gp_reward.dataProvider = choices;
    const item = data instanceof ItemDataLoader ? data : undefined;
    this.showLimit(item);
    const price = item?.config?.sellRewards ?? [];
    lb_price.node.active = price.length > 0;
    lb_price.string = i18n`出售可得${entitiesText(price)}`;
    list_access.dataProvider = [...waysOf(data)];
    this.showWays(showAccess);
    this.offer(actionsOf(data).slice(0, 2).reverse());
  }

  private showLimit(item: ItemDataLoader | undefined): void {
    const { lb_limit } = this.ui;
    const isOfEvent = item?.config?.type === ItemType.EPropTypeExchangeActivityItem;
    if (item?.expiredDt) UIUtils.showText(lb_limit, i18n`有效期至${TimerManager.Ins.getFormatBySecond5(item.expiredDt)}`);
    else UIUtils.showText(lb_limit, isOfEvent ? i18n("请在活动期间进行兑换，活动结束后道具将无法使用") : "");
  }

  private showWays(visible: boolean): void {
    const { gp_access, btn_access, list_access } = this.ui;
    const hasWays = list_access.dataProvider.length > 0;
    gp_access.active = hasWays && visible;
    btn_access.node.active = hasWays && !visible;
  }

  private offer(actions: Action[]): void {
    this.actions = actions;
    const { btn_left, btn_right, mult_opt_group } = this.ui;
    const max = Math.max(0, ...actions.map((action) => action.max ?? 0));
    mult_opt_group.node.active = max > 1;
    Object.assign(mult_opt_group, { max: Math.max(max, 1), num: 1 });
    showAction(btn_left, actions.at(-2));
    showAction(btn_right, actions.at(-1));
  }

  private act(action: Action | undefined): void {
    this.close();
    action?.run(Math.min(this.ui.mult_opt_group.num, action.max ?? 1));
  }
}
