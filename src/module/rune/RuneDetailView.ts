import { BaseItem } from "@/component/ui/item/BaseItem";
import { ListView } from "@/component/ui/list/ListView";
import { BasePanel } from "@/core/view/BasePanel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { Rune_GameDef_S2C as Rune } from "@/proxy/proto/GameDefProto";
import { attrRows } from "../common/attributes";
import { baseAttrs, chosenAttrs } from "./runeAttrs";
import { HeroRuneDataLoader } from "./RuneEntity";

/** Details of a rune. */
@RefClass
export class RuneDetailView extends bind(BasePanel, { lb_title: GameLabel, item: BaseItem, attrList: ListView, lb_held: GameLabel }) {
  static override readonly demo = { code: 70000303 };

  override skinName = "rune/prefabs/runeDetailView";

  override updateView({ code, runeData }: { code: number; runeData?: Rune }): void {
    const rune = runeData ?? { code };
    const { lb_title, item, attrList, lb_held } = this.ui;
    const loader = HeroRuneDataLoader.of(rune);
    lb_title.string = loader.name;
    item.isShowNumLabel = false;
    item.data = loader;
    attrList.dataProvider = [...attrRows(baseAttrs(rune)), ...attrRows(chosenAttrs(rune), { showAttrIcon: true })];
    lb_held.string = i18n`拥有：${loader.heldNum}`;
  }
}
