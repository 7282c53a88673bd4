import { GashaponEntryLO } from "@/config/gashapon";
import { ADV_FUNTION_NAME } from "@/core/constant/ClientEnum";
import { BaseModule } from "@/core/manager/BaseModule";
import { JumpMgr } from "@/core/manager/JumpMgr";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { TimerManager } from "@/core/manager/TimerManager";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { ins } from "@/extension/basecore/state";
import type { Carries } from "@/extension/eventListener/Listener";
import { GashaponType_Common_Enum as Type, MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import type { GashaponInfo_Gashapon_S2C, MakeGashaponR_Gashapon_S2C } from "@/proxy/proto/GashaponProto";
import { GashaponProxy } from "@/proxy/proxy/GashaponProxy";
import { BagModule } from "../bag/BagModule";
import { openScreen } from "../common/openScreen";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";
import { GashaponConfig } from "./GashaConfig";

export enum EGashaEventType {
  GASHA_RESPONSE,
  GASHA_RESPONSE_ERR,
  MainLoadEffectDone,
  /** Draws once or ten times more. Carries the choice to skip the animation. */
  GashaponOnce,
  GashaponTen,
  INFO_UPDATE,
  toggleEvent,
}

/** The key of the red dot for plain tickets. */
export const PLAIN_TICKETS = NoticeType.getId("gashaponPlain");
/** The key of the red dot on the way to the claw machine, which has its own on its button. */
export const TO_TOYS = NoticeType.getId("gashaponToys");

const jumpToGashaponView = (): void => openScreen("GashaponMainView");

/** The pet shop, where heroes are recruited. */
@MVCRegister
export class GashaponModule extends BaseModule {
  static get Ins(): GashaponModule {
    return ins(GashaponModule);
  }

  declare readonly events: Carries<EGashaEventType, { [EGashaEventType.GASHA_RESPONSE]: [reply: MakeGashaponR_Gashapon_S2C] }>;

  override readonly moduleId = Feature.HeroGaCha;
  override readonly isDaily = true;
  /** The last draw, until it has been shown. */
  temData: MakeGashaponR_Gashapon_S2C | undefined;
  effectPlayDone = false;
  private readonly infos = new Map<number, GashaponInfo_Gashapon_S2C>();

  get isAdOpen(): boolean {
    return SDKMgr.Ins.hasAds;
  }

  get hasResultNotShow(): boolean {
    return !!this.temData && this.effectPlayDone;
  }

  override onEnterGame(): void {
    SDKMgr.Ins.onAdWatched(ADV_FUNTION_NAME.GashaponTimes, () => GashaponProxy.Ins.WatchAdRequest());
    JumpMgr.Ins.addModuleJumpConfig(Feature.HeroGaCha, jumpToGashaponView);
    const { GashaponAndTormaker, gashapon, gashapon1, gashapon10, toyMakerCommonRedpoint } = NoticeType;
    NoticeMgr.Ins.setChildType(GashaponAndTormaker, gashapon);
    NoticeMgr.Ins.setChildType(gashapon, [gashapon1, gashapon10, PLAIN_TICKETS]);
    NoticeMgr.Ins.setChildType(TO_TOYS, toyMakerCommonRedpoint);
    NoticeMgr.Ins.registerCB(gashapon1, this.gashapon1Redpoint, this, Feature.HeroGaCha);
    NoticeMgr.Ins.registerCB(gashapon10, this.gashapon10Redpoint, this);
    NoticeMgr.Ins.registerCB(PLAIN_TICKETS, () => this.hasTicket(GashaponConfig.Low.Once), this, Feature.HeroGaCha);
  }

  override askData(): void {
    GashaponProxy.Ins.GetUserGashaponInfosRequest();
  }

  updateInfo(info: GashaponInfo_Gashapon_S2C): void {
    this.infos.set(info.type ?? 0, info);
    this.dispatchEvent(EGashaEventType.INFO_UPDATE);
  }

  /** Time of the next free fine draw; 0 for none. */
  get freeDt(): number {
    return this.getInfoByType(Type.High)?.freeDt ?? 0;
  }

  get isFree(): boolean {
    return !!this.freeDt && this.freeDt <= TimerManager.Ins.getServerTime();
  }

  get hasDrawn(): boolean {
    return [...this.infos.values()].some(({ times }) => times);
  }

  getInfoByType(type: Type): GashaponInfo_Gashapon_S2C | undefined {
    return this.infos.get(type);
  }

  /** Whether the bag contains the tickets for a draw. */
  hasTicket(entryId: number): boolean {
    const costs = GashaponEntryLO.get(entryId)?.itemCosts.triples ?? [];
    return !!costs.length && costs.every(([, code, num]) => BagModule.Ins.getItemNumByID(code) >= num);
  }

  gashapon1Redpoint(): boolean {
    return this.isFree || this.hasTicket(GashaponConfig.High.Once);
  }

  /** Ten draws at once never call for attention. */
  gashapon10Redpoint(): boolean {
    return false;
  }
}
