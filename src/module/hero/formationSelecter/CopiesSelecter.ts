import type { LastSent } from "@/core/manager/LastSent";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { i18n } from "@/extension/language/i18n";
import type { Dictionary } from "@/extension/basecore/Dictionary";
import type { SentRequest } from "@/extension/socket/SentRequest";
import type { CanyonHeroInfo_CanyonHero_S2C as HeroCopy } from "@/proxy/proto/CanyonHeroProto";
import type { Hero_GameDef_S2C as Hero } from "@/proxy/proto/GameDefProto";
import { openScreen } from "@/module/common/openScreen";
import { EHeroEventType } from "../EHeroEventType";
import { HeroModule } from "../HeroModule";
import { type FormationState, IFormationSelecter, type PosMap, sortHeroes } from "./IFormationSelecter";

/** Requests that change a run's line-up. */
interface Requests {
  PutHeroOnRequest(message: { uuid: string; pos: number | undefined }): SentRequest;
  PutHeroDownRequest(message: { uuid: string }): SentRequest;
  ChangeFormationRequest(message: { formation: Dictionary<number, string> }): SentRequest;
}

/** Opens the details of a run's copy of a hero. */
export function showCopy({ hero, equipList, runeList, heroArtifactList, magicalList, fishList, vehicleInfo }: HeroCopy): void {
  openScreen("CommonHeroInfoDetailView", {
    hero, equipList,
    runeList: runeList ?? [], heroArtifactList: heroArtifactList ?? [], magicalList: magicalList ?? [], fishList: fishList ?? [],
    fishTankLevel: hero?.fishTankLevel || 1,
    horseInfo: vehicleInfo,
  });
}

/** The team of a run, which uses copies of the player's heroes. */
export class CopiesSelecter extends IFormationSelecter {
  constructor(
    private readonly findCopy: (uuid: string) => HeroCopy | undefined,
    private readonly getCopies: () => Iterable<HeroCopy>,
    private readonly requests: Requests,
    override readonly sentTeam: LastSent<PosMap>,
  ) {
    super();
  }

  override get heroList(): Hero[] {
    return sortHeroes([...this.getCopies()].flatMap(({ hero }) => hero ?? []));
  }

  override recordOf(uuid = ""): Hero | undefined {
    return this.findCopy(uuid)?.hero;
  }

  override getUuid2PosMap(): PosMap {
    return Object.fromEntries(this.heroList.flatMap(({ uuid, pos }) => (pos ? [[uuid, pos]] : [])));
  }

  override getFightCap(): string {
    return "";
  }

  override tryPutOnHero(uuid: string): void {
    if (this.findCopy(uuid)?.isAlive) super.tryPutOnHero(uuid);
    else PopMgr.Ins.show(i18n("该狗将已阵亡"));
  }

  override tryPutDownHero(uuid: string): void {
    HeroModule.Ins.dispatchEvent(EHeroEventType.NormalPutDown, uuid, undefined, this);
  }

  override onHeroPutOn(uuid: string, { localUuid2PosMapCopy }: FormationState): SentRequest {
    return this.requests.PutHeroOnRequest({ uuid, pos: localUuid2PosMapCopy[uuid] });
  }

  override onHeroPutDown(uuid: string): SentRequest {
    return this.requests.PutHeroDownRequest({ uuid });
  }

  override onHeroSwap(_from: number, _to: number, { formation }: FormationState): SentRequest {
    return this.requests.ChangeFormationRequest({ formation });
  }

  /** Shows a hero of the list with its gear. */
  override onLongClick(uuid: string): void {
    const copy = this.findCopy(uuid);
    if (copy) showCopy(copy);
  }
}
