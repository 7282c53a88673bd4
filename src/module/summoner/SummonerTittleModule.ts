import { SummonerTitleLO } from "@/config/summoner";
import { BaseModule } from "@/core/manager/BaseModule";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { ins } from "@/extension/basecore/state";
import type { Carries } from "@/extension/eventListener/Listener";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import type { SummonerTitle_GameDef_S2C as Title } from "@/proxy/proto/GameDefProto";
import type { PutOnSummonerTitleR_SummonerTitle_S2C } from "@/proxy/proto/SummonerTitleProto";
import { SummonerTitleProxy } from "@/proxy/proxy/SummonerTitleProxy";
import { canAfford, SummonerSkinState } from "../common/SummonerSkinState";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";
import { SummonerModule, SummonerModuleEventType as Event } from "./SummonerModule";

/** The titles of the player's trainer. */
@MVCRegister
export class SummonerTittleModule extends BaseModule {
  static get Ins(): SummonerTittleModule {
    return ins(SummonerTittleModule);
  }

  declare readonly events: Carries<Event, { [Event.SummonerTittleAct]: [code?: number] }>;

  override readonly moduleId = Feature.Title;
  private readonly titles = new Map<string, Title>();

  override askData(): void {
    SummonerTitleProxy.Ins.GetSummonerTitleInfoRequest();
  }

  override onEnterGame(): void {
    const { HeroMenu, Summoner_Tittle } = NoticeType;
    NoticeMgr.Ins.registerCB(Summoner_Tittle, this.tittleCanActRedPoint, this, Feature.Title);
    NoticeMgr.Ins.setChildType(HeroMenu, Summoner_Tittle);
  }

  getTittleList(): Title[] {
    return [...this.titles.values()];
  }

  getTittle(uuid: string): Title | undefined {
    return this.titles.get(uuid);
  }

  getTittleByCode(code: number): Title | undefined {
    return this.getTittleList().find((title) => title.code === code);
  }

  /** The worn title's code, 0 for none. */
  get wornTittle(): number {
    return this.getTittleList().find(({ pos }) => pos)?.code ?? 0;
  }

  stateOf({ code, costs }: SummonerTitleLO): SummonerSkinState {
    const title = this.getTittleByCode(code);
    if (title) return title.pos ? SummonerSkinState.weared : SummonerSkinState.actived;
    return canAfford(costs) ? SummonerSkinState.canActive : SummonerSkinState.unActive;
  }

  tittleCanActRedPoint(): boolean {
    return SummonerTitleLO.rows.some((row) => this.stateOf(row) === SummonerSkinState.canActive);
  }

  udpateTittleEntrance(): void {
    NoticeMgr.Ins.updateNotice(NoticeType.Summoner_Tittle);
  }

  // Server messages

  /** Replaces all titles. */
  updateAllList(titles: Iterable<Title> = []): void {
    this.titles.clear();
    for (const title of titles) this.titles.set(title.uuid ?? "", title);
    this.udpateTittleEntrance();
    this.dispatchEvent(Event.SummonerTittlePass);
  }

  updateCurTittleList(titles: Iterable<Title> | undefined, isPutOn = false): void {
    if (!titles) return;
    for (const title of titles) this.titles.set(title.uuid ?? "", title);
    if (isPutOn) this.dispatchEvent(Event.SummonerTittlePutOn);
    this.udpateTittleEntrance();
  }

  putOnTittleCallBack({ summonerInfo, titleList }: PutOnSummonerTitleR_SummonerTitle_S2C): void {
    if (summonerInfo) SummonerModule.Ins.updateSummonerInfo(summonerInfo);
    this.updateCurTittleList(titleList, true);
  }

  /** A title that is won again gets its new time, and is still worn. */
  updateTittleRewrd(title: Title): void {
    const { uuid = "" } = title;
    this.titles.set(uuid, { ...this.titles.get(uuid), ...title });
    this.dispatchEvent(Event.SummonerTittleAct, title.code);
    this.udpateTittleEntrance();
  }

  updateTittleCost({ uuid = "" }: { uuid?: string }): void {
    this.titles.delete(uuid);
  }
}
