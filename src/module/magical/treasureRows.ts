import { SkillBaseLO } from "@/config/battle";
import type { Attribute } from "@/config/table";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { i18n } from "@/extension/language/i18n";
import type { entryInfo_GameDef_S2C as Entry, Magical_GameDef_S2C as Magical } from "@/proxy/proto/GameDefProto";
import { ownRows } from "@/rules/rows";
import { treasureBonuses } from "@/rules/treasures";
import { MagicalUtil } from "./MagicalUtil";

/** A skill, or an attribute. */
export interface TreasureRow {
  skillId?: number;
  type?: number;
  value?: number;
  valuePrefix?: string;
  /** Text after the value. */
  appendTxt?: string;
}

/** A treasure's attributes and skills, by source. */
export function treasureRows(treasure: Magical): Record<"base" | "entries" | "star" | "reform", TreasureRow[]> {
  const { base, entries, skills, star, reform, bonus } = treasureBonuses(treasure, ownRows);
  const toRow = ([type, value]: Attribute): TreasureRow => {
    const bonusValue = Math.floor((value * bonus) / 100);
    const appendTxt = bonus > 0 ? `(+${GeneralConfig.getAttrValueStr(type, bonusValue)})` : undefined;
    return { type, value, valuePrefix: "+", appendTxt };
  };
  return {
    base: base.map(toRow),
    entries: [...entries.map(toRow), ...skills.map((skillId) => ({ skillId }))],
    star: star.map(toRow),
    reform: reform.map(toRow),
  };
}

/** An entry's own attribute or skill; undefined while hidden. */
export function entryRow({ id, level, isShow }: Entry): TreasureRow | undefined {
  const row = isShow ? MagicalUtil.getMagicalAttrUpStarCfg(id, level) : undefined;
  if (!row) return undefined;
  if (row.skill) return { skillId: row.skill };
  const [type, value] = row.attr[0] ?? [0, 0];
  return { type, value, valuePrefix: "+" };
}

export function iconOf({ skillId, type = 0 }: TreasureRow): string {
  if (!skillId) return GeneralConfig.getMagicalAttrIcon(type);
  const skill = SkillBaseLO.get(skillId);
  return skill ? ResPathUtils.getShuzhiPath(skill.iconName) : "";
}

export const nameOf = ({ skillId, type = 0 }: TreasureRow): string =>
  skillId ? i18n(SkillBaseLO.get(skillId)?.name ?? "") : GeneralConfig.getAttrName(type);

/** A skill's level or an attribute's value; marks attributes that count only once. */
export function valueOf({ skillId, type = 0, value, valuePrefix = "" }: TreasureRow): string {
  if (skillId) return i18n`Lv.${SkillBaseLO.get(skillId)?.level ?? 1}`;
  return valuePrefix + GeneralConfig.getAttrValueStr(type, value) + (GeneralConfig.isWholeAttrType(type) ? i18n("（唯一）") : "");
}
