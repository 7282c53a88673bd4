import type { HeroFosterLO } from "@/config/hero";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { i18n } from "@/extension/language/i18n";
import type { AttrChange } from "./items/HeroUpgradeAttrItem";

/** Returns the changes between two levels of potential: the caps, then the bonus. */
export function potentialChanges(lower: HeroFosterLO, higher: HeroFosterLO): AttrChange[] {
  const before = [...lower.fosterAttr, ...lower.upgradeAttr];
  const rows = [...higher.fosterAttr, ...higher.upgradeAttr].map(([type, value], i) => {
    const isCap = i < lower.fosterAttr.length;
    const name = GeneralConfig.getAttrName(type);
    // Caps are plain numbers, the bonus comes in hundredths.
    const scale = isCap ? 1 : 100;
    const suffix = GeneralConfig.getAttrSuffix(type);
    return {
      name: isCap ? i18n`${name}上限：` : i18n`${name}：`,
      leftAttr: (before[i]?.[1] ?? 0) / scale,
      rightAttr: value / scale,
      leftAttrSuffix: suffix,
      rightAttrSuffix: suffix,
      showBackground: i % 2 === 1,
    };
  });
  return [{ name: i18n("品阶："), leftAttr: lower.level, rightAttr: higher.level, showBackground: true }, ...rows];
}
