import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { BaseItem } from "@/component/ui/item/BaseItem";
import { ListView } from "@/component/ui/list/ListView";
import { FishColorLO, FishLO } from "@/config/fishing";
import { parseColor } from "@/engine/color";
import type { Rect } from "@/engine/geometry";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { BubblePanel } from "../../common/BubblePanel";
import { FISH_COLOR_CONFIG } from "../FishingEnum";
import { FishingModule } from "../FishingModule";

interface FishDetailData {
  fishCode: number;
  /** Area of the tapped cell. */
  posInfo?: Rect;
}

/** Bubble with the details of a species. */
@RefClass
export class FishingSimpleDetailView extends bind(BubblePanel, {
  base_item: BaseItem,
  lb_name: GameLabel,
  fishRateImg: GameSprite,
  rateEffect: GameSpine,
  lb_color: GameLabel,
  lb_size: GameLabel,
  lb_num: GameLabel,
  lb_desc: GameLabel,
  upLevelAttrList: ListView,
  btn_left: CommonButtonComponent,
}) {
  static override readonly demo: FishDetailData = { fishCode: 205, posInfo: { x: -60, y: 0, width: 120, height: 120 } };

  override skinName = "fishing/prefabs/fishingSimpleDetailView";

  override addEvents(): void {
    super.addEvents();
    this.onPress(this.ui.btn_left, this.callBackLeft);
  }

  callBackLeft(): void {
    this.closeView();
  }

  closeView(): void {
    this.close();
  }

  override updateView({ fishCode: code, posInfo }: FishDetailData): void {
    const { base_item, lb_name, fishRateImg, rateEffect, lb_color, lb_size, lb_num, lb_desc, upLevelAttrList } = this.ui;
    const { name = "", color = 1, desc1 = "", sizeRage, attrRage } = FishLO.get(code) ?? {};
    base_item.data = { type: Entity.EEntityTypeFish, code };
    lb_name.string = name;
    const look = FISH_COLOR_CONFIG[color]!;
    lb_name.node.color = parseColor(look.color);
    fishRateImg.source = look.rateImageSource;
    rateEffect.node.active = !!look.rateffectAction;
    rateEffect.repeat(look.rateffectAction);
    lb_color.string = FishColorLO.get(color)?.name ?? "";
    const [smallest = 0, largest = 0] = sizeRage ?? [];
    lb_size.string = i18n`体长 ${smallest}–${largest}厘米`;
    const { num = 0, size = 0 } = FishingModule.Ins.fishingHistoryInfoMap.getValue(code) ?? {};
    lb_num.string = num ? i18n`钓到过${num}条，最大${size}厘米` : i18n("还没有钓到过");
    lb_desc.string = desc1;
    upLevelAttrList.dataProvider = (attrRage ?? []).map(([type, _lowest, highest]) => ({ type, value: highest, valuePrefix: "≤" }));
    this.place(posInfo);
  }
}
