import { BaseItem } from "@/component/ui/item/BaseItem";
import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EEntityType_Common_Enum as Entity, MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import type { Hero_GameDef_S2C as Hero, Vehicle_GameDef_S2C as Vehicle } from "@/proxy/proto/GameDefProto";
import { openScreen } from "../common/openScreen";
import { NoticeMgr } from "../notice/NoticeMgr";
import { HorseDetailView, type HorseDetailViewData } from "./HorseDetailView";
import { HorseEventType, HorseModule } from "./HorseModule";
import { HorseSelectView } from "./HorseSelectView";

/** The player's own hero, or another player's with its vehicles and their level. */
interface HorseSlotData {
  heroUuid?: string;
  hero?: Hero;
  horseList?: Iterable<Vehicle>;
  horseLevel?: number;
}

/** The place of a hero's vehicle: a tap shows it, or offers vehicles to ride. */
@RefClass
export class HorseSlot extends bind(BaseComponent<HorseSlotData>, { item: BaseItem, empty: Node, plus: Node }) {
  override onEnable(): void {
    this.onPress(this, this.onTap);
    this.listen(HorseModule.Ins, HorseEventType.horseUpdate, () => this.setData(this.data));
  }

  private get horse(): Vehicle | undefined {
    const { heroUuid, hero, horseList = [] } = this.data;
    return heroUuid ? HorseModule.Ins.getHeroPosHorse(heroUuid) : [...horseList].find((one) => one.heroUuid === hero?.uuid);
  }

  override setData(data: HorseSlotData): void {
    super.setData(data);
    if (!data) return;
    const { horse, ui: { item, empty, plus } } = this;
    plus.active = !!data.heroUuid;
    item.node.active = !!horse;
    empty.active = !horse;
    item.isShowNumLabel = false;
    const { horseLevel = 1 } = data;
    const level = data.heroUuid ? undefined : HorseModule.Ins.getReallyLevelByNum(horseLevel);
    item.data = horse ? { type: Entity.EEntityTypeVehicle, code: horse.code ?? 0, originData: horse, horseLevel: level } : null;
    NoticeMgr.Ins.setNoticeImg(this.node, !!data.heroUuid && HorseModule.Ins.checkHeroEquipHorseHaveRed(data.heroUuid), { x: 52, y: 52 });
  }

  private onTap(): void {
    const { horse: horseInfo, data: { heroUuid, hero: horseWearHero, horseLevel = 1 } } = this;
    const open = (detail: HorseDetailViewData): void => openScreen(HorseDetailView, detail);
    if (heroUuid && !UnlockMgr.Ins.checkPass(Feature.Vehicle, true).allow) return;
    if (heroUuid && !horseInfo) return openScreen(HorseSelectView, heroUuid);
    if (!horseInfo) return PopMgr.Ins.show(i18n("未穿戴载具"));
    const { getReallyLevel: horseLevelBig, horseMainLevel: horseLevelPre } = HorseModule.Ins;
    if (heroUuid) open({ horseInfo, horseLevelBig, horseLevelPre, showUpBtn: true, showPutDownBtn: true });
    else open({ horseInfo, horseWearHero, horseLevelBig: HorseModule.Ins.getReallyLevelByNum(horseLevel), horseLevelPre: horseLevel });
  }
}
