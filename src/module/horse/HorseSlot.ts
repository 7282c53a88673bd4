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
import { WORN_GEAR_DOT } from "../notice/NoticeImg";
import { NoticeMgr } from "../notice/NoticeMgr";
import { HorseDetailView } from "./HorseDetailView";
import { HorseEventType, HorseModule } from "./HorseModule";
import { HorseSelectView } from "./HorseSelectView";

/** One of the player's heroes, or another player's hero, with that player's vehicles and their level. */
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
    return heroUuid ? HorseModule.Ins.getHeroPosHorse(heroUuid) : [...horseList].find((horse) => horse.heroUuid === hero?.uuid);
  }

  override setData(data: HorseSlotData): void {
    super.setData(data);
    if (!data) return;
    const { horse } = this;
    const { item, empty, plus } = this.ui;
    const { heroUuid, horseLevel = 1 } = data;
    plus.active = !!heroUuid;
    item.node.active = !!horse;
    empty.active = !horse;
    item.isShowNumLabel = false;
    const shownLevel = heroUuid ? undefined : HorseModule.Ins.getReallyLevelByNum(horseLevel);
    item.data = horse ? { type: Entity.EEntityTypeVehicle, code: horse.code ?? 0, originData: horse, horseLevel: shownLevel } : null;
    NoticeMgr.Ins.setNoticeImg(this.node, !!heroUuid && HorseModule.Ins.checkHeroEquipHorseHaveRed(heroUuid), horse && WORN_GEAR_DOT);
  }

  private onTap(): void {
    if (this.data.heroUuid) this.openMine(this.data.heroUuid);
    else this.openOther();
  }

  private openMine(heroUuid: string): void {
    if (!UnlockMgr.Ins.checkPass(Feature.Vehicle, true).allow) return;
    const { horse: horseInfo } = this;
    if (!horseInfo) return openScreen(HorseSelectView, heroUuid);
    const { getReallyLevel: horseLevelBig, horseMainLevel: horseLevelPre } = HorseModule.Ins;
    openScreen(HorseDetailView, { horseInfo, horseLevelBig, horseLevelPre, showUpBtn: true, showPutDownBtn: true });
  }

  private openOther(): void {
    const { horse: horseInfo } = this;
    if (!horseInfo) return PopMgr.Ins.show(i18n("未穿戴载具"));
    const { hero: horseWearHero, horseLevel: horseLevelPre = 1 } = this.data;
    const horseLevelBig = HorseModule.Ins.getReallyLevelByNum(horseLevelPre);
    openScreen(HorseDetailView, { horseInfo, horseWearHero, horseLevelBig, horseLevelPre });
  }
}
