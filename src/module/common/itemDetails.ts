import { UIMgr } from "@/core/manager/UIMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { i18n } from "@/extension/language/i18n";
import { UILayerType } from "@/extension/view/ViewEnums";
import { EItemUseType_Prop_Enum as UseType, EPropType_Prop_Enum as ItemType } from "@/proxy/proto/PropProto";
import { ItemDataLoader } from "../bag/ItemEntity";
import { type IEntityDataLoader, entityPorts } from "./entites/entities";
import { EntityActionType, EntityGetWayType } from "./entites/EntityActionType";
import { ItemDetailView, waysOf } from "./ItemDetailView";
import {
  ItemSimpleDetailView,
  ItemSimpleDetailView_Again,
  ItemSimpleDetailView_Box,
  ItemSimpleDetailView_Box_Three,
  ItemSimpleDetailView_Box_Two,
  ItemSimpleDetailView_Synthesis,
} from "./ItemSimpleDetailView";
import { openScreen } from "./openScreen";

/** Returns the class of an entity's bubble. A tap on something in a box's bubble opens another one over it. */
function bubbleOf(loader: IEntityDataLoader): typeof ItemSimpleDetailView {
  if (UIMgr.Ins.isOpen(ItemSimpleDetailView_Box_Two)) return ItemSimpleDetailView_Box_Three;
  if (UIMgr.Ins.isOpen(ItemSimpleDetailView_Box)) return ItemSimpleDetailView_Box_Two;
  const { type, useType } = (loader instanceof ItemDataLoader && loader.config) || {};
  if (type === ItemType.EPropTypeSelectBox && useType === UseType.Direct) return ItemSimpleDetailView_Box;
  if (type === ItemType.EPropTypeChip2) return ItemSimpleDetailView_Synthesis;
  return UIMgr.Ins.isOpen(ItemSimpleDetailView) ? ItemSimpleDetailView_Again : ItemSimpleDetailView;
}

/** Layer for details: that of games while one is shown. */
const detailsLayer = (): UILayerType => (UIMgr.Ins.gameView ? UILayerType.ExtGame : UILayerType.View);

entityPorts.showDetails.fill((data, action, posInfo) => {
  if (action === EntityActionType.Detial_User) openScreen(ItemDetailView, { data }, detailsLayer());
  else openScreen(bubbleOf(data), { data, posInfo }, detailsLayer());
});
entityPorts.showGetWay.fill((data) => openScreen(ItemDetailView, { data, showAccess: true }));
entityPorts.showLack.fill((loader, way) => {
  if (way === EntityGetWayType.Panel && waysOf(loader).length) loader.showGetWay();
  else PopMgr.Ins.show(i18n`${loader.name}不足`);
});
