import { ActivityImgLO, ActivityLangLO } from "@/config/activity";
import type { ACTIVITY_ENTRANCE } from "@/core/constant/ClientEnum";
import { BaseModule } from "@/core/manager/BaseModule";
import { jumpPorts } from "@/core/manager/JumpMgr";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { TimerManager } from "@/core/manager/TimerManager";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { SDKMgr, sdkPorts } from "@/core/utils/SDKMgr";
import { ins } from "@/extension/basecore/state";
import { i18n } from "@/extension/language/i18n";
import { MODULE_Common_Enum as Module } from "@/proxy/proto/CommonProto";
import { openScreen } from "../common/openScreen";
import { addEntranceButtons, updateActivityButtons } from "./runtimeButtons";

export enum ActivityModuleEventType {
  INFO_UPDATE,
  DATA_UPDATE,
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

/** The activities that run for a time. */
@MVCRegister
export class ActivityModule extends BaseModule {
  static get Ins(): ActivityModule {
    return ins(ActivityModule);
  }

  /** The cards that spare the player the ads. */
  hasMonthCardAD = false;
  hasADCard = false;
  private readonly infos = new Map<number, ActivityInfo>();
  private readonly datas = new Map<number, ActivityData>();

  updateInfo(info: ActivityInfo): void {
    this.infos.set(info.code, info);
    this.dispatchEvent(ActivityModuleEventType.INFO_UPDATE, info.code);
  }

  updateData(code: number, data: ActivityData): void {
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
  getActivityImgByEntrance(entrance: ACTIVITY_ENTRANCE): ActivityImgLO[] {
    const records = [...this.infos.keys()].filter((code) => this.isOpen(code)).map((code) => ActivityImgLO.get(code));
    return records.filter((record) => record?.entrance === entrance) as ActivityImgLO[];
  }

  /** An entrance stands until its last activity ends. */
  getEntranceEndDt(entrance: ACTIVITY_ENTRANCE): number {
    return Math.max(0, ...this.getActivityImgByEntrance(entrance).map(({ id }) => this.getActivityEndDt(id)));
  }

  /** The text of a key, or the key itself. */
  getLang(key: string): string {
    return ActivityLangLO.get(key)?.value ?? key;
  }

  openViewByCode(code: number, data?: object): void {
    if (this.isOpen(code)) openScreen(`ActView${code}`, data);
    else PopMgr.Ins.show(i18n("活动未开启"));
  }

  /** Promotions of an entrance or an activity. There are none yet. */
  showEntranceView(_of: number, _constant: string, _asActivity: boolean, _view: string): void {}

  override onEnterGame(): void {
    addEntranceButtons();
  }

  override onExitGame(): void {
    this.infos.clear();
    this.datas.clear();
  }
}

jumpPorts.openActivity.fill((code) => ActivityModule.Ins.openViewByCode(code));
sdkPorts.adFree.fill(() => ActivityModule.Ins.hasMonthCardAD || ActivityModule.Ins.hasADCard);
