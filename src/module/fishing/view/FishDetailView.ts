import { ColorCostBtnComponent } from "@/component/ui/ColorCostBtnComponent";
import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { FishColorLO, FishLO } from "@/config/fishing";
import { BasePanel } from "@/core/view/BasePanel";
import { parseColor } from "@/engine/color";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EColorType_Common_Enum as Color } from "@/proxy/proto/CommonProto";
import type { Fish_GameDef_S2C as Fish } from "@/proxy/proto/GameDefProto";
import { EntityDataLoader } from "../../common/entites/EntityDataLoader";
import { FishIconItemComponent } from "../component/FishIconItemComponent";
import { FishModelComponent } from "../component/FishModelComponent";
import { FISH_COLOR_CONFIG } from "../FishingEnum";
import { FishingModule } from "../FishingModule";
import { askToSell, sellFish } from "../sale";

/** Shows a new species, a rare fish or a record. */
@RefClass
export class FishDetailView extends bind(BasePanel, {
  _boxImg: GameSpine,
  _boxImg_effect: GameSpine,
  fish: FishModelComponent,
  lb_tier: GameLabel,
  news: Node,
  lb_news: GameLabel,
  card: FishIconItemComponent,
  btn_keep: CommonButtonComponent,
  btn_sell: ColorCostBtnComponent,
}) {
  static override readonly demo: Fish = { code: 205, size: 30 };

  override skinName = "fishing/prefabs/fishDetailView";
  private caught: Fish = {};

  override addEvents(): void {
    const { btn_keep, btn_sell } = this.ui;
    this.onPress(btn_keep, () => this.close());
    this.onPress(btn_sell, this.sell);
    // A sale's answer may have been lost.
    this.onLateReply(() => {
      if (!FishingModule.Ins.getFish(this.caught.uuid ?? "")) this.close();
    });
  }

  override updateView(fish: Fish): void {
    this.caught = fish;
    const { fish: model, card, lb_tier, news, lb_news, btn_sell } = this.ui;
    const { code = 0, size = 0 } = fish;
    const { color = 1, basePrice } = FishLO.get(code) ?? {};
    model.data = code;
    card.fish = fish;
    lb_tier.string = FishColorLO.get(color)?.name ?? "";
    lb_tier.node.color = parseColor(FISH_COLOR_CONFIG[color]!.color);
    const { num = 0, size: largest = 0 } = FishingModule.Ins.fishingHistoryInfoMap.getValue(code) ?? {};
    news.active = num === 1 || size >= largest;
    lb_news.string = num === 1 ? i18n("新发现") : i18n("新纪录");
    const [priceType = 0, priceCode = 0, price = 0] = basePrice?.[0] ?? [];
    btn_sell.node.active = price > 0;
    btn_sell.showCondition(`+${price}`, EntityDataLoader.Ins.getDataLoaderByTypeCode(priceType, priceCode)?.icon);
    this.loadComplete();
  }

  loadComplete(): void {
    const { _boxImg, _boxImg_effect } = this.ui;
    _boxImg.restartLoop("ui_diaodaola_02");
    _boxImg_effect.play("ui_diaodaola");
  }

  /** Closing the panel keeps the fish. */
  override onClose(): void {
    FishingModule.Ins.placeFish();
  }

  /** Asks for confirmation from orange on. */
  private sell(): void {
    const { uuid, code = 0 } = this.caught;
    const { color = 0, basePrice } = FishLO.get(code) ?? {};
    if (color >= Color.EColorTypeOrange) return askToSell(this.caught, "FishDetailView", () => this.close());
    sellFish({ uuid }, { price: basePrice ?? [], isQuiet: true });
    this.close();
  }
}
