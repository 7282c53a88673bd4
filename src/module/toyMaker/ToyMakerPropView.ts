import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { HeroDynamicModel } from "@/component/ui/HeroDynamicModel";
import { BaseItem } from "@/component/ui/item/BaseItem";
import { MultOptGroup, MultOptGroupTypes } from "@/component/ui/MultOptGroup";
import { ToyMakerEntryLO } from "@/config/gashapon";
import { ShopLO } from "@/config/shop";
import { ConfigMgr } from "@/core/config/ConfigMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { BasePanel } from "@/core/view/BasePanel";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { ShopType_Shop_Enum as Shop } from "@/proxy/proto/ShopProto";
import { ToyMakerProxy } from "@/proxy/proxy/ToyMakerProxy";
import { CommonModule, CommonModuleEventType } from "../common/CommonModule";
import type { IEntityDataLoader } from "../common/entites/entities";
import { ShopModule } from "../shop/ShopModule";
import { MachineType, ToyMakerEventType, ToyMakerModule } from "./ToyMakerModule";

const MOST = 10;
const GRAB = 1;

/** Each machine's keeper, the name of its pictures, and its texts. */
const TEXTS = {
  [MachineType.Normal]: {
    model: "DLSS_01", look: "putong", grab: "普通抓取", exchange: "普通兑换", question: "确定消耗普通代币，抓取玩具吗？", purchase: ",进行兑换普通代币吗",
  },
  [MachineType.Advanced]: {
    model: "MDS_01", look: "gaoji", grab: "高级抓取", exchange: "高级兑换", question: "确定消耗高级代币，抓取玩具吗？", purchase: ",进行兑换高级代币吗",
  },
};

interface Open {
  /** 1 grabs, 2 buys tokens. */
  type: number;
  toyMakerType: MachineType;
}

/** Asks how often to grab, or how many tokens to buy. */
@RefClass
export class ToyMakerPropView extends bind(BasePanel, {
  title_bg: GameSprite,
  lb_title: GameLabel,
  stage: GameSprite,
  star: GameSprite,
  model: HeroDynamicModel,
  item: BaseItem,
  lb_cost: GameLabel,
  exchange: Node,
  img_price: GameSprite,
  lb_after: GameLabel,
  count: MultOptGroup,
  btn_cancel: CommonButtonComponent,
  btn_sure: CommonButtonComponent,
}) {
  static override readonly demo: Open = { type: GRAB, toyMakerType: MachineType.Normal };

  override skinName = "toyMaker/prefabs/view/toyMakerPropView";
  private request!: Open;

  override addEvents(): void {
    const { count, btn_cancel, btn_sure } = this.ui;
    this.listen(count, MultOptGroupTypes.NumberChanged, this.onOptNumChanged);
    this.onPress(btn_cancel, () => this.close());
    this.onPress(btn_sure, this.confirm);
    this.listen(ToyMakerModule.Ins, ToyMakerEventType.toyMaker, () => this.close());
    this.listen(CommonModule.Ins, CommonModuleEventType.CloseCommonRewardView, () => this.close());
  }

  override updateView(request: Open): void {
    this.request = request;
    const { type, toyMakerType } = request;
    const { title_bg, lb_title, stage, star, model, item, lb_cost, exchange, img_price, count } = this.ui;
    const texts = TEXTS[toyMakerType];
    const isGrab = type === GRAB;
    title_bg.source = `toyMaker/new_ui/wanjun_img_${texts.look}01`;
    stage.source = `toyMaker/bg/wanjun_img_${texts.look}02`;
    star.source = `toyMaker/new_ui/wanjun_img_${texts.look}03`;
    model.model = ResPathUtils.getSkeletonPath(texts.model);
    lb_title.string = i18n(isGrab ? texts.grab : texts.exchange);
    lb_cost.string = i18n(texts.question);
    lb_cost.node.active = isGrab;
    exchange.active = !isGrab;
    const token = ToyMakerEntryLO.get(toyMakerType)?.itemCosts.entites.get(0);
    if (token) item.data = { type: token.type, code: token.code, num: token.hasNum };
    img_price.source = this.price?.icon ?? "";
    count.maxTips = i18n("道具不足");
    count.max = Math.max(this.most, 1);
    count.num = isGrab ? Math.min(this.most, MOST) : 1;
    this.showPrice();
    if (!isGrab) ShopModule.Ins.getShopInfo(Shop.ShopTypeToyGash);
  }

  private get goods(): ShopLO | null {
    const pairs = ConfigMgr.getConstJson<[number, number][]>("ToyGashShopCode") ?? [];
    return ShopLO.get(pairs.find(([type]) => type === Number(this.request.toyMakerType))?.[1] ?? 0);
  }

  /** The price of one token. */
  private get price(): IEntityDataLoader | undefined {
    return this.goods?.costs.entites.get(0) ?? undefined;
  }

  /** Most that the player can pay. */
  private get most(): number {
    const { type, toyMakerType } = this.request;
    if (type === GRAB) return ToyMakerEntryLO.get(toyMakerType)?.itemCosts.entites.get(0)?.hasNum ?? 0;
    return this.price ? Math.floor(this.price.hasNum / this.price.num) : 0;
  }

  private onOptNumChanged(): void {
    const { count } = this.ui;
    const { most } = this;
    const limit = (applies: boolean, notice: string, num: number): void => {
      if (!applies) return;
      PopMgr.Ins.show(notice);
      count.num = num;
    };
    limit(count.num >= MOST, i18n("每轮最大进行10次抓取"), MOST);
    limit(count.num >= most, i18n("道具不足"), most);
    limit(count.num <= 1, i18n("不能再少了"), 1);
    this.showPrice();
  }

  private showPrice(): void {
    const sum = (this.price?.num ?? 0) * this.ui.count.num;
    this.ui.lb_after.string = `x${sum}${i18n(TEXTS[this.request.toyMakerType].purchase)}`;
  }

  private confirm(): void {
    const { type, toyMakerType: code } = this.request;
    const { num } = this.ui.count;
    if (num > this.most) return PopMgr.Ins.show(i18n("道具不足"));
    if (type === GRAB) return void ToyMakerProxy.Ins.MakeRequest({ code, num });
    const sold = ShopModule.Ins.getLocalShopInfo(Shop.ShopTypeToyGash)?.buyRecords.find(({ id }) => id === this.goods?.id);
    if (sold) ShopModule.Ins.buyGoods(sold.id, sold.grid, num);
  }
}
