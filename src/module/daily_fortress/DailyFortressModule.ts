import { BaseModule } from "@/core/manager/BaseModule";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { UIMgr } from "@/core/manager/UIMgr";
import { ins } from "@/extension/basecore/state";
import type { Carries } from "@/extension/eventListener/Listener";
import { i18n } from "@/extension/language/i18n";
import { EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import { EEntityType_Common_Enum as Entity, MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import type { SDailyFortress_DailyFortress_S2C as FortressInfo } from "@/proxy/proto/DailyFortressProto";
import { DailyFortressProxy } from "@/proxy/proxy/DailyFortressProxy";
import { FORTRESS } from "@/rules/fortress";
import { BattleMgr } from "../battle/BattleMgr";
import type { BuyTimesData } from "../common/CommonBuyTimesPanel";
import { openScreen } from "../common/openScreen";
import { jumpToMode } from "../entrance/jumpToMode";
import { pveMode } from "../entrance/pveMode";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";

export enum DailyFortressEventType {
  HBuyTimesUpdate = 0,
  CTimesUpdate = 1,
  StageLUpdate = 2,
  ChallengeRResponse = 3,
  SweepRResponse = 4,
  NewDayInfoUpdate = 5,
}

/** Item that represents a challenge. */
const CHALLENGE = 34300001;
const BATTLE = BattleType.EBattleTypeDailyFortress;

/** The ruins with their new challenges every day. */
@MVCRegister
export class DailyFortressModule extends BaseModule {
  static get Ins(): DailyFortressModule {
    return ins(DailyFortressModule);
  }

  declare readonly events: Carries<DailyFortressEventType>;

  override readonly moduleId = Feature.DailyFortress;
  override readonly isDaily = true;
  /** Challenges left today. */
  cTimes = 0;
  /** Challenges bought today. */
  hBuyTimes = 0;
  private passedStages: ReadonlySet<number> = new Set();

  override askData(): void {
    DailyFortressProxy.Ins.GetDailyFortressInfoRequest();
  }

  override onEnterGame(): void {
    pveMode({
      moduleId: Feature.DailyFortress,
      battleType: BATTLE,
      name: i18n("远古遗迹"),
      bgPath: "battle/bg/fortress",
      jumpFun: () => this.jumpToDailyFortressView(),
      startsItself: true,
    });
    BattleMgr.Ins.addListener(BATTLE, (_event, [uuid]) => this.onBattle(uuid));
    NoticeMgr.Ins.registerCB(NoticeType.DailyFortress, this.checkDailyFortress, this, Feature.DailyFortress);
  }

  hasPassed(stage: number): boolean {
    return this.passedStages.has(stage);
  }

  updateInfo(info: FortressInfo | undefined, event?: DailyFortressEventType): void {
    const { cTimes = 0, hBuyTimes = 0, passL } = info ?? {};
    const changes: DailyFortressEventType[] = [];
    if (cTimes !== this.cTimes) changes.push(DailyFortressEventType.CTimesUpdate);
    if (hBuyTimes !== this.hBuyTimes) changes.push(DailyFortressEventType.HBuyTimesUpdate);
    if ((passL?.length ?? 0) !== this.passedStages.size) changes.push(DailyFortressEventType.StageLUpdate);
    this.cTimes = cTimes;
    this.hBuyTimes = hBuyTimes;
    this.passedStages = new Set(passL ?? []);
    for (const change of changes) this.dispatchEvent(change);
    if (event !== undefined) this.dispatchEvent(event);
    NoticeMgr.Ins.updateNotice(NoticeType.DailyFortress);
  }

  /** Bought challenges don't light the red dot. */
  checkDailyFortress(): boolean {
    return this.cTimes - this.hBuyTimes > 0;
  }

  jumpToDailyFortressView(): void {
    jumpToMode(Feature.DailyFortress, "DailyFortressMainView");
  }

  /** Shows the battle on the ruins' screen. Elsewhere only its reward is shown. */
  private onBattle(uuid: string): void {
    if (UIMgr.Ins.isOpen("DailyFortressMainView")) BattleMgr.Ins.startBattle(BATTLE);
    else BattleMgr.Ins.leaveWithoutResult(uuid);
  }

  openBuyTimeView(): void {
    const data: BuyTimesData = {
      itemCfg: { type: Entity.EEntityTypeItem, code: CHALLENGE, num: 1 },
      moduleId: Feature.DailyFortress,
      get hasBuyNum() {
        return DailyFortressModule.Ins.hBuyTimes;
      },
      maxBuyNum: FORTRESS.toBuy,
      buyCB: (num) => DailyFortressProxy.Ins.BuyTimesRequest({ num }),
    };
    openScreen("CommonBuyTimesPanel", data);
  }
}
