import { CrystalTowerLO, CrystalTowerTargetLO } from "@/config/pve";
import { BaseModule } from "@/core/manager/BaseModule";
import { JumpMgr } from "@/core/manager/JumpMgr";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { ins } from "@/extension/basecore/state";
import type { Carries } from "@/extension/eventListener/Listener";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import type { SCrystalTower_CrystalTower_S2C } from "@/proxy/proto/CrystalTowerProto";
import { CrystalTowerProxy } from "@/proxy/proxy/CrystalTowerProxy";
import { CommonModule } from "../common/CommonModule";
import type { IEntityDataLoader } from "../common/entites/entities";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";

export enum CrystalTowerEventType {
  InfoUpdate = 0,
  ClickSmallBox = 1,
  ClickGrid = 2,
}

/** The tower where the player's crystals are opened. */
@MVCRegister
export class CrystalTowerModule extends BaseModule {
  static get Ins(): CrystalTowerModule {
    return ins(CrystalTowerModule);
  }

  declare readonly events: Carries<CrystalTowerEventType, { [CrystalTowerEventType.ClickGrid]: [grid: { index: number }] }>;

  override readonly moduleId = Feature.CrystalTower;
  private record: SCrystalTower_CrystalTower_S2C | undefined;

  /** Undefined before the server has sent it. */
  get info(): SCrystalTower_CrystalTower_S2C | undefined {
    return this.record;
  }

  set info(record: SCrystalTower_CrystalTower_S2C | undefined) {
    this.record = record;
    this.dispatchEvent(CrystalTowerEventType.InfoUpdate);
  }

  override onEnterGame(): void {
    JumpMgr.Ins.addModuleJumpConfig(Feature.CrystalTower, () => CommonModule.Ins.jumpToMenu(Feature.CrystalTower));
    const { CrystalMenu, CrystalTower } = NoticeType;
    NoticeMgr.Ins.setChildType(CrystalMenu, CrystalTower);
    NoticeMgr.Ins.registerCB(CrystalTower, this.hasCrystalsOrReward, this, Feature.CrystalTower);
  }

  override askData(): void {
    CrystalTowerProxy.Ins.GetCrystalTowerInfoRequest();
  }

  /** Progress towards the next target. After the last one they start again. */
  get score(): { target?: CrystalTowerTargetLO; need: number; have: number; prize?: IEntityDataLoader } {
    const lastClaimed = Math.max(0, ...(this.record?.targeted ?? []));
    const target = CrystalTowerTargetLO.get(lastClaimed + 1) ?? CrystalTowerTargetLO.get(1) ?? undefined;
    const price = target?.costs.entites.get(0);
    return { target, need: price?.num ?? 0, have: price?.hasNum ?? 0, prize: target?.reward.entites.get(0) ?? undefined };
  }

  /** Whether there are crystals to open, or a target is reached. */
  private hasCrystalsOrReward(): boolean {
    const { need, have, target } = this.score;
    return (!!target && have >= need) || CrystalTowerLO.rows.some(({ costs }) => costs.entites.get(0)!.hasNum > 0);
  }
}
