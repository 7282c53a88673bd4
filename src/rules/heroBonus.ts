import type { Attribute } from "@/config/table";
import type { Fill } from "@/extension/socket/fields";
import type {
  GuildSkill_GameDef_S2C,
  Hero_GameDef_S2C,
  SClientReward_GameDef_S2C,
  Summoner_GameDef_S2C,
  VehicleInfo_GameDef_S2C,
} from "@/proxy/proto/GameDefProto";
import type { Tank } from "./fishTank";
import type { Rows } from "./rows";

/** The hero owner's other possessions, from which features find what the hero wears. */
export type Owned = Pick<
  Fill<SClientReward_GameDef_S2C>,
  "equips" | "runes" | "heroArtifacts" | "magicals" | "heroDermas" | "summonerDermas" | "summonerTitles" | "fishes"
> & {
  summoner?: Fill<Summoner_GameDef_S2C>;
  vehicleInfo?: Fill<VehicleInfo_GameDef_S2C>;
  /** Codes of the torch's activated faces. */
  faces?: readonly number[];
  /** Attributes by type, added by a developers' command. */
  added?: Readonly<Record<number, number>>;
  guildSkills?: readonly Fill<GuildSkill_GameDef_S2C>[];
  fishTanks?: Iterable<Tank>;
  /** The fishing gear's bonus for tanks. */
  breeder?: number;
};

/** What a feature adds to a hero: attributes and skill codes. */
export interface HeroBonus {
  attr?: Iterable<Attribute>;
  skills?: Iterable<number>;
}

export type HeroBonusRule = (hero: Fill<Hero_GameDef_S2C>, owned: Owned, rows: Rows) => HeroBonus;
