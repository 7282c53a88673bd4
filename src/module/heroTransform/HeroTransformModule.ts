import { ConfigMgr } from "@/core/config/ConfigMgr";
import { ADV_FUNTION_NAME } from "@/core/constant/ClientEnum";
import { BaseModule } from "@/core/manager/BaseModule";
import { JumpMgr } from "@/core/manager/JumpMgr";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { Alarm, TimerManager } from "@/core/manager/TimerManager";
import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { Dictionary } from "@/extension/basecore/Dictionary";
import { ins } from "@/extension/basecore/state";
import type { Carries, EventArgs } from "@/extension/eventListener/Listener";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import type { TransformHero_GameDef_S2C as Transformed } from "@/proxy/proto/GameDefProto";
import type { TransformInfo_TransformHero_S2C as Info } from "@/proxy/proto/TransformHeroProto";
import { TransformHeroProxy } from "@/proxy/proxy/TransformHeroProxy";
import { BagModule } from "../bag/BagModule";
import { openScreen } from "../common/openScreen";
import { GuildModule } from "../guild/GuildModule";
import { EHeroEventType } from "../hero/EHeroEventType";
import { HeroModule } from "../hero/HeroModule";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";
import { HeroTransformUtil } from "./HeroTransformUtil";

export enum HeroTransformEventType {
  UpdateTransformHeroInfo,
  UpdateTransformInfo,
  /** The current step's waiting time is over. */
  ProgressFinish,
  GetCurTransformHeroInfo,
  AdvCallBack,
  ReduceTransformingTimeByItemRResponse,
  ChooseSkillAnimDone,
  /** The step's kind (0 for a part of the body), and the level before it. */
  TransformStepDone,
  TransformHeroChosen,
  TransformBuffReset,
}

/** Item that the steps of transformations cost. */
export const TRANSFORM_ITEM = 31003002;

/** How far heroes have been transformed, and the step under way. */
@MVCRegister
export class HeroTransformModule extends BaseModule {
  static get Ins(): HeroTransformModule {
    return ins(HeroTransformModule);
  }

  declare readonly events: Carries<HeroTransformEventType, {
    [HeroTransformEventType.TransformStepDone]: [step: [type: number, level: number]];
    [HeroTransformEventType.GetCurTransformHeroInfo]: [requestArgs: EventArgs];
  }>;

  override readonly moduleId = Feature.HeroTransform;
  override readonly isDaily = true;
  private readonly heroes = new Dictionary<string, Transformed>();
  private info: Info | undefined;
  private readonly alarm = new Alarm();

  override askData(): void {
    TransformHeroProxy.Ins.GetTransformHeroInfoRequest();
  }

  override onEnterGame(): void {
    SDKMgr.Ins.onAdWatched(ADV_FUNTION_NAME.HeroTransformReward, () => TransformHeroProxy.Ins.ReduceTransformingTimeByADRequest());
    const { GuildMain, GuildTransformEntrance, HeroTransform, EnergyTransform } = NoticeType;
    NoticeMgr.Ins.setChildType(GuildMain, GuildTransformEntrance);
    NoticeMgr.Ins.setChildType(GuildTransformEntrance, [HeroTransform, EnergyTransform]);
    const { ToyTransform, MagicalTransform, IsOneMagicalCanTransform } = NoticeType;
    NoticeMgr.Ins.setChildType(EnergyTransform, [ToyTransform, MagicalTransform, IsOneMagicalCanTransform]);
    NoticeMgr.Ins.registerCB(HeroTransform, this._checkHeroTransformRenPoint, this, Feature.HeroTransform);
    JumpMgr.Ins.addModuleJumpConfig(Feature.HeroTransform, () => openScreen("TransformMainView"));
    this.addListener(HeroTransformEventType.ProgressFinish, this._onProgressFinish, this);
    for (const event of [EHeroEventType.BindVoidHeroRResponse, EHeroEventType.UnbindVoidHeroRResponse]) {
      HeroModule.Ins.addListener(event, this.onBond, this);
    }
  }

  // Heroes

  /** With `all`, heroes that aren't listed are removed. */
  updateTransformHeroList(list: Iterable<Transformed> = [], all = false): void {
    if (all) this.heroes.clear();
    for (const hero of list) this.updateHero(hero);
    this.dispatchEvent(HeroTransformEventType.UpdateTransformHeroInfo);
  }

  getHeroTransformInfo(uuid: string): Transformed | undefined {
    return this.heroes.getValue(uuid);
  }

  checkCanTransform(uuid: string): boolean {
    return !!HeroTransformUtil.getHeroTransformCurCfg(HeroModule.Ins.getHero(uuid)?.code, 1);
  }

  checkIsOpenTransform(): boolean {
    return UnlockMgr.Ins.checkPass(Feature.HeroTransform).allow;
  }

  /** Also copies the level to the hero's own record. */
  private updateHero(record: Transformed): void {
    const { uuid = "", transformLevel = 0 } = record;
    this.heroes.setValue(uuid, record);
    const hero = HeroModule.Ins.getHero(uuid);
    if (hero && (hero.transformLevel ?? 0) !== transformLevel) HeroModule.Ins.addHero({ ...hero, transformLevel });
  }

  /** A void hero has its partner's transformation for as long as they are bound. */
  private onBond(_event: number, [hero, _before, record]: EventArgs): void {
    if (record) this.heroes.setValue(hero.uuid, record);
    else this.heroes.remove(hero.uuid);
  }

  // The step under way

  updateTransformInfo(info: Info | undefined): void {
    this.info = info;
    const { leftTime } = this;
    const end = leftTime ? TimerManager.Ins.getServerTime() + leftTime + 1 : Infinity;
    this.alarm.set(end, () => this.dispatchEvent(HeroTransformEventType.ProgressFinish));
    this.dispatchEvent(HeroTransformEventType.UpdateTransformInfo);
  }

  getTransformInfo(): Info | undefined {
    return this.info;
  }

  getCurTransformHeroCurProgress(): number {
    return this.info?.transformProGress ?? 0;
  }

  getCurTransformHeroTotalProgress(): number {
    return this.info?.transformTotalProGress ?? 0;
  }

  /** Seconds until the step can be made. */
  get leftTime(): number {
    const [amount, seconds] = ConfigMgr.getConstJson<[number, number]>("TransformHeroIncrement") ?? [1, 1];
    const missing = this.getCurTransformHeroTotalProgress() - this.getCurTransformHeroCurProgress();
    const secondsSinceUpdate = Math.max(TimerManager.Ins.getServerTime() - (this.info?.transformUpdateDt ?? 0), 0);
    return Math.max(0, missing / (amount / seconds) - secondsSinceUpdate);
  }

  private _onProgressFinish(): void {
    TransformHeroProxy.Ins.FinishTransformHeroRequest({ uuid: this.info?.heroUuid });
  }

  /** Whether a guild member can make a step, or choose a hero. */
  _checkHeroTransformRenPoint(): boolean {
    if (!GuildModule.Ins.isJoinGuild) return false;
    const { code, transformLevel = 0 } = HeroModule.Ins.getHero(this.info?.heroUuid) ?? {};
    const next = HeroTransformUtil.getHeroTransformNextCfg(code, transformLevel);
    if (!next) return HeroTransformUtil.checkHaveHeroCanTransform();
    return !this.leftTime && BagModule.Ins.getItemNumByID(TRANSFORM_ITEM) >= next.progress;
  }
}
