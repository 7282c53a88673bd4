import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { BaseItem } from "@/component/ui/item/BaseItem";
import { UIMgr } from "@/core/manager/UIMgr";
import { UnlockMgr } from "@/core/manager/UnlockMgr";
import type { BasePanel } from "@/core/view/BasePanel";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { BtnEventType } from "@/extension/components/BtnEventType";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { UILayerType } from "@/extension/view/ViewEnums";
import { EEntityType_Common_Enum as Entity, MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { HorseDetailView } from "./HorseDetailView";
import { HorseEventType, HorseModule } from "./HorseModule";
import { HorseSelectView } from "./HorseSelectView";
import { HorseView } from "./HorseView";

/** What a hero rides, by the hero's uuid, with the ways to change and to improve it. */
@RefClass
export class HorseSlotComp extends bind(BaseComponent<string>, {
  item: BaseItem,
  horseName: GameLabel,
  btn_choose: CommonButtonComponent,
  btn_train: CommonButtonComponent,
  redNode: Node,
}) {
  override onEnable(): void {
    this.listen(HorseModule.Ins, HorseEventType.horseUpdate, () => this.setData(this.data));
    this.listen(this.ui.item.getComponent(GameButton)!, BtnEventType.OnTouchTap, this.explain);
    this.listen(this.ui.btn_choose, BtnEventType.OnTouchTap, () => this.lead(HorseSelectView, this.data));
    this.listen(this.ui.btn_train, BtnEventType.OnTouchTap, () => this.lead(HorseView, { horseCode: this.code }));
  }

  override setData(heroUuid: string): void {
    super.setData(heroUuid);
    const { item, horseName, redNode } = this.ui;
    const { code } = this;
    item.data = code ? { type: Entity.EEntityTypeVehicle, code } : null;
    horseName.string = item.loader?.name || i18n("暂无载具");
    redNode.active = HorseModule.Ins.canEquipHorse(heroUuid);
  }

  private explain(): void {
    const { getReallyLevel: horseLevelBig, horseMainLevel: horseLevelPre } = HorseModule.Ins;
    const horseInfo = HorseModule.Ins.getHeroPosHorse(this.data);
    if (horseInfo) this.lead(HorseDetailView, { horseInfo, horseLevelBig, horseLevelPre, showUpBtn: true, showPutDownBtn: true });
  }

  private get code(): number {
    return HorseModule.Ins.getHeroPosHorse(this.data)?.code ?? 0;
  }

  private lead(view: new () => BasePanel, data: unknown): void {
    if (UnlockMgr.Ins.checkPass(Feature.Vehicle, true).allow) UIMgr.Ins.open(view, UILayerType.View, data);
  }
}
