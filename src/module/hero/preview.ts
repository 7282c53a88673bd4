import type { Attribute } from "@/config/table";
import { EAttrType_Battle_Enum as Attr } from "@/proxy/proto/BattleProto";
import type { Hero_GameDef_S2C as Hero } from "@/proxy/proto/GameDefProto";
import { ownRows } from "@/rules/rows";
import { strength } from "@/rules/strength";

const BASIC = [Attr.Atk, Attr.Life, Attr.Defence, Attr.Speed];

/** Returns what a change of a hero's record would add to its basic attributes. */
export function gainsOf(hero: Hero, change: Partial<Hero>): Attribute[] {
  const before = strength(hero, {}, ownRows).attr;
  const after = strength({ ...hero, ...change }, {}, ownRows).attr;
  return BASIC.map((type) => [type, (after.getValue(type) ?? 0) - (before.getValue(type) ?? 0)] as const);
}

/** Returns a hero's record after such a change. */
export function previewOf(hero: Hero, change: Partial<Hero>): Hero {
  const attr = hero.attr?.clone();
  for (const [type, gain] of gainsOf(hero, change)) attr?.add(type, (attr.getValue(type) ?? 0) + gain);
  return { ...hero, ...change, attr };
}
