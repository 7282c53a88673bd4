import { BaseModule } from "@/core/manager/BaseModule";
import { JumpMgr } from "@/core/manager/JumpMgr";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { Dictionary } from "@/extension/basecore/Dictionary";
import { List } from "@/extension/basecore/List";
import { ins } from "@/extension/basecore/state";
import type { Carries } from "@/extension/eventListener/Listener";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import type { Equip_GameDef_S2C as Equip } from "@/proxy/proto/GameDefProto";
import { EquipProxy } from "@/proxy/proxy/EquipProxy";
import { CommonModule } from "../common/CommonModule";
import { FishTankModule } from "../fish_tank/FishTankModule";
import { HeroArtifactModule } from "../heroArtifact/HeroArtifactModule";
import { HeroModule } from "../hero/HeroModule";
import { HorseModule } from "../horse/HorseModule";
import { MagicalModule } from "../magical/MagicalModule";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";
import { HeroEquipUtils } from "./HeroEquipUtils";

export enum EHeroEquipEventType {
  EquipListUpdate = 0,
}

/** The heroes' equipment: every hero has its own pieces. */
@MVCRegister
export class HeroEquipModule extends BaseModule {
  static get Ins(): HeroEquipModule {
    return ins(HeroEquipModule);
  }

  declare readonly events: Carries<EHeroEquipEventType>;

  override readonly moduleId = Feature.Equip;
  private readonly pieces = new Dictionary<string, Equip>();

  override askData(): void {
    EquipProxy.Ins.GetEquipInfoRequest();
  }

  override onEnterGame(): void {
    JumpMgr.Ins.addModuleJumpConfig(Feature.Equip, () => this.openHeroEquipMainView());
    NoticeMgr.Ins.setChildType(NoticeType.EquipmentMenu, [NoticeType.Equip_Main, NoticeType.FishTankEntrance]);
    const canGrow = (): boolean => HeroModule.Ins.getOnPosHerosInfo().some(({ uuid = "" }) => this.isHeroHaveEquipRed(uuid));
    NoticeMgr.Ins.registerCB(NoticeType.Equip_Main, canGrow, this, Feature.Equip);
  }

  openHeroEquipMainView(): void {
    CommonModule.Ins.jumpToMenu(Feature.Equip);
  }

  /** Adds pieces, or replaces their records. */
  update(pieces: Iterable<Equip> = []): void {
    for (const piece of pieces) this.pieces.setValue(piece.uuid ?? "", piece);
    this.dispatchEvent(EHeroEquipEventType.EquipListUpdate);
  }

  remove(uuid = ""): void {
    if (this.pieces.remove(uuid)) this.dispatchEvent(EHeroEquipEventType.EquipListUpdate);
  }

  getEquipByUuid(uuid = ""): Equip | undefined {
    return this.pieces.getValue(uuid);
  }

  getHeroEquips(heroUuid = ""): Equip[] | undefined {
    const pieces = this.pieces.getValues().getArray().filter((piece) => piece.heroUuid === heroUuid);
    return pieces.length ? pieces : undefined;
  }

  getHeroEquipList(heroUuid: string): List<Equip> {
    return List.of(this.getHeroEquips(heroUuid) ?? []);
  }

  /** Whether the hero lacks a toy and one is free. */
  haveArtifactEquip(heroUuid: string): boolean {
    const { artifactList } = HeroArtifactModule.Ins;
    const isOpen = UnlockMgr.Ins.checkPass(Feature.HeroArtifact).allow;
    return isOpen && !HeroArtifactModule.Ins.getHeroArtifact(heroUuid) && artifactList.some((toy) => !toy.heroUuid);
  }

  /** Whether the hero's toy can gain a star. */
  isArtifactCanUpStar(heroUuid: string): boolean {
    const toy = HeroArtifactModule.Ins.getHeroArtifact(heroUuid);
    return !!toy && HeroArtifactModule.Ins.isArtifactCanUpStar(toy);
  }

  /** Whether a toy can be put on, gain a star, or have its entries rolled for the first time. */
  canImproveToy(heroUuid: string): boolean {
    const canRollFirst = HeroArtifactModule.Ins.isHeroHaveToyBaptizeUnlockEquipRed(heroUuid);
    return canRollFirst || this.haveArtifactEquip(heroUuid) || this.isArtifactCanUpStar(heroUuid);
  }

  /** Whether something the hero wears can be upgraded or put on. */
  isHeroHaveEquipRed(heroUuid: string): boolean {
    if (this.canImproveToy(heroUuid) || FishTankModule.Ins.checkFishTankRpByUuid(heroUuid)) return true;
    if (MagicalModule.Ins.canImproveTreasure(heroUuid) || HorseModule.Ins.canEquipHorse(heroUuid)) return true;
    return !!this.getHeroEquips(heroUuid)?.some((piece) => HeroEquipUtils.canUpgrade(piece));
  }
}
