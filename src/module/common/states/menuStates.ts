import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { i18n } from "@/extension/language/i18n";
import { UILayerType } from "@/extension/view/ViewEnums";
import { MODULE_Common_Enum as Module } from "@/proxy/proto/CommonProto";
import { openScreen } from "../openScreen";

/** What an entry of the bottom menu leads to. */
export interface IMenuState {
  readonly viewName: string;
  open(): void;
  readonly isLock: boolean;
  showLockTip(): void;
}

class MenuState implements IMenuState {
  constructor(
    readonly viewName: string,
    /** It opens with this feature. */
    private readonly moduleId: number,
  ) {}

  get isLock(): boolean {
    return !UnlockMgr.Ins.checkPass(this.moduleId).allow;
  }

  open(): void {
    openScreen(this.viewName, undefined, UILayerType.FullScreen);
  }

  showLockTip(): void {
    UnlockMgr.Ins.checkPass(this.moduleId, true);
  }
}

/** It says for itself what is still to come. */
class CrystalMenuState extends MenuState {
  override get isLock(): boolean {
    return false;
  }

  override showLockTip(): void {
    PopMgr.Ins.show(i18n("暂未开启"));
  }
}

/** By main menu state. */
export const menuStates: Readonly<Record<number, IMenuState>> = {
  [Module.Hero]: new MenuState("HeroMainView", Module.Hero),
  [Module.Equip]: new MenuState("HeroEquipMainView", Module.Equip),
  [Module.CrystalTower]: new CrystalMenuState("CrystalTurntableMainView", Module.CrystalTower),
  [Module.Risk]: new MenuState("HangUpView", Module.HangUpSystem),
  [Module.Bag]: new MenuState("BagView", Module.Bag),
  [Module.Campaign]: new MenuState("CommonEntranceView", Module.PVEPlay),
};
