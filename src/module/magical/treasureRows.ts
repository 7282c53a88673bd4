import { GeneralConfig } from "@/core/config/GeneralConfig";
import type { Attribute } from "@/config/table";
import { i18n } from "@/extension/language/i18n";
import type { entryInfo_GameDef_S2C as Entry, Magical_GameDef_S2C as Magical } from "@/proxy/proto/GameDefProto";
import { ownRows } from "@/rules/rows";
import { giftsOf } from "@/rules/treasures";
import { MagicalUtil } from "./MagicalUtil";

/** A skill, or an attribute. */
export interface TreasureRow {
  skillId?: number;
  type?: number;
  value?: number;
  valuePrefix?: string;
  /** Behind the value. */
  appendTxt?: string;
}

/** What a treasure gives, by where it comes from. */
export function treasureRows(treasure: Magical): Record<"base" | "entries" | "star" | "reform", TreasureRow[]> {
  const { base, entries, skills, star, reform, bonus } = giftsOf(treasure, ownRows);
  const row = ([type, value]: Attribute): TreasureRow => {
    const more = Math.floor((value * bonus) / 100);
    const appendTxt = bonus > 0 ? `(+${GeneralConfig.getAttrValueStr(type, more)})` : undefined;
    return { type, value, valuePrefix: "+", appendTxt };
  };
  return {
    base: base.map(row),
    entries: [...entries.map(row), ...skills.map((skillId) => ({ skillId }))],
    star: star.map(row),
    reform: reform.map(row),
  };
}

/** What an entry gives by itself; nothing while it's hidden. */
export function entryRow({ id, level, isShow }: Entry): TreasureRow | undefined {
  const row = isShow ? MagicalUtil.getMagicalAttrUpStarCfg(id, level) : undefined;
  if (!row) return undefined;
  const [[type, value] = [0, 0]] = row.attr;
  return row.skill ? { skillId: row.skill } : { type, value, valuePrefix: "+" };
}

/** Attributes that count once for all who have them say so. */
export const onlyOnce = (type: number): string => (GeneralConfig.isWholeAttrType(type) ? i18n("（唯一）") : "");
