import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { BaseItem } from "@/component/ui/item/BaseItem";
import type { IChosenItemDataInfo } from "@/component/ui/item/ItemSelecter";
import { ListEvent } from "@/component/ui/list/ListEvent";
import { ListView } from "@/component/ui/list/ListView";
import { MultOptGroup } from "@/component/ui/MultOptGroup";
import type { Triple } from "@/config/table";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { BasePanel } from "@/core/view/BasePanel";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameRichText } from "@/extension/game/GameRichText";
import { i18n } from "@/extension/language/i18n";
import type { SentRequest } from "@/extension/socket/SentRequest";
import { bind } from "@/extension/view/ResBase";
import type { Compound_Bag_C2S, UseProp_Bag_C2S } from "@/proxy/proto/BagProto";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { EPropType_Prop_Enum as ItemType } from "@/proxy/proto/PropProto";
import { isReplyAbout } from "@/proxy/proxy";
import { BagProxy } from "@/proxy/proxy/BagProxy";
import type { BaseEntityDataLoader } from "../common/entites/BaseEntityDataLoader";
import { EntityDataLoader } from "../common/entites/EntityDataLoader";
import { isObtainable } from "../common/obtainable";
import { openScreen } from "../common/openScreen";
import { BagModule, BagModuleEventType } from "./BagModule";
import type { ItemDataLoader } from "./ItemEntity";

export interface ItemUseData {
  itemInfo: ItemDataLoader;
  /** Limits how many can be used, where there's no room for more of their contents. */
  maxNum?: number;
  /** Called instead of using the item. */
  customUseFunc?(count: number): void;
}

const itemOf = (code: number): ItemDataLoader =>
  EntityDataLoader.Ins.getDataLoaderByTypeCode(Entity.EEntityTypeItem, code) as ItemDataLoader;

const loaderOf = ([type, code, num]: Triple): BaseEntityDataLoader => EntityDataLoader.Ins.getDataLoader({ type, code, num })!;

/** Uses a number of one item: opens boxes, possibly with a choice, or combines fragments. */
@RefClass
export class BagItemUseView extends bind(BasePanel, {
  head: GameButton,
  base_item: BaseItem,
  lb_name: GameLabel,
  lb_desc: GameRichText,
  gp_choices: Node,
  list: ListView,
  count: MultOptGroup,
  btn_probability: CommonButtonComponent,
  btn_use: CommonButtonComponent,
}) {
  static override get demo(): ItemUseData {
    return { itemInfo: itemOf(30000303) };
  }

  override skinName = "bag/prefabs/view/bagItemUseView";
  /** Whether the item's contents are shown. */
  protected readonly showsContent: boolean = true;
  private use!: ItemUseData;
  private choices: IChosenItemDataInfo[] = [];

  override addEvents(): void {
    const { head, list, btn_use, btn_probability } = this.ui;
    this.listen(list.node, ListEvent.ListItemTouched, this.choose);
    this.onPress(btn_use, () => this.confirm(this.ui.count.node.active ? this.ui.count.num : 1));
    const showOdds = (): void => openScreen("BagItemProbabilityView", { dataString: this.use.itemInfo.config?.rewardsShow });
    for (const button of [head, btn_probability]) this.onPress(button, showOdds);
    const { UseBagItem, CompoundBagItem } = BagModuleEventType;
    this.listen(BagModule.Ins, [UseBagItem, CompoundBagItem], () => {
      if (isReplyAbout<UseProp_Bag_C2S | Compound_Bag_C2S>({ code: this.use.itemInfo.code })) this.close();
    });
  }

  override updateView(use: ItemUseData): void {
    this.use = use;
    const { itemInfo, maxNum } = use;
    const { head, base_item, lb_name, lb_desc, count, btn_use, btn_probability, gp_choices, list } = this.ui;
    const contents = itemInfo.pool.filter(([type, code]) => isObtainable(type, code));
    const isSingle = contents.length === 1;
    // A single choice is selected already.
    this.choices = contents.map(([type, code, num]) => {
      return { type, code, num, selectEnable: this.isChoice && !isSingle, isSelect: this.isChoice && isSingle };
    });
    const showsList = this.showsContent && contents.length > 1;
    gp_choices.active = showsList;
    list.dataProvider = showsList ? this.choices : [];
    const loader = this.showsContent && isSingle ? loaderOf(contents[0]!) : itemInfo;
    base_item.loader = loader;
    lb_name.string = loader.name;
    lb_desc.string = itemInfo.desc;
    const maxUses = maxNum ?? Math.floor(itemInfo.hasNum / (itemInfo.compoundNum || 1));
    count.node.active = maxUses > 1;
    count.max = Math.max(maxUses, 1);
    count.num = 1;
    btn_use.string = itemInfo.isFragment ? i18n("合 成") : i18n("使 用");
    btn_probability.node.active = head.enabled = !!itemInfo.config?.rewardsShow;
  }

  private get isChoice(): boolean {
    const { config, pool } = this.use.itemInfo;
    return config?.type === ItemType.EPropTypeSelectBox && pool.length > 1;
  }

  private choose(index: number, isSelect: boolean): void {
    this.choices = this.choices.map((choice, i) => ({ ...choice, isSelect: i === index && isSelect }));
    this.ui.list.dataProvider = this.choices;
    BagModule.Ins.dispatchEvent(BagModuleEventType.BagItemUseCheck);
  }

  private confirm(num: number): void {
    const { itemInfo, maxNum = Infinity, customUseFunc } = this.use;
    const { code, isFragment } = itemInfo;
    if (num > maxNum) return PopMgr.Ins.show(i18n("已达到神器背包上限"));
    if (customUseFunc) {
      this.close();
      return customUseFunc(num);
    }
    const closeWhenDone = (request: SentRequest): void => {
      this.whenDone(request, BagModule.Ins.spentSinceNow(code), () => this.close());
    };
    if (isFragment) return closeWhenDone(BagProxy.Ins.CompoundRequest({ code, num }));
    const chosen = this.choices.find(({ isSelect }) => isSelect);
    if (this.isChoice && !chosen) return PopMgr.Ins.show(i18n("请选择道具再使用"));
    closeWhenDone(BagProxy.Ins.UsePropRequest({ code, num, ...(this.isChoice && { id: chosen!.code }) }));
  }
}

/** The same for items without a choice. */
@RefClass
export class BagNonselectableItemUsePanel extends BagItemUseView {
  static override get demo(): ItemUseData {
    return { itemInfo: itemOf(30000301) };
  }

  protected override readonly showsContent = false;
}
