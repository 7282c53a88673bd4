import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { BaseItem } from "@/component/ui/item/BaseItem";
import type { IChosenItemDataInfo } from "@/component/ui/item/ItemSelecter";
import { ListView } from "@/component/ui/list/ListView";
import { MagicalLO } from "@/config/equip";
import { ItemTypeLO } from "@/config/item";
import { UIUtils } from "@/core/utils/UIUtils";
import type { Rect } from "@/engine/geometry";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameRichText } from "@/extension/game/GameRichText";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { MagicalType_Magical_Enum as TreasureType } from "@/proxy/proto/MagicalProto";
import { EPropType_Prop_Enum as ItemType } from "@/proxy/proto/PropProto";
import { ItemDataLoader } from "../bag/ItemEntity";
import { AddResButton } from "./AddResButton";
import { BubblePanel } from "./BubblePanel";
import type { IEntityDataLoader } from "./entites/entities";
import { EntityActionType } from "./entites/EntityActionType";
import { EntityDataLoader } from "./entites/EntityDataLoader";
import { isObtainable } from "./obtainable";
import { openScreen } from "./openScreen";

const KINDS: Partial<Record<Entity, string>> = {
  [Entity.EEntityTypeMoney]: "货币",
  [Entity.EEntityTypeExp]: "经验",
  [Entity.EEntityTypeMagical]: "神器",
  [Entity.EEntityTypeGuildIcon]: "旗帜",
  [Entity.EEntityTypeGuildAvatar]: "头像",
};

/** Returns the name of an entity's kind. */
export function kindOf(loader: IEntityDataLoader): string {
  const { type, code } = loader;
  if (loader instanceof ItemDataLoader) return ItemTypeLO.get(loader.config?.type ?? 0)?.desc ?? "";
  const isFood = type === Entity.EEntityTypeMagical && MagicalLO.get(code)?.type === Number(TreasureType.Exp);
  return i18n(isFood ? "消耗道具" : (KINDS[type as Entity] ?? ""));
}

/** Returns the choices of a choice box, without those that the player can't have yet. */
export function choicesOf(loader: IEntityDataLoader): IChosenItemDataInfo[] {
  if (!(loader instanceof ItemDataLoader) || loader.config?.type !== ItemType.EPropTypeSelectBox) return [];
  const choices = loader.pool.filter(([type, code]) => isObtainable(type, code));
  return choices.map(([type, code, num]) => ({ type, code, num, selectEnable: false, isSelect: false }));
}

/** Returns a function that shows the skin or title that an item gives, if any. */
function previewOf(loader: IEntityDataLoader): (() => void) | undefined {
  if (!(loader instanceof ItemDataLoader) || loader.config?.type === ItemType.EPropTypeAvatar) return undefined;
  const effect = loader.effectData;
  if (!Array.isArray(effect) || effect.length !== 2) return undefined;
  const [type, code] = effect as [Entity, number];
  if (type === Entity.EEntityTypeSummonerDerma) return () => openScreen("SummonerSkinSubView", code);
  if (type === Entity.EEntityTypeDerma) return () => openScreen("HandBookSkinDetailView", { skinCode: code });
  return type === Entity.EEntityTypeSummonerTitle ? () => openScreen("SummonerTitleView", loader.code) : undefined;
}

export interface ItemDetailData {
  data: IEntityDataLoader;
  /** Bounds of the tapped cell. */
  posInfo?: Rect;
}

/** A short description of a tapped entity and its contents, shown beside it. */
@RefClass
export class ItemSimpleDetailView extends bind(BubblePanel, {
  base_item: BaseItem,
  lb_name: GameLabel,
  lb_sub_name: GameLabel,
  lb_desc: GameRichText,
  gp_reward: ListView,
  btn_left: CommonButtonComponent,
  btn_probability: CommonButtonComponent,
  btn_synthesis: CommonButtonComponent,
  ColorBtn: CommonButtonComponent,
  quickAddResBtn: AddResButton,
}) {
  static override get demo(): ItemDetailData {
    const data = EntityDataLoader.Ins.getDataLoaderByTypeCode(Entity.EEntityTypeItem, 30000303)!;
    return { data, posInfo: { x: -300, y: 0, width: 100, height: 100 } };
  }

  override skinName = "resources/prefabs/view/entites/detai/item_simple_detail_view";
  private shown: ItemDetailData | undefined;
  private preview: (() => void) | undefined;

  override addEvents(): void {
    super.addEvents();
    const { btn_left, btn_probability, btn_synthesis, ColorBtn } = this.ui;
    this.onPress(btn_left, () => this.close());
    this.onPress(btn_probability, () => {
      openScreen("BagItemProbabilityView", { dataString: this.item?.config?.rewardsShow });
    });
    this.onPress(btn_synthesis, this.showSynthesis);
    this.onPress(ColorBtn, () => this.preview?.());
  }

  override updateView(shown?: ItemDetailData): void {
    this.shown = shown;
    this.preview = undefined;
    if (!shown) return;
    const { data } = shown;
    const { base_item, lb_name, lb_sub_name, lb_desc, btn_probability, btn_synthesis, ColorBtn, quickAddResBtn } = this.ui;
    base_item.isShowNumLabel = false;
    base_item.loader = data;
    UIUtils.showName(lb_name, data);
    UIUtils.showText(lb_sub_name, kindOf(data));
    UIUtils.showText(lb_desc, data.desc);
    const { type, rewardsShow } = this.item?.config ?? {};
    btn_probability.node.active = !!rewardsShow;
    btn_synthesis.node.active = !rewardsShow && type === ItemType.EPropTypeChip2;
    this.preview = previewOf(data);
    ColorBtn.node.active = !!this.preview;
    quickAddResBtn.data = data;
    this.showChoices(choicesOf(data));
    this.place(shown.posInfo);
  }

  private get item(): ItemDataLoader | undefined {
    const { data } = this.shown ?? {};
    return data instanceof ItemDataLoader ? data : undefined;
  }

  private showChoices(choices: IChosenItemDataInfo[]): void {
    const { node, content } = this.ui.gp_reward;
    this.ui.gp_reward.dataProvider = choices;
    node.active = choices.length > 0;
    content.spacingY = choices[0]?.type === Entity.EEntityTypeHero ? 20 : 10;
    if (choices.length > 6) node.height = 410;
    else node.height = choices.length > 3 ? 330 : 160;
  }

  private showSynthesis(): void {
    const [product] = this.item?.pool ?? [];
    if (!product) return;
    const [type, code] = product;
    EntityDataLoader.Ins.getDataLoaderByTypeCode(type, code)?.showDetails(EntityActionType.Detial, this.ui.gp_main.worldRect);
  }
}

// More classes of the same view, so that details can open over one another.

@RefClass
export class ItemSimpleDetailView_Again extends ItemSimpleDetailView {}
@RefClass
export class ItemSimpleDetailView_Box extends ItemSimpleDetailView {}
@RefClass
export class ItemSimpleDetailView_Box_Two extends ItemSimpleDetailView {}
@RefClass
export class ItemSimpleDetailView_Box_Three extends ItemSimpleDetailView {}
@RefClass
export class ItemSimpleDetailView_Synthesis extends ItemSimpleDetailView {}
