import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { i18n } from "@/extension/language/i18n";
import { UILayerType } from "@/extension/view/ViewEnums";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { openScreen, type ScreenName } from "../openScreen";

/** An entry of the bottom menu. */
export interface IMenuState {
  readonly viewName: ScreenName;
  open(): void;
  readonly isLock: boolean;
  showLockTip(): void;
}

class MenuState implements IMenuState {
  constructor(
    readonly viewName: ScreenName,
    /** The feature that unlocks it. */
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

/** Never locked: its screen says itself what isn't open yet. */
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
  [Feature.Hero]: new MenuState("HeroMainView", Feature.Hero),
  [Feature.Equip]: new MenuState("HeroEquipMainView", Feature.Equip),
  [Feature.CrystalTower]: new CrystalMenuState("CrystalTurntableMainView", Feature.CrystalTower),
  [Feature.Risk]: new MenuState("HangUpView", Feature.HangUpSystem),
  [Feature.Bag]: new MenuState("BagView", Feature.Bag),
  [Feature.Campaign]: new MenuState("CommonEntranceView", Feature.PVEPlay),
};
