import type { HeroFosterLO } from "@/config/hero";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { i18n } from "@/extension/language/i18n";
import type { AttrChange } from "./items/HeroUpgradeAttrItem";

/** Returns the changes between two levels of potential: the caps, then the bonus. */
export function potentialChanges(lower: HeroFosterLO, higher: HeroFosterLO): AttrChange[] {
  const before = [...lower.fosterAttr, ...lower.upgradeAttr];
  const caps = lower.fosterAttr.length;
  const rows = [...higher.fosterAttr, ...higher.upgradeAttr].map(([type, value], i) => {
    const name = GeneralConfig.getAttrName(type);
    const scale = i < caps ? 1 : 100;
    const suffix = GeneralConfig.getAttrSuffix(type);
    return {
      name: i < caps ? i18n`${name}上限：` : i18n`${name}：`,
      leftAttr: (before[i]?.[1] ?? 0) / scale,
      rightAttr: value / scale,
      leftAttrSuffix: suffix,
      rightAttrSuffix: suffix,
      showBackground: i % 2 === 1,
    };
  });
  return [{ name: i18n("品阶："), leftAttr: lower.level, rightAttr: higher.level, showBackground: true }, ...rows];
}
