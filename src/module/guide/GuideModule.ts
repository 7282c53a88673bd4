import { BaseModule, type LoginData } from "@/core/manager/BaseModule";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { ins } from "@/extension/basecore/state";
import { LoginCacheVo } from "../login/LoginCacheVo";

export enum GuideModuleEventType {
  /** The progress has arrived. */
  Inited = 0,
}

/** The player's way through the tutorial. */
@MVCRegister
export class GuideModule extends BaseModule {
  static get Ins(): GuideModule {
    return ins(GuideModule);
  }

  /** The progress as the server keeps it. */
  guideInfo = "";

  /** The player chose on the login screen to play without it. */
  get isSkip(): boolean {
    return LoginCacheVo.read().skipGuide === 2;
  }

  override onPlayerData({ guideInfo }: LoginData): void {
    this.updateGuideInfo(guideInfo);
  }

  updateGuideInfo(info = ""): void {
    this.guideInfo = info;
    this.dispatchEvent(GuideModuleEventType.Inited);
  }

  /** Whether the device has shown an opening scene already. */
  hasPlayOpenScene(_scene: number): boolean {
    return false;
  }

  /** The models of an opening scene; none for a scene without a story. */
  getOpenSceneResPath(_scene: number): string[] {
    return [];
  }

  /** Plays an opening scene after a delay, then calls back; at once when there is none. */
  playOpenScene(_scene: number, _delay: number, done: () => void): void {
    done();
  }
}
