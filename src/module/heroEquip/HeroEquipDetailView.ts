import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { HeroAttrItemComponent } from "@/component/ui/HeroAttrItemComponent";
import { BaseItem } from "@/component/ui/item/BaseItem";
import { ListView } from "@/component/ui/list/ListView";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { COLOR_2_FONT_COLOR } from "@/core/constant/ClientEnum";
import { BasePanel } from "@/core/view/BasePanel";
import { parseColor } from "@/engine/color";
import type { Rect } from "@/engine/geometry";
import { Node, NodeEvent } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BtnEventType } from "@/extension/components/BtnEventType";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { Equip_GameDef_S2C as Equip } from "@/proxy/proto/GameDefProto";
import { openScreen } from "../common/openScreen";
import { HeroModule } from "../hero/HeroModule";
import { EquipDataLoader } from "./EquipEntity";
import { HeroEquipModule } from "./HeroEquipModule";
import { HeroEquipUtils } from "./HeroEquipUtils";

export interface EquipDetail {
  equip: Equip;
  /** The tapped cell. */
  posInfo?: Rect;
}

/** Says beside a piece of equipment what it gives. */
@RefClass
export class HeroEquipDetailView extends bind(BasePanel, {
  node_touch: Node,
  gp_main: Node,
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
  override useDefaultAnimation = false;
  override maskDuration = 0.1;
  private detail!: EquipDetail;

  override init(): void {
    this.ui.attrs.setItemComponent(HeroAttrItemComponent);
  }

  override addEvents(): void {
    this.listen(this.ui.node_touch, NodeEvent.TouchEnd, () => this.close());
    this.listen(this.ui.gp_main, NodeEvent.SizeChanged, this.place);
    this.listen(this.ui.btn_reset, BtnEventType.OnTouchTap, () => {
      openScreen("HeroEquipResetPanel", { uuid: this.detail.equip.uuid });
      this.close();
    });
  }

  override updateView(detail: EquipDetail): void {
    this.detail = detail;
    const { equip } = detail;
    const { item, lb_name, lb_level, lb_desc, attrs, btn_reset } = this.ui;
    const { code, level = 0, sectionLevel, uuid } = equip;
    const loader = EquipDataLoader.of(equip);
    Object.assign(item, { isShowNumLabel: false, isShowLevelLabel: false });
    item.loader = loader;
    lb_name.string = loader.name;
    lb_name.node.color = parseColor(COLOR_2_FONT_COLOR[loader.color] ?? "#ffffff");
    lb_level.string = i18n`等级：${level}/${HeroEquipUtils.getMaxLevel(code, sectionLevel)}`;
    lb_desc.string = loader.desc;
    attrs.reSetDataProvider = (HeroEquipUtils.getEquipLevelCostCfg(code, level)?.attr ?? []).map(([type, value]) => ({ type, value }));
    btn_reset.node.active = level > 0 && !!HeroEquipModule.Ins.getEquipByUuid(uuid);
    this.place();
  }

  override onOpenAnimationCompleted(): void {
    this.place();
  }

  private place(): void {
    const { posInfo } = this.detail;
    if (posInfo) GeneralConfig.setItemDetailViewPos(posInfo, this.ui.gp_main, this.root);
  }
}
