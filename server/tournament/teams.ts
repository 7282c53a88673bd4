import type { Fill } from "@/extension/socket/fields";
import { EEliminationArenaStage_Common_Enum as Stage, MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import type { Hero_GameDef_S2C, SBasePet_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import { heroRecord, SLOTS } from "../hero/heroes";
import { lineUp } from "../hero/lineUps";
import type { Player } from "../Player";

type HeroRecord = Fill<Hero_GameDef_S2C>;

/** A hero of a team that has fought, in the short form that is saved. */
export type Pet = readonly [pos: number, code: number, fightCap: number, level: number, starLevel: number];

export interface Team {
  player: Player;
  heroes: HeroRecord[];
}

/** Returns a player's teams. From the last sixteen on, the best remaining heroes form a second one. */
export function teamsOf(player: Player, stage: Stage): Team[] {
  const first = lineUp(player, Feature.EliminationArena1);
  if (stage < Stage.Elimination16) return [{ player, heroes: first }];
  // Bound void heroes don't count: they only copy their partner's stars.
  const others = player.holdings.heroes.filter((hero) => !hero.boundHeroUuid && !first.some(({ uuid }) => uuid === hero.uuid));
  const best = others.map((hero) => heroRecord(player, hero)).sort((a, b) => (b.fightCap ?? 0) - (a.fightCap ?? 0)).slice(0, SLOTS.length);
  const second = best.map((hero, index) => ({ ...hero, pos: SLOTS[index]! }));
  return [first, second.length ? second : first].map((heroes) => ({ player, heroes }));
}

export const petsOf = ({ heroes }: Team): Pet[] =>
  heroes.map(({ pos = 0, code = 0, fightCap = 0, level = 0, starLevel = 0 }) => [pos, code, fightCap, level, starLevel]);

export const petRecord = ([pos, code, fightCap, level, starLevel]: Pet): Fill<SBasePet_GameDef_S2C> => ({
  pos, code, fightCap, level, starLevel,
});
