import { AgentConfig } from "@/core/agent/AgentConfig";
import { PerformType } from "@/core/constant/ClientEnum";
import { BaseModule } from "@/core/manager/BaseModule";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { UIMgr } from "@/core/manager/UIMgr";
import { UserCacheMgr } from "@/core/userCache/UserCacheMgr";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { Dictionary } from "@/extension/basecore/Dictionary";
import { ins } from "@/extension/basecore/state";
import { i18n } from "@/extension/language/i18n";
import { UILayerType } from "@/extension/view/ViewEnums";
import { EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import { TestProxy } from "@/proxy/proxy/TestProxy";
import { battleKind } from "../battle/battleKind";

const CACHE_KEY = "GMModule";

/** Console data on the device, the same for all players. */
@RefClass
export class GMModuleVo {
  texts: Record<string, string> = {};
  /** Names of commands, the latest first. */
  favourites: string[] = [];
}

/** The developers' console. */
@MVCRegister
export class GMModule extends BaseModule {
  static get Ins(): GMModule {
    return ins(GMModule);
  }

  readonly moduleVo = Object.assign(new GMModuleVo(), UserCacheMgr.Ins.getGlobalData<GMModuleVo>(CACHE_KEY));

  override onEnterGame(): void {
    battleKind(BattleType.EBattleTypeTest, { name: i18n("测试战斗") });
  }

  checkOpen(): boolean {
    const isTest = AgentConfig.Ins.AGENT_CODE === "test";
    return !!SDKMgr.Ins.getPerformConfig(PerformType.OpenGM, isTest) && SDKMgr.Ins.getPerformConfig(PerformType.LockGM, 0) === 0;
  }

  /** Shows or hides the console's button. */
  toggle(): void {
    if (UIMgr.Ins.isOpen("GMButton")) UIMgr.Ins.close("GMButton");
    else UIMgr.Ins.open("GMButton", UILayerType.GM);
  }

  getCommandCache(kind: string, command: string, param: string): string {
    return this.moduleVo.texts[`${kind}_${command}_${param}`] ?? "";
  }

  setCommandCache(kind: string, command: string, param: string, value: unknown): void {
    this.moduleVo.texts[`${kind}_${command}_${param}`] = String(value);
    this.save();
  }

  isFavourite(name: string): boolean {
    return this.moduleVo.favourites.includes(name);
  }

  toggleFavourite(name: string): void {
    const { favourites } = this.moduleVo;
    this.moduleVo.favourites = this.isFavourite(name) ? favourites.filter((favourite) => favourite !== name) : [name, ...favourites];
    this.save();
  }

  toDic<T>(record: Record<string, T> | null | undefined): Dictionary<string, T> | null {
    if (!record) return null;
    const dictionary = new Dictionary<string, T>();
    for (const [key, value] of Object.entries(record)) dictionary.add(key, value);
    return dictionary;
  }

  /** Sends a developers' request by name. All of them belong to one family. */
  send(_family: "test", message: string, fields: object): void {
    (TestProxy.Ins as unknown as Record<string, (message: object) => void>)[`${message}Request`]!(fields);
  }

  onUpdate(): void {}

  private save(): void {
    UserCacheMgr.Ins.saveGlobalData(CACHE_KEY, this.moduleVo);
  }
}
