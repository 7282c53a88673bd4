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
import { FishTankModule } from "../fish_tank/FishTankModule";
import { HeroArtifactDataLoader } from "../heroArtifact/HeroArtifactEntity";
import { HeroArtifactModule } from "../heroArtifact/HeroArtifactModule";
import { HorseModule } from "../horse/HorseModule";
import { MagicalDataLoader } from "../magical/MagicalEntity";
import { MagicalModule } from "../magical/MagicalModule";

interface Worn {
  feature: Feature;
  /** The worn item, if any. */
  thing: { readonly name: string; readonly color: number } | null | undefined;
  none: string;
  choose: string;
  takeOff: string;
  open(): void;
  putDown(): void;
}

export function wornToy(heroUuid: string): Worn {
  const toy = HeroArtifactModule.Ins.getHeroArtifact(heroUuid);
  return {
    feature: Feature.HeroArtifact, thing: toy && HeroArtifactDataLoader.of(toy),
    none: i18n("暂无玩具穿戴"), choose: i18n("玩具选择"), takeOff: i18n("卸 下"),
    open: () => openScreen("ToySelectView", { heroUuid }),
    putDown: () => HeroArtifactProxy.Ins.HeroArtifactPutDownRequest({ uuid: toy?.uuid }),
  };
}

export function wornTreasure(heroUuid: string): Worn {
  const treasure = MagicalModule.Ins.getHeroMagical(heroUuid);
  return {
    feature: Feature.Magical, thing: treasure && MagicalDataLoader.of(treasure),
    none: i18n("暂无神器穿戴"), choose: i18n("神器选择"), takeOff: i18n("卸 下"),
    open: () => openScreen("MagicalSelectPanel", { heroUuid }),
    putDown: () => MagicalProxy.Ins.PutDownMagicalRequest({ uuid: treasure?.uuid }),
  };
}

export function wornVehicle(heroUuid: string): Worn {
  return {
    feature: Feature.Vehicle, thing: VehiclesLO.get(HorseModule.Ins.getHeroPosHorse(heroUuid)?.code ?? 0),
    none: i18n("暂无载具穿戴"), choose: i18n("载具选择"), takeOff: i18n("解 除"),
    open: () => openScreen("HorseSelectView", heroUuid),
    putDown: () => VehicleProxy.Ins.vehiclePutOnRequest({ heroUuid, code: 0 }),
  };
}

/** Every hero has a fish tank, which can't be taken off. */
export function wornFishTank(heroUuid: string): Worn {
  const { level = 1 } = FishTankModule.Ins.getFishTankClientInfoByUuid(heroUuid) ?? {};
  return {
    feature: Feature.FishTank, thing: undefined, none: i18n`鱼缸 ${level}级`, choose: i18n("培 养"), takeOff: "",
    open: () => openScreen("FishTankMainView", { heroUuid }),
    putDown: () => {},
  };
}

/** Names an item worn beside the equipment. The button takes it off, or offers one to put on. */
@RefClass
export class HeroEquipMainViewWornItem extends bind(BaseComponent<Worn>, { wornName: GameLabel, wornBtn: CommonButtonComponent }) {
  override onEnable(): void {
    this.onPress(this.ui.wornBtn, () => {
      const { feature, thing, open, putDown } = this.data;
      if (thing) putDown();
      else if (UnlockMgr.Ins.checkPass(feature, true).allow) open();
    });
  }

  override setData(worn: Worn): void {
    super.setData(worn);
    const { feature, thing, none, choose, takeOff } = worn;
    const { wornName, wornBtn } = this.ui;
    const { allow, ext } = UnlockMgr.Ins.checkPass(feature);
    UIUtils.showName(wornName, thing ?? { name: allow ? none : (ext.tips ?? "").replace(i18n("通关"), ""), color: 0 });
    wornBtn.string = thing ? takeOff : choose;
    wornBtn.color = thing ? BTN_COLOR.GREEN : allow ? BTN_COLOR.YELLOW : BTN_COLOR.GRAY;
  }
}
