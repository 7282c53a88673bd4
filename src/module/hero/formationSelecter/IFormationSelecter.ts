import { HeroLO } from "@/config/hero";
import type { LastSent } from "@/core/manager/LastSent";
import type { Dictionary } from "@/extension/basecore/Dictionary";
import { ranked } from "@/extension/basecore/ranked";
import type { SentRequest } from "@/extension/socket/SentRequest";
import type { HeroPutOnType } from "@/module/battleFormation/BattleFormationTypes";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import type { Hero_GameDef_S2C as Hero } from "@/proxy/proto/GameDefProto";
import type { HeroPutDownType_Hero_Enum } from "@/proxy/proto/HeroProto";
import { openScreen } from "../../common/openScreen";
import { EHeroEventType } from "../EHeroEventType";
import { HeroModule } from "../HeroModule";
import { HeroUtils } from "../HeroUtils";
import { filterByProfession } from "../professionTabs";

export enum FormationType {
  Default = 1,
  /** A game mode's own team. */
  Moudle = 2,
  Multi = 3,
}

/** Positions from 1, by the heroes' uuids. */
export type PosMap = Record<string, number>;

/** A hero as a team shows it. */
export interface ShownHero extends Pick<Hero, "code" | "level" | "sectionLevel" | "dermaCode" | "transformLevel"> {
  profession?: number;
}

export interface PutOn {
  uuid: string;
  type?: HeroPutOnType;
  /** Uuid of the hero that it stands in for. */
  mapUuid?: string;
}

export interface PutDown {
  uuid: string;
  type?: HeroPutDownType_Hero_Enum;
  /** Uuid of the successor. */
  replaceHeroUuid?: string;
  /** The position, which the board fills in. */
  pos?: number;
}

export interface FormationState {
  formation: Dictionary<number, string>;
  localUuid2PosMapCopy: PosMap;
}

export interface HeroEntry {
  type: number;
  code: number;
  uuid: string;
}

/** Sorts heroes: the main team first, then by colour, level and star (or star and level). */
export function sortHeroes(heroes: Iterable<Hero>, { starFirst = false } = {}): Hero[] {
  return ranked(heroes, ({ pos = 0, code = 0, level = 0, starLevel = 0 }) => [
    pos || Infinity, -(HeroLO.get(code)?.color ?? 0), ...(starFirst ? [-starLevel, -level] : [-level, -starLevel]), code,
  ]);
}

/** Provides the team for a screen with a board, and sends its changes. */
export abstract class IFormationSelecter {
  /** `key` is the number of a team, or the id of the feature that owns it. */
  constructor(readonly key = 0) {}

  /** The team as it was sent last. Undefined if `getUuid2PosMap` includes that already. */
  readonly sentTeam?: LastSent<PosMap>;

  get heroList(): Hero[] {
    return sortHeroes(HeroModule.Ins.heroList);
  }

  /** Returns a hero's record in this team. */
  recordOf(uuid: string | undefined): Hero | undefined {
    return HeroModule.Ins.getHero(uuid);
  }

  getHeroInfoFunc(uuid: string): ShownHero | undefined {
    const hero = this.recordOf(uuid);
    return hero && { ...hero, profession: HeroUtils.getProfession(hero, (partnerUuid) => this.recordOf(partnerUuid)) };
  }

  abstract getUuid2PosMap(): PosMap;

  /** Includes changes that the server hasn't confirmed. */
  get team(): PosMap {
    return this.sentTeam?.of(this.key) ?? this.getUuid2PosMap();
  }

  /** Returns the team's power as text. */
  abstract getFightCap(): string;
  /** Called after the board has changed. */
  abstract onHeroPutOn(uuid: string, state: FormationState, record: PutOn): SentRequest | void;
  abstract onHeroPutDown(uuid: string, record: PutDown, state: FormationState): SentRequest | void;
  abstract onHeroSwap(from: number, to: number, state: FormationState): SentRequest | void;

  getHeroShowLists(profession: number): HeroEntry[] {
    return filterByProfession(this.heroList, profession).map(({ code = 0, uuid = "" }) => ({ type: Entity.EEntityTypeHero, code, uuid }));
  }

  /** Adds a hero to the team. */
  tryPutOnHero(uuid: string): void {
    HeroModule.Ins.dispatchEvent(EHeroEventType.NormalPutOn, uuid, undefined, this);
  }

  /** Opens the dialog for a leaving hero, which chooses who inherits its level. */
  tryPutDownHero(originUuid: string): void {
    openScreen("HeroSelectView", { originUuid, heroList: this.heroList, host: this, ...this.dialogData(originUuid) });
  }

  protected dialogData(_leaving: string): object {
    return {};
  }

  // Optional members

  onLongClick?(uuid: string): void;
  needLongClickTips?(uuid: string): boolean;
  onTeamItemClick?(): void;
  getHeroListTopWidget?(): number;
  isLongClickTipsShow?(): boolean;
}
