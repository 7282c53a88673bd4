import { NihilityLO } from "@/config/activity";
import { BaseModule } from "@/core/manager/BaseModule";
import { JumpMgr } from "@/core/manager/JumpMgr";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { UserCacheMgr } from "@/core/userCache/UserCacheMgr";
import { ins } from "@/extension/basecore/state";
import type { Carries } from "@/extension/eventListener/Listener";
import { UILayerType } from "@/extension/view/ViewEnums";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { NihilityProxy } from "@/proxy/proxy/NihilityProxy";
import { openScreen } from "../common/openScreen";
import { loginPorts } from "../login/loginPorts";
import { GameResults, registerResult } from "./gameResults";

export enum MinGameModuleEventType {
  DataUpdate = 0,
  MinGameCacheUpdate = 1,
}

/** Storage key of the games before the login. */
const GUIDE_GAME = "MinGameCache";
const KIND = "party";
registerResult(KIND, (id) => NihilityProxy.Ins.GetpassrewardRequest({ id }));

function openParty(): void {
  openScreen("MinGameFull", undefined, UILayerType.ExtGame);
}

/** The party, whose levels are danced one after the other. */
@MVCRegister
export class MinGameModule extends BaseModule {
  static get Ins(): MinGameModule {
    return ins(MinGameModule);
  }

  declare readonly events: Carries<MinGameModuleEventType>;

  override readonly moduleId = Feature.Nihility;
  /** The next level; 0 until the server has sent it. */
  level = 0;

  override onEnterGame(): void {
    JumpMgr.Ins.addModuleJumpConfig(Feature.Nihility, openParty);
  }

  override askData(): void {
    NihilityProxy.Ins.GetnihilityInfoRequest();
  }

  setMinGameLevel(id = 0): void {
    if (id === this.level) return;
    this.level = id;
    this.dispatchEvent(MinGameModuleEventType.DataUpdate);
  }

  /** Best score of the game before the login, for all accounts. */
  get minGameCache(): number {
    return UserCacheMgr.Ins.getGlobalData<{ best: number }>(GUIDE_GAME)?.best ?? 0;
  }

  set minGameCache(best: number) {
    UserCacheMgr.Ins.saveGlobalData(GUIDE_GAME, { best });
    this.dispatchEvent(MinGameModuleEventType.MinGameCacheUpdate);
  }

  get isOver(): boolean {
    return !!this.level && !NihilityLO.get(this.level);
  }

  /** Reports a passed level, even if the connection is lost. */
  pass(id: number): void {
    GameResults.Ins.report(KIND, id);
  }

  resendIfWaiting(id: number): boolean {
    return GameResults.Ins.resendIfWaiting(KIND, id);
  }
}

// Until it's unlocked the party stays closed, as it would cover a newcomer's tutorial.
loginPorts.fullMiniGame.fill(() => {
  if (UnlockMgr.Ins.checkPass(Feature.Nihility).allow) openParty();
});
