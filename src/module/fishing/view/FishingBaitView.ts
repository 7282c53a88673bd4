import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { BaseItem } from "@/component/ui/item/BaseItem";
import { ListView } from "@/component/ui/list/ListView";
import { FishingAttrDescLO } from "@/config/fishing";
import { ItemLO } from "@/config/item";
import type { Attribute } from "@/config/table";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { BasePanel } from "@/core/view/BasePanel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { Json } from "@/extension/basecore/Json";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import type { SentRequest } from "@/extension/socket/SentRequest";
import { bind } from "@/extension/view/ResBase";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { FishingProxy } from "@/proxy/proxy/FishingProxy";
import { BagModule, BagModuleEventType } from "../../bag/BagModule";
import { openScreen } from "../../common/openScreen";
import type { FishAttr } from "../component/FishAttrItemComponent";
import { FishingEventType, FishingModule } from "../FishingModule";

const baitAttrs = ({ effect }: ItemLO): readonly Attribute[] => (Json.parse(effect) ?? []) as Attribute[];

/** Returns the text for how many of a bait are left. */
function numOf(id: number): string {
  return id === FishingModule.Ins._CONFIG_FishingNormalBait ? i18n("无限") : `x${BagModule.Ins.getItemNumByID(id)}`;
}

/** Uses a bait, or opens the shop if none is left. */
function use(code: number): SentRequest | void {
  if (FishingModule.Ins.isBaitUsedUp(code)) return openScreen("FishingBaitShopView");
  return FishingProxy.Ins.UseBaitRequest({ code });
}

/** Row of a bait with its effect and number. */
@RefClass
export class FishBaitItemComponent extends bind(BaseComponent<ItemLO>, {
  item: BaseItem,
  lb_name: GameLabel,
  lb_num: GameLabel,
  lb_effect: GameLabel,
  btn_use: CommonButtonComponent,
}) {
  override onEnable(): void {
    this.onPress(this.ui.btn_use, () => use(this.data.id));
    this.onPress(this, () => openScreen("FishingBaitDetailView", { code: this.data.id }));
  }

  override setData(bait: ItemLO): void {
    super.setData(bait);
    const { item, lb_name, lb_num, lb_effect, btn_use } = this.ui;
    const isOut = FishingModule.Ins.isBaitUsedUp(bait.id);
    const isUsed = FishingModule.Ins.bait === bait.id && !isOut;
    item.data = { type: Entity.EEntityTypeItem, code: bait.id };
    lb_name.string = bait.name;
    lb_num.string = numOf(bait.id);
    const effects = baitAttrs(bait).map(([type, value]) =>
      `${FishingAttrDescLO.get(type)?.name} +${GeneralConfig.getFishingAttrValue(type, value)}%`,
    );
    lb_effect.string = effects.join("  ") || bait.desc;
    if (isUsed) {
      btn_use.string = i18n("使用中");
      btn_use.color = BTN_COLOR.SMALL_GREEN;
    } else if (isOut) {
      btn_use.string = i18n("购买");
      btn_use.color = BTN_COLOR.SMALL_BLUE;
    } else {
      btn_use.string = i18n("使用");
      btn_use.color = BTN_COLOR.SMALL_YELLOW;
    }
  }
}

/** All baits, the plain one first. */
@RefClass
export class FishingBaitView extends bind(BasePanel, { list: ListView, btn_shop: CommonButtonComponent }) {
  override skinName = "fishing/prefabs/fishingBaitView";

  override addEvents(): void {
    this.onPress(this.ui.btn_shop, () => openScreen("FishingBaitShopView"));
    this.listen(FishingModule.Ins, [FishingEventType.FishBaitUpdate, FishingEventType.FishingInfoUpdate], this.updateView);
    this.listen(BagModule.Ins, BagModuleEventType.Update, this.updateView);
  }

  override updateView(): void {
    FishingModule.Ins.markBaitsSeen();
    this.ui.list.dataProvider = FishingModule.Ins.baits;
  }
}

@RefClass
export class FishingBaitDetailView extends bind(BasePanel, {
  item: BaseItem,
  lb_name: GameLabel,
  lb_desc: GameLabel,
  attrs: ListView,
  btn_use: CommonButtonComponent,
}) {
  static override readonly demo = { code: 37000003 };
  override skinName = "fishing/prefabs/fishingBaitDetailView";
  private code = 0;

  override addEvents(): void {
    this.onPress(this.ui.btn_use, () => {
      const request = use(this.code);
      if (request) this.whenDone(request, () => FishingModule.Ins.bait === this.code, () => this.close());
    });
    this.listen(BagModule.Ins, BagModuleEventType.Update, () => this.updateView({ code: this.code }));
  }

  override updateView({ code }: { code: number }): void {
    this.code = code;
    const bait = ItemLO.get(code)!;
    const { item, lb_name, lb_desc, attrs } = this.ui;
    item.data = { type: Entity.EEntityTypeItem, code };
    lb_name.string = `${bait.name} ${numOf(code)}`;
    lb_desc.string = bait.desc;
    attrs.dataProvider = baitAttrs(bait).map(([type, value]): FishAttr => ({
      type, value, toFixed: 2, valuePrefix: "+", showBackgroung: true,
    }));
  }
}
