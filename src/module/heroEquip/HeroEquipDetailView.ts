import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { BaseItem } from "@/component/ui/item/BaseItem";
import { ListView } from "@/component/ui/list/ListView";
import { UIUtils } from "@/core/utils/UIUtils";
import type { Rect } from "@/engine/geometry";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { Equip_GameDef_S2C as Equip } from "@/proxy/proto/GameDefProto";
import { plainAttrRows } from "../common/attributes";
import { BubblePanel } from "../common/BubblePanel";
import { openScreen } from "../common/openScreen";
import { HeroModule } from "../hero/HeroModule";
import { HeroEquipDataLoader } from "./EquipEntity";
import { HeroEquipModule } from "./HeroEquipModule";
import { HeroEquipUtils } from "./HeroEquipUtils";

interface EquipDetail {
  equip: Equip;
  /** The tapped cell. */
  posInfo?: Rect;
}

/** Tooltip with the attributes of a piece of equipment. */
@RefClass
export class HeroEquipDetailView extends bind(BubblePanel, {
  item: BaseItem,
  lb_name: GameLabel,
  lb_level: GameLabel,
  lb_desc: GameLabel,
  attrs: ListView,
  btn_reset: CommonButtonComponent,
}) {
  static override demo(): EquipDetail {
    const [equip] = HeroEquipModule.Ins.getHeroEquips(HeroModule.Ins.getHeroBySubType(1001)?.uuid)!;
    return { equip: equip!, posInfo: { x: -200, y: 0, width: 100, height: 100 } };
  }

  override skinName = "hero/prefabs/heroEquipDetailView";
  private equip!: Equip;

  override addEvents(): void {
    super.addEvents();
    this.onPress(this.ui.btn_reset, () => {
      openScreen("HeroEquipResetPanel", { uuid: this.equip.uuid });
      this.close();
    });
  }

  override updateView({ equip, posInfo }: EquipDetail): void {
    this.equip = equip;
    const { item, lb_name, lb_level, lb_desc, attrs, btn_reset } = this.ui;
    const { code, level = 0, sectionLevel, uuid } = equip;
    const loader = HeroEquipDataLoader.of(equip);
    Object.assign(item, { isShowNumLabel: false, isShowLevelLabel: false });
    item.loader = loader;
    UIUtils.showName(lb_name, loader);
    UIUtils.showText(lb_level, level ? i18n`等级：${level}/${HeroEquipUtils.getMaxLevel(code, sectionLevel)}` : "");
    lb_desc.string = loader.desc;
    attrs.dataProvider = plainAttrRows(HeroEquipUtils.getEquipLevelCostCfg(code, level)?.attr ?? []);
    btn_reset.node.active = level > 0 && !!HeroEquipModule.Ins.getEquipByUuid(uuid);
    this.place(posInfo);
  }
}
