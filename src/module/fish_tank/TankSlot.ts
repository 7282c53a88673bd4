import { FishingBoxUpgradeLO, FishLO } from "@/config/fishing";
import { ITEM_COLOR_2_FRAME } from "@/core/constant/ClientEnum";
import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { Dictionary } from "@/extension/basecore/Dictionary";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import type { Fish_GameDef_S2C as Fish, Hero_GameDef_S2C as Hero } from "@/proxy/proto/GameDefProto";
import { openScreen } from "../common/openScreen";
import { NoticeMgr } from "../notice/NoticeMgr";
import { FishTankFishSwimCmp } from "./components/FishTankFishSwimCmp";
import { FishTankEventType, FishTankModule } from "./FishTankModule";
import type { FishByType } from "./vos/FishTankFishSwimCmpVo";

/** `heroUuid` for one of the player's heroes, with `teamId` on a numbered team; the other fields for another player's hero. */
interface TankSlotData {
  heroUuid?: string;
  teamId?: number;
  hero?: Hero;
  fishList?: Iterable<Fish>;
  fishTankLevel?: number;
}

/** Groups fish by type. The slots are numbered in the given order. */
export function groupFish(fishList: Iterable<Fish> = []): FishByType {
  const groups: FishByType = new Dictionary();
  for (const fish of fishList) {
    const type = FishLO.get(fish.code ?? 0)?.type ?? 0;
    if (!groups.contains(type)) groups.add(type, new Dictionary());
    const group = groups.getValue(type)!;
    group.add(group.length + 1, fish);
  }
  return groups;
}

/** Preview of a hero's tank. A tap opens the tank. */
@RefClass
export class TankSlot extends bind(BaseComponent<TankSlotData>, { frame: GameSprite, swim: FishTankFishSwimCmp, lb_tank: GameLabel }) {
  override onEnable(): void {
    this.onPress(this, this.open);
    this.listen(FishTankModule.Ins, FishTankEventType.FishTankClientInfoUpdate, () => this.setData(this.data));
  }

  override setData(data: TankSlotData): void {
    super.setData(data);
    this.node.active = !SDKMgr.Ins.isModuleBlock(Feature.FishTank);
    if (!data) return;
    const { heroUuid, fishList, fishTankLevel = 1 } = data;
    const { frame, swim, lb_tank } = this.ui;
    const isOpen = !heroUuid || UnlockMgr.Ins.checkPass(Feature.FishTank).allow;
    const level = heroUuid ? (FishTankModule.Ins.getFishTankClientInfoByUuid(heroUuid)?.level ?? 1) : fishTankLevel;
    const color = isOpen ? (FishingBoxUpgradeLO.get(level)?.color ?? 0) : 1;
    frame.source = ITEM_COLOR_2_FRAME[color] ?? "";
    lb_tank.string = isOpen ? i18n`Lv.${level}` : "";
    swim.data = { heroUuid, fishScale: 0.25, showFish: heroUuid ? undefined : groupFish(fishList) };
    const canImprove = !!heroUuid && !data.teamId && FishTankModule.Ins.checkFishTankRpByUuid(heroUuid);
    NoticeMgr.Ins.setNoticeImg(this.node, canImprove);
  }

  private open(): void {
    const { heroUuid, hero, fishList, fishTankLevel: level, teamId } = this.data;
    if (heroUuid && !UnlockMgr.Ins.checkPass(Feature.FishTank, true).allow) return;
    const showFishInfos = heroUuid ? undefined : { level, fishInfo: groupFish(fishList) };
    openScreen("FishTankMainView", { heroUuid: heroUuid ?? hero?.uuid ?? "", teamId, showFishInfos });
  }
}
