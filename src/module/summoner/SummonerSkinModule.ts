import { AvatarLO } from "@/config/hero";
import { SummonerDermaLO } from "@/config/summoner";
import { BaseModule } from "@/core/manager/BaseModule";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { ins } from "@/extension/basecore/state";
import type { Carries } from "@/extension/eventListener/Listener";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import type { SummonerDerma_GameDef_S2C as Skin } from "@/proxy/proto/GameDefProto";
import { SummonerDermaProxy } from "@/proxy/proxy/SummonerDermaProxy";
import { skinPorts } from "../bag/skinPorts";
import { canAfford, SummonerSkinState } from "../common/SummonerSkinState";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";
import { SummonerModule, SummonerModuleEventType as Event } from "./SummonerModule";
import { initialSkin } from "./SummonerUtils";

/** The skins of the player's trainer. */
@MVCRegister
export class SummonerSkinModule extends BaseModule {
  static get Ins(): SummonerSkinModule {
    return ins(SummonerSkinModule);
  }

  declare readonly events: Carries<Event, {
    [Event.SummonerSkinActive]: [code: number];
    [Event.SummonerSkinPutOn]: [skin: { code: number }];
  }>;

  override readonly moduleId = Feature.SummonerDerma;
  private readonly skins = new Map<string, Skin>();
  /** Codes of the skins that the player has ever had. */
  private readonly history = new Set<number>();
  /** Codes of the skins whose entries in the handbook have been claimed. */
  private readonly claimedCodes = new Set<number>();

  override askData(): void {
    SummonerDermaProxy.Ins.GetSummonerDermaInfoRequest();
  }

  override onEnterGame(): void {
    const { HeroMenu, Summoner_Skin } = NoticeType;
    NoticeMgr.Ins.registerCB(Summoner_Skin, this.skinCanActRedPoint, this, Feature.SummonerDerma);
    NoticeMgr.Ins.setChildType(HeroMenu, Summoner_Skin);
  }

  getSkin(uuid: string): Skin | undefined {
    return this.skins.get(uuid);
  }

  getSkinByCode(code: number): Skin | undefined {
    return [...this.skins.values()].find((skin) => skin.code === code);
  }

  /** Changes with the owned skins, to notice new ones. */
  get curAvatarHash(): string {
    return [...this.skins.values()].map(({ code }) => code).sort().join();
  }

  checkSkinHasGet(code: number): boolean {
    return this.history.has(code);
  }

  checkSkinHasReceive(code: number): boolean {
    return this.claimedCodes.has(code);
  }

  stateOf({ code, costs }: SummonerDermaLO): SummonerSkinState {
    if ((SummonerModule.Ins.info?.dermaCode || initialSkin()) === code) return SummonerSkinState.weared;
    if (code === initialSkin() || this.getSkinByCode(code)) return SummonerSkinState.actived;
    return canAfford(costs) ? SummonerSkinState.canActive : SummonerSkinState.unActive;
  }

  skinCanActRedPoint(): boolean {
    return SummonerDermaLO.rows.some((row) => this.stateOf(row) === SummonerSkinState.canActive);
  }

  getSummonCurAvatar(): string {
    return this.getSummonerHTAvatarByCode(SummonerModule.Ins.info?.dermaCode ?? 0);
  }

  /** A trainer's avatar in a skin; 0 is the initial skin. */
  getSummonerHTAvatarByCode(code: number): string {
    return AvatarLO.get(code || initialSkin())?.avatar ?? "";
  }

  // Server messages

  updateSkins(skins: Iterable<Skin> = []): void {
    for (const skin of skins) this.updateRewrd(skin);
  }

  updateRewrd(skin: Skin): void {
    const { uuid = "", code = 0 } = skin;
    const isNew = !this.skins.has(uuid);
    this.skins.set(uuid, skin);
    this.history.add(code);
    if (isNew) this.dispatchEvent(Event.SummonerSkinActive, code);
    NoticeMgr.Ins.updateNotice(NoticeType.handBookSkin_Summoner);
  }

  updateHistory(entries: Iterable<{ code?: number }> = []): void {
    for (const { code = 0 } of entries) this.history.add(code);
  }

  notifyPutOn(code = 0): void {
    this.dispatchEvent(Event.SummonerSkinPutOn, { code });
  }

  markClaimed(codes: Iterable<number> = []): void {
    for (const code of codes) this.claimedCodes.add(code);
    this.dispatchEvent(Event.SkinStarHandBookPoint);
    NoticeMgr.Ins.updateNotice(NoticeType.handBookSkin_Summoner);
  }
}

skinPorts.hasSummonerSkin.fill((code) => SummonerSkinModule.Ins.checkSkinHasGet(code));
