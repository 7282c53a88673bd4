import { BaseModule } from "@/core/manager/BaseModule";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { Dictionary } from "@/extension/basecore/Dictionary";
import { List } from "@/extension/basecore/List";
import { ins } from "@/extension/basecore/state";
import type { Carries } from "@/extension/eventListener/Listener";
import { EColorType_Common_Enum as Color, MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import type { HeroDerma_GameDef_S2C as Skin } from "@/proxy/proto/GameDefProto";
import { HeroDermaProxy } from "@/proxy/proxy/HeroDermaProxy";
import { skinPorts } from "../bag/skinPorts";
import { canUnlock } from "../common/SummonerSkinState";
import { HeroDermaUtil } from "./HeroDermaUtil";

export enum HeroDermaModuleEventType {
  DermaInfoUpdate = 0,
}

/** Textures of a skin's card, by colour. */
interface Card {
  itemBgPath: string;
  itemQualityBgPath: string;
  qualityBgPath: string;
}

const card = (tone: string, strip: number): Card => ({
  itemBgPath: `heroDerma/new_ui/pifu_img_kp${tone}2`,
  itemQualityBgPath: `heroDerma/new_ui/auto/pifu_img_kp${tone}1`,
  qualityBgPath: `heroDerma/new_ui/auto/pifu_img_chdi${strip}`,
});

/** The skins that the player owns. */
@MVCRegister
export class HeroDermaModule extends BaseModule {
  static get Ins(): HeroDermaModule {
    return ins(HeroDermaModule);
  }

  declare readonly events: Carries<HeroDermaModuleEventType>;

  override readonly moduleId = Feature.HeroDerma;
  private readonly _uuid2DermaInfoMap = new Dictionary<string, Skin>();
  /** Skins whose entries in the handbook have been claimed. */
  private readonly _handBookList = new List<number>();

  override askData(): void {
    HeroDermaProxy.Ins.GetHeroDermaInfoRequest();
  }

  addSkins(skins: Iterable<Skin> = []): void {
    for (const skin of skins) this._uuid2DermaInfoMap.setValue(skin.uuid ?? "", skin);
    this.dispatchEvent(HeroDermaModuleEventType.DermaInfoUpdate);
  }

  markClaimed(codes: Iterable<number> = []): void {
    for (const code of codes) if (!this.checkSkinHasReceive(code)) this._handBookList.add(code);
    this.dispatchEvent(HeroDermaModuleEventType.DermaInfoUpdate);
  }

  getDermaInfoByUuid(uuid: string): Skin | undefined {
    return this._uuid2DermaInfoMap.getValue(uuid);
  }

  getDermaInfoByCode(code: number): Skin | undefined {
    return this._uuid2DermaInfoMap.getValues().getArray().find((skin) => skin.code === code);
  }

  /** Changes with the owned skins, to notice new ones. */
  get curAvatarHash(): string {
    return this._uuid2DermaInfoMap.getValues().getArray().map(({ code }) => code).sort().join();
  }

  checkHasGetSkin(code: number): string | undefined {
    return this.getDermaInfoByCode(code)?.uuid;
  }

  getHandBookList(): List<number> {
    return this._handBookList;
  }

  checkSkinHasReceive(code: number): boolean {
    return this._handBookList.contains(code);
  }

  /** Whether one of the hero's skins can be activated. */
  isHeroCanActiveSkin(heroCode: number): boolean {
    return HeroDermaUtil.getHeroSkinCfgsByCode(heroCode).some(({ code, costs }) => !this.getDermaInfoByCode(code) && canUnlock(costs));
  }

  getBgColorConfig(color: number): Card {
    if ([Color.EColorTypeWhite, Color.EColorTypeGreen, Color.EColorTypeBlue, Color.EColorTypePurple].includes(color)) return card("zi", 4);
    if (color === Color.EColorTypeOrange) return card("cheng", 3);
    if (color === Color.EColorTypeRed) return card("hong", 1);
    if (color === Color.EColorTypeLegend || color === Color.EColorTypeDarkGold) return card("jin", 2);
    return card("zi", 1);
  }
}

skinPorts.hasHeroSkin.fill((code) => !!HeroDermaModule.Ins.getDermaInfoByCode(code));
