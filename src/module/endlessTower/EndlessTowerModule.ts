import { StaircaseTowerLO } from "@/config/pve";
import type { Triple } from "@/config/table";
import { BaseModule } from "@/core/manager/BaseModule";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { ins } from "@/extension/basecore/state";
import type { Carries } from "@/extension/eventListener/Listener";
import { i18n } from "@/extension/language/i18n";
import { EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import type { EndlessTowerInfo_EndlessTower_S2C as TowerInfo } from "@/proxy/proto/EndlessTowerProto";
import { EndlessTowerProxy } from "@/proxy/proxy/EndlessTowerProxy";
import { jumpToMode } from "../entrance/jumpToMode";
import { pveMode } from "../entrance/pveMode";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";

export enum EndlessTowerEventType {
  /** The claimed achievements, or with a new day the daily reward, may have changed. */
  updateAchievement = 0,
}

type Rewards = readonly Triple[];
type Column = "passReward" | "achieveReward" | "everyReward";

const rewardOf = (floor: number, column: Column): Rewards | undefined => {
  const rewards = StaircaseTowerLO.get(floor)?.[column];
  return rewards?.length ? rewards : undefined;
};

@MVCRegister
export class EndlessTowerModule extends BaseModule {
  static get Ins(): EndlessTowerModule {
    return ins(EndlessTowerModule);
  }

  declare readonly events: Carries<EndlessTowerEventType>;

  override readonly moduleId = Feature.EndlessTower;
  override readonly isDaily = true;
  private info: TowerInfo | undefined;

  override askData(): void {
    // After a reconnect, this also brings the outcome of a claim whose reply was lost.
    EndlessTowerProxy.Ins.EndlessTowerRequest().whenEnded(() => this.dispatchEvent(EndlessTowerEventType.updateAchievement));
  }

  override onEnterGame(): void {
    pveMode({
      moduleId: Feature.EndlessTower,
      battleType: BattleType.EBattleTypeEndlessTower,
      name: i18n("杀戮都市"),
      bgPath: "battle/bg/zhandou_bg_zdcj",
      jumpFun: () => jumpToMode(Feature.EndlessTower, "EndlessTowerView"),
    });
    const { EndlessTowerEntrance, EndlessTowerAchievement, EndlessTowerDayRew } = NoticeType;
    NoticeMgr.Ins.setChildType(EndlessTowerEntrance, [EndlessTowerAchievement, EndlessTowerDayRew]);
    NoticeMgr.Ins.registerCB(EndlessTowerAchievement, this._checkAchieveRed, this);
    NoticeMgr.Ins.registerCB(EndlessTowerDayRew, this._checkDayRewRed, this);
  }

  get challengeInfo(): TowerInfo | undefined {
    return this.info;
  }

  /** The highest floor cleared. */
  get level(): number {
    return this.info?.level ?? 0;
  }

  isAchievementClaimed(floor: number): boolean {
    return !!this.info?.achieveReward?.contains(floor);
  }

  getPassRewByLevel(floor: number): Rewards | undefined {
    return rewardOf(floor, "passReward");
  }

  getAchievementByLevel(floor: number): Rewards | undefined {
    return rewardOf(floor, "achieveReward");
  }

  getDayRewByLevel(floor: number): Rewards | undefined {
    return rewardOf(floor, "everyReward");
  }

  /** By floor, lowest first. */
  getAllAchievement(): ReadonlyMap<number, Rewards> {
    const floors = StaircaseTowerLO.rows.filter(({ achieveReward }) => achieveReward.length);
    return new Map(floors.sort((a, b) => a.id - b.id).map(({ id, achieveReward }) => [id, achieveReward]));
  }

  updateChallengeData(info: TowerInfo | undefined, event?: EndlessTowerEventType, notices: readonly number[] = []): void {
    this.info = info;
    if (event !== undefined) this.dispatchEvent(event);
    NoticeMgr.Ins.updateNotice(notices);
  }

  private _checkAchieveRed(): boolean {
    return [...this.getAllAchievement().keys()].some((floor) => floor <= this.level && !this.isAchievementClaimed(floor));
  }

  private _checkDayRewRed(): boolean {
    const { dailyReward } = this.info ?? {};
    return !!dailyReward && !dailyReward.reward && !!this.getDayRewByLevel(dailyReward.level ?? 0);
  }
}
