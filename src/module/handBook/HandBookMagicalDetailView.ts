import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { BaseItem } from "@/component/ui/item/BaseItem";
import { ListView } from "@/component/ui/list/ListView";
import { MagicalLO, MagicalUpgradeLO } from "@/config/equip";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { COLOR_CONFIG } from "@/core/constant/ClientEnum";
import { BasePanel } from "@/core/view/BasePanel";
import { parseColor } from "@/engine/color";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { ownRows } from "@/rules/rows";
import { maxStarAttrs, STAR_QUALITY } from "@/rules/treasures";
import { openScreen } from "../common/openScreen";
import { MagicalDataLoader } from "../magical/MagicalEntity";
import type { TreasureRow } from "../magical/treasureRows";
import { HandBookMagicAttrDetailView } from "./HandBookMagicAttrDetailView";

/** A treasure at the first and at the highest level. */
@RefClass
export class HandBookMagicalDetailView extends bind(BasePanel, {
  magicalItem: BaseItem,
  magicalName: GameLabel,
  magicalQuality: GameLabel,
  magicalDesc: GameLabel,
  basicAttrList: ListView,
  lb_rule: GameLabel,
  btn_preview: CommonButtonComponent,
  upStarAttrGroup: Node,
  upStarAttrList: ListView,
}) {
  static override readonly demo = { magicalCode: 80000002 };

  override skinName = "handBook/prefabs/handBookMagicDetailView";
  private code = 0;

  override addEvents(): void {
    this.onPress(this.ui.btn_preview, () => openScreen(HandBookMagicAttrDetailView, { magicalCode: this.code }));
  }

  override updateView({ magicalCode }: { magicalCode: number }): void {
    this.code = magicalCode;
    const { magicalItem, magicalName, magicalQuality, magicalDesc, basicAttrList, lb_rule, upStarAttrGroup, upStarAttrList } = this.ui;
    const loader = MagicalDataLoader.of({ code: magicalCode });
    const { name = "", qualityName = "", color = "#ffffff" } = COLOR_CONFIG[loader.color] ?? {};
    const [, least = 0, most = 0] = MagicalLO.get(magicalCode)?.initEntryNum ?? [];
    const range = least === most ? `${least}` : i18n`${least}~${most}`;
    magicalItem.isShowNumLabel = false;
    magicalItem.loader = loader;
    magicalName.string = loader.name;
    magicalName.node.color = magicalQuality.node.color = parseColor(color);
    magicalQuality.string = i18n`品质：${i18n(qualityName)}`;
    magicalDesc.string = loader.desc;
    lb_rule.string = i18n`${i18n(name)}品质随机获得${range}条属性`;
    basicAttrList.dataProvider = this.baseRows();
    upStarAttrGroup.active = loader.color >= STAR_QUALITY;
    upStarAttrList.dataProvider = maxStarAttrs(ownRows).map(([type, value]): TreasureRow => ({ type, value, valuePrefix: "+" }));
  }

  /** Returns the attributes at the first level, each with its value at the last. */
  private baseRows(): TreasureRow[] {
    const levels = MagicalUpgradeLO.rows.filter(({ code }) => code === this.code).sort((a, b) => a.level - b.level);
    const lastValues = new Map(levels.at(-1)?.attr);
    return (levels[0]?.attr ?? []).map(([type, value]) => {
      return { type, value, valuePrefix: "+", appendTxt: `→${GeneralConfig.getAttrValueStr(type, lastValues.get(type))}` };
    });
  }
}
