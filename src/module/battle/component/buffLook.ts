import { BuffResLO } from "@/config/battle";
import { ATTR_CONFIG } from "@/core/constant/ClientEnum";
import { i18n } from "@/extension/language/i18n";
import { BattlePathUtils } from "../utils/BattlePathUtils";

/** Name and icon of a buff. `kind`: 1 good, 2 bad, 0 neither. */
export interface BuffLook {
  name: string;
  icon: string;
  kind: number;
}

const plain = { name: "", icon: "", kind: 0 };

/** Returns how a buff looks. Types from 1001 on raise an attribute, those from 2001 on lower it. */
export function buffLook(type: number): BuffLook {
  if (type < 1000) {
    const row = BuffResLO.get(type);
    return row ? { name: row.name, icon: row.icon && BattlePathUtils.getBuffIcon(row.icon), kind: row.kind } : plain;
  }
  const attribute = ATTR_CONFIG[type % 100];
  if (!attribute) return plain;
  const { icon } = attribute;
  const name = i18n(attribute.name);
  return type < 2000 ? { name: i18n`${name}提升`, icon, kind: 1 } : { name: i18n`${name}降低`, icon, kind: 2 };
}
