import { ActivityImgLO, ActivityLangLO } from "@/config/activity";
import { AgentConfig } from "@/core/agent/AgentConfig";
import { sessionQuery } from "@/core/agent/sessionQuery";
import { ACTIVITY_ENTRANCE as Entrance } from "@/core/constant/ClientEnum";
import { BaseModule } from "@/core/manager/BaseModule";
import { jumpPorts } from "@/core/manager/JumpMgr";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { DAY, startOfServerDay } from "@/rules/serverZone";
import { TimerManager } from "@/core/manager/TimerManager";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { SDKMgr, sdkPorts } from "@/core/utils/SDKMgr";
import { ZoneType } from "@/core/utils/ZoneConfig";
import { ZoneUtils } from "@/core/utils/ZoneUtils";
import { ins } from "@/extension/basecore/state";
import { i18n } from "@/extension/language/i18n";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { MODULE_Common_Enum as Module } from "@/proxy/proto/CommonProto";
import { isActivityOpen } from "../battle/BattleModule";
import { claimInstall } from "../common/links";
import { openScreen } from "../common/openScreen";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";
import { addEntranceButtons, updateActivityButtons } from "./runtimeButtons";

export enum ActivityModuleEventType {
  INFO_UPDATE = 0,
  DATA_UPDATE = 2,
  /** An operation or a claim was answered: the request's args, the reply. */
  ON_OPE_CB = 3,
}

/** An activity that the server runs. Its settings, like the player's data, have a shape of their own in each activity. */
export interface ActivityInfo {
  code: number;
  // eslint-disable-next-line @typescript-eslint/no-explicit-any
  config?: any;
  /** 0 or none for no end. */
  endDt?: number;
}
// eslint-disable-next-line @typescript-eslint/no-explicit-any
export type ActivityData = any;

/** The red dots that stand for several. */
const dots: readonly [parent: number, children: readonly number[]][] = [
  [NoticeType.Limit_Activities, [Entrance.CYCLE, Entrance.HEFU].map(NoticeType.makeActivityEntranceType)],
  [NoticeType.RefluxAct, [NoticeType.makeActivityEntranceType(Entrance.REFLUXACT)]],
  [NoticeType.COMMUNITY_WELFARE_ENTRANCE, [NoticeType.COMMUNITY_WELFARE_SIGN, NoticeType.COMMUNITY_WELFARE_TASK]],
];

/** The activities that run for a time. */
@MVCRegister
export class ActivityModule extends BaseModule {
  static get Ins(): ActivityModule {
    return ins(ActivityModule);
  }

  private readonly infos = new Map<number, ActivityInfo>();
  private readonly datas = new Map<number, ActivityData>();

  updateInfo(info: ActivityInfo): void {
    this.infos.set(info.code, info);
    this.dispatchEvent(ActivityModuleEventType.INFO_UPDATE, info.code);
  }

  setData(code: number, data: ActivityData): void {
    this.datas.set(code, data);
    updateActivityButtons(code);
    this.dispatchEvent(ActivityModuleEventType.DATA_UPDATE, code);
  }

  getInfo(code: number): ActivityInfo | undefined {
    return this.infos.get(code);
  }

  getData(code: number): ActivityData | undefined {
    return this.datas.get(code);
  }

  isOpen(code: number): boolean {
    const info = this.infos.get(code);
    return !!info && !SDKMgr.Ins.isModuleBlock(Module.Activity) && (!info.endDt || info.endDt > TimerManager.Ins.getServerTime());
  }

  getActivityEndDt(code: number): number {
    return this.infos.get(code)?.endDt ?? 0;
  }

  /** The open activities of an entrance, as it shows them. */
  getActivityImgByEntrance(entrance: Entrance): ActivityImgLO[] {
    const records = [...this.infos.keys()].filter((code) => this.isOpen(code)).map((code) => ActivityImgLO.get(code));
    return records.filter((record) => record?.entrance === entrance) as ActivityImgLO[];
  }

  /** An entrance stands until its last activity ends. */
  getEntranceEndDt(entrance: Entrance): number {
    return Math.max(0, ...this.getActivityImgByEntrance(entrance).map(({ id }) => this.getActivityEndDt(id)));
  }

  /** The text of a key, or the key itself. */
  getLang(key: string): string {
    return ActivityLangLO.get(key)?.value ?? key;
  }

  /** An activity's own request; no activity has one yet. */
  doCommonOperation(_request: { code: number; jsonArgs: string }): void {
    PopMgr.Ins.show(i18n("活动未开启"));
  }

  openViewByCode(code: number, data?: object): void {
    if (this.isOpen(code)) openScreen(`ActView${code}`, data);
    else PopMgr.Ins.show(i18n("活动未开启"));
  }

  /** A month card may spare the player the ads, until the midnight after its last day. */
  hasMonthCardAD(): boolean {
    const { config } = this.getInfo(Act.MonthCard) ?? {};
    const buyDt: number | undefined = this.getData(Act.MonthCard)?.buyDt;
    return config?.[6] === 1 && !!buyDt && TimerManager.Ins.getServerTime() <= startOfServerDay(buyDt) + DAY * config[1];
  }

  /** A card that spares them for good. */
  hasADCard(): boolean {
    return !!this.getData(Act.WholeLifeCard2092)?.isBuy;
  }

  /** Promotions of an entrance or an activity. There are none yet. */
  showEntranceView(_of: number, _constant: string, _asActivity: boolean, _view: string): void {}

  /** The page outside the game where the region's players buy vouchers. */
  openThridRecharge(): void {
    const site = AgentConfig.Ins.agent?.pages?.payment;
    if (!site) return PopMgr.Ins.show(i18n("敬请期待"));
    const domain = ZoneUtils.Ins.area === ZoneType.EN ? "eru" : "universal";
    SDKMgr.Ins.sdk.openURL(`${site}?domain_area=${domain}&oauth_token=${sessionQuery()}`, "system");
  }

  override onEnterGame(): void {
    for (const [parent, children] of dots) NoticeMgr.Ins.setChildType(parent, children);
    addEntranceButtons();
  }
}

jumpPorts.openActivity.fill((code) => ActivityModule.Ins.openViewByCode(code));
isActivityOpen.fill((code) => ActivityModule.Ins.isOpen(code));
claimInstall.fill(() => ActivityModule.Ins.doCommonOperation({ code: Act.GameCommunityTask2, jsonArgs: JSON.stringify({ id: 1 }) }));
sdkPorts.adFree.fill(() => ActivityModule.Ins.hasMonthCardAD() || ActivityModule.Ins.hasADCard());
