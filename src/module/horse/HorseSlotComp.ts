import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { VehiclesLO } from "@/config/summoner";
import { UIMgr } from "@/core/manager/UIMgr";
import { UnlockMgr } from "@/core/manager/UnlockMgr";
import type { BasePanel } from "@/core/view/BasePanel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { BtnEventType } from "@/extension/components/BtnEventType";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { UILayerType } from "@/extension/view/ViewEnums";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { NoticeMgr } from "../notice/NoticeMgr";
import { HorseEventType, HorseModule } from "./HorseModule";
import { HorseSelectView } from "./HorseSelectView";
import { HorseSlot } from "./HorseSlot";
import { HorseView } from "./HorseView";

/** What a hero rides, by the hero's uuid, with the ways to change and to improve it. */
@RefClass
export class HorseSlotComp extends bind(BaseComponent<string>, {
  slot: HorseSlot,
  horseName: GameLabel,
  btn_choose: CommonButtonComponent,
  btn_train: CommonButtonComponent,
}) {
  override onEnable(): void {
    this.listen(HorseModule.Ins, HorseEventType.horseUpdate, () => this.setData(this.data));
    this.listen(this.ui.btn_choose, BtnEventType.OnTouchTap, () => this.lead(HorseSelectView, this.data));
    this.listen(this.ui.btn_train, BtnEventType.OnTouchTap, () => this.lead(HorseView, { horseCode: this.code }));
  }

  override setData(heroUuid: string): void {
    super.setData(heroUuid);
    this.ui.slot.data = { heroUuid };
    const { horseName, btn_choose, btn_train } = this.ui;
    const horse = HorseModule.Ins.getHeroPosHorse(heroUuid);
    horseName.string = VehiclesLO.get(this.code)?.name ?? i18n("暂无载具");
    NoticeMgr.Ins.setNoticeImg(btn_choose.node, HorseModule.Ins.canEquipHorse(heroUuid), { x: 46, y: 26 });
    NoticeMgr.Ins.setNoticeImg(btn_train.node, !!horse && HorseModule.Ins.isHorseCanUpLvAndStar(horse), { x: 46, y: 26 });
  }

  private get code(): number {
    return HorseModule.Ins.getHeroPosHorse(this.data)?.code ?? 0;
  }

  private lead(view: new () => BasePanel, data: unknown): void {
    if (UnlockMgr.Ins.checkPass(Feature.Vehicle, true).allow) UIMgr.Ins.open(view, UILayerType.View, data);
  }
}
