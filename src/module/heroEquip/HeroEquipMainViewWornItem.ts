import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { VehiclesLO } from "@/config/summoner";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { UIUtils } from "@/core/utils/UIUtils";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { HeroArtifactProxy } from "@/proxy/proxy/HeroArtifactProxy";
import { MagicalProxy } from "@/proxy/proxy/MagicalProxy";
import { VehicleProxy } from "@/proxy/proxy/VehicleProxy";
import { openScreen } from "../common/openScreen";
import { HeroArtifactDataLoader } from "../heroArtifact/HeroArtifactEntity";
import { HeroArtifactModule } from "../heroArtifact/HeroArtifactModule";
import { HorseModule } from "../horse/HorseModule";
import { MagicalDataLoader } from "../magical/MagicalEntity";
import { MagicalModule } from "../magical/MagicalModule";

interface Worn {
  feature: Feature;
  item: { readonly name: string; readonly color: number } | null | undefined;
  /** Text in place of the item's name. */
  noneText: string;
  /** Texts of the button without and with an item. */
  chooseText: string;
  takeOffText: string;
  open(): void;
  putDown(): void;
}

export function wornToy(heroUuid: string): Worn {
  const toy = HeroArtifactModule.Ins.getHeroArtifact(heroUuid);
  return {
    feature: Feature.HeroArtifact,
    item: toy && HeroArtifactDataLoader.of(toy),
    noneText: i18n("暂无玩具穿戴"),
    chooseText: i18n("玩具选择"),
    takeOffText: i18n("卸 下"),
    open: () => openScreen("ToySelectView", { heroUuid }),
    putDown: () => HeroArtifactProxy.Ins.HeroArtifactPutDownRequest({ uuid: toy?.uuid }),
  };
}

export function wornTreasure(heroUuid: string): Worn {
  const treasure = MagicalModule.Ins.getHeroMagical(heroUuid);
  return {
    feature: Feature.Magical,
    item: treasure && MagicalDataLoader.of(treasure),
    noneText: i18n("暂无神器穿戴"),
    chooseText: i18n("神器选择"),
    takeOffText: i18n("卸 下"),
    open: () => openScreen("MagicalSelectPanel", { heroUuid }),
    putDown: () => MagicalProxy.Ins.PutDownMagicalRequest({ uuid: treasure?.uuid }),
  };
}

export function wornVehicle(heroUuid: string): Worn {
  return {
    feature: Feature.Vehicle,
    item: VehiclesLO.get(HorseModule.Ins.getHeroPosHorse(heroUuid)?.code ?? 0),
    noneText: i18n("暂无载具穿戴"),
    chooseText: i18n("载具选择"),
    takeOffText: i18n("解 除"),
    open: () => openScreen("HorseSelectView", heroUuid),
    putDown: () => VehicleProxy.Ins.vehiclePutOnRequest({ heroUuid, code: 0 }),
  };
}

/** Every hero has a fish tank, which can't be taken off. Its slot shows its level. */
export function wornFishTank(heroUuid: string): Worn {
  return {
    feature: Feature.FishTank,
    item: undefined,
    noneText: i18n("鱼缸"),
    chooseText: i18n("培 养"),
    takeOffText: "",
    open: () => openScreen("FishTankMainView", { heroUuid }),
    putDown: () => {},
  };
}

/** Names an item worn beside the equipment. The button takes it off, or offers one to put on. */
@RefClass
export class HeroEquipMainViewWornItem extends bind(BaseComponent<Worn>, { wornName: GameLabel, wornBtn: CommonButtonComponent }) {
  override onEnable(): void {
    this.onPress(this.ui.wornBtn, () => {
      const { feature, item, open, putDown } = this.data;
      if (item) putDown();
      else if (UnlockMgr.Ins.checkPass(feature, true).allow) open();
    });
  }

  override setData(worn: Worn): void {
    super.setData(worn);
    const { feature, item, noneText, chooseText, takeOffText } = worn;
    const { wornName, wornBtn } = this.ui;
    const { allow, ext } = UnlockMgr.Ins.checkPass(feature);
    // There is only room for the stage.
    const lockText = (ext.tips ?? "").replace(i18n("通关"), "");
    UIUtils.showName(wornName, item ?? { name: allow ? noneText : lockText, color: 0 });
    wornBtn.string = item ? takeOffText : chooseText;
    const chooseColor = allow ? BTN_COLOR.YELLOW : BTN_COLOR.GRAY;
    wornBtn.color = item ? BTN_COLOR.GREEN : chooseColor;
  }
}
