import { BuffResLO } from "@/config/battle";
import { ATTR_CONFIG } from "@/core/constant/ClientEnum";
import { i18n } from "@/extension/language/i18n";
import { BattlePathUtils } from "../utils/BattlePathUtils";

/** How a buff is named and marked; its kind is 1 for a good one, 2 for a bad one and 0 for neither. */
export interface BuffLook {
  name: string;
  icon: string;
  kind: number;
}

const plain = { name: "", icon: "", kind: 0 };

/** Buffs from 1001 on raise an attribute, and those from 2001 on cut it. */
export function buffLook(type: number): BuffLook {
  if (type < 1000) {
    const row = BuffResLO.get(type);
    return row ? { name: row.name, icon: row.icon && BattlePathUtils.getBuffIcon(row.icon), kind: row.kind } : plain;
  }
  const attribute = ATTR_CONFIG[type % 100];
  if (!attribute) return plain;
  const name = i18n(attribute.name);
  return type < 2000 ? { name: i18n`${name}提升`, icon: attribute.icon, kind: 1 } : { name: i18n`${name}降低`, icon: attribute.icon, kind: 2 };
}
