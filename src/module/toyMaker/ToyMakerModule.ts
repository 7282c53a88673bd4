import { ToyMakerEntryLO, ToyMakerGradeLO } from "@/config/gashapon";
import { BaseModule } from "@/core/manager/BaseModule";
import { JumpMgr } from "@/core/manager/JumpMgr";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { ins } from "@/extension/basecore/state";
import type { Carries } from "@/extension/eventListener/Listener";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import type { MakeR_ToyMaker_S2C, SToyMaker_ToyMaker_S2C as Machine } from "@/proxy/proto/ToyMakerProto";
import { ToyMakerProxy } from "@/proxy/proxy/ToyMakerProxy";
import { openScreen } from "../common/openScreen";
import { RESOURCE_BAR_WAY_CONFIG } from "../common/ResourceBarConfig";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";

export enum ToyMakerEventType {
  toyMaker,
  /** A machine's record has changed. */
  Update,
}

export enum MachineType {
  Normal = 1,
  Advanced = 2,
}

/** What `ToyMakerPropView` is opened for. */
export enum ToyMakerPropType {
  Grab = 1,
  BuyTokens = 2,
}

/** A finished round. The screen that shows it applies the reward. */
export type Round = Pick<MakeR_ToyMaker_S2C, "clientReward" | "clientCost" | "bingo"> & { code?: number };

/** The claw machines, from which toys come. */
@MVCRegister
export class ToyMakerModule extends BaseModule {
  static get Ins(): ToyMakerModule {
    return ins(ToyMakerModule);
  }

  declare readonly events: Carries<ToyMakerEventType, { [ToyMakerEventType.toyMaker]: [round: Round] }>;

  override readonly moduleId = Feature.ToyMaker;
  private readonly machines = new Map<number, Machine>();

  get getCommonInfo(): Machine | undefined {
    return this.machines.get(MachineType.Normal);
  }

  get getSpecialInfo(): Machine | undefined {
    return this.machines.get(MachineType.Advanced);
  }

  /** Number of grabs on both machines. */
  get grabs(): number {
    return [...this.machines.values()].reduce((sum, { times = 0 }) => sum + times, 0);
  }

  /** The next reward; null after the last one. */
  get nextGrade(): ToyMakerGradeLO | null {
    return ToyMakerGradeLO.get((this.getCommonInfo?.grade ?? 0) + 1);
  }

  override onEnterGame(): void {
    JumpMgr.Ins.addModuleJumpConfig(Feature.ToyMaker, () => openScreen("ToyMakerView"));
    NoticeMgr.Ins.setChildType(NoticeType.GashaponAndTormaker, NoticeType.toyMakerCommonRedpoint);
    NoticeMgr.Ins.registerCB(NoticeType.toyMakerCommonRedpoint, this.hasToken, this, Feature.ToyMaker);
    for (const { type: toyMakerType, itemCosts } of ToyMakerEntryLO.rows) {
      for (const [type, code] of itemCosts.triples) {
        const openDetail = (): void => openScreen("ToyMakerPropView", { type: ToyMakerPropType.BuyTokens, toyMakerType });
        RESOURCE_BAR_WAY_CONFIG.value[type] ??= {};
        RESOURCE_BAR_WAY_CONFIG.value[type][code] = { openDetail };
      }
    }
  }

  override askData(): void {
    ToyMakerProxy.Ins.GetToyMakerInfoRequest({});
  }

  update(machine: Machine): void {
    this.machines.set(machine.code ?? 0, machine);
    this.dispatchEvent(ToyMakerEventType.Update);
  }

  toyMakerCallBack(machine: Machine, event: ToyMakerEventType.toyMaker, round: Round): void {
    this.update(machine);
    this.dispatchEvent(event, round);
  }

  updateRedPoint(): void {
    NoticeMgr.Ins.updateNotice(NoticeType.toyMakerCommonRedpoint);
  }

  private hasToken(): boolean {
    return !!ToyMakerEntryLO.get(MachineType.Normal)?.itemCosts.checkEnough();
  }
}
