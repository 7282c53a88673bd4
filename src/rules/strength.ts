import type { Attribute } from "@/config/table";
import { Dictionary } from "@/extension/basecore/Dictionary";
import type { Fill } from "@/extension/socket/fields";
import { EAttrType_Battle_Enum as Attr } from "@/proxy/proto/BattleProto";
import type { Hero_GameDef_S2C } from "@/proxy/proto/GameDefProto";
import type { HeroBonusRule, Owned } from "./heroBonus";
import type { Rows } from "./rows";

const bonusRules = Object.values(import.meta.glob<HeroBonusRule>("./strength/*.ts", { eager: true, import: "default" }));

/** Power per point of an attribute. Attributes are in hundredths. */
const POWER: readonly Attribute[] = [[Attr.Atk, 1], [Attr.Life, 0.21], [Attr.Defence, 0.76]];

export interface Strength {
  attr: Dictionary<number, number>;
  skillList: { code: number; level: number }[];
  fightCap: number;
}

/**
 * Returns a hero's attributes, skills and power, summed over the files in `strength`, one for each feature. So the effect of a change is
 * the difference of two calls, even if both omit what stays the same.
 */
export function strength(hero: Fill<Hero_GameDef_S2C>, owned: Owned, rows: Rows): Strength {
  const attr = new Dictionary<number, number>();
  const skillList: Strength["skillList"] = [];
  for (const bonusOf of bonusRules) {
    const { attr: added = [], skills = [] } = bonusOf(hero, owned, rows);
    for (const [type, value] of added) attr.add(type, (attr.getValue(type) ?? 0) + value);
    for (const code of skills) skillList.push({ code, level: 1 });
  }
  const power = POWER.reduce((sum, [type, weight]) => sum + weight * (attr.getValue(type) ?? 0), 0);
  return { attr, skillList, fightCap: Math.round(power / 100) };
}
