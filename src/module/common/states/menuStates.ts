import { UnlockMgr } from "@/core/manager/UnlockMgr";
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

/** By main menu state. */
export const menuStates: Readonly<Record<number, IMenuState>> = {
  [Module.Hero]: new MenuState("HeroMainView", Module.Hero),
  [Module.Equip]: new MenuState("HeroEquipMainView", Module.Equip),
  [Module.CrystalTower]: new MenuState("CrystalTurntableMainView", Module.CrystalTower),
  [Module.Risk]: new MenuState("HangUpView", Module.HangUpSystem),
  [Module.Bag]: new MenuState("BagView", Module.Bag),
  [Module.Campaign]: new MenuState("CommonEntranceView", Module.PVEPlay),
};
