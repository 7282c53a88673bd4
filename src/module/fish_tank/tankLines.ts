import { type FishingBoxUpgradeLO, FishTypeLO } from "@/config/fishing";
import { i18n } from "@/extension/language/i18n";
import type { AttrChange } from "../hero/items/HeroUpgradeAttrItem";

/** What a level of a tank has, and what the next one would. */
export function tankLines(now: FishingBoxUpgradeLO, next: FishingBoxUpgradeLO | null): AttrChange[] {
  const line = (name: string, left: number, right: number | undefined, unit: string): AttrChange => ({
    name, leftAttr: left, rightAttr: right ?? left, leftAttrSuffix: unit, rightAttrSuffix: unit, needHide: right === undefined,
  });
  const slots = (now.fishCfg ?? []).map(([type, count], i) =>
    line(FishTypeLO.get(type)?.name ?? "", count, next?.fishCfg?.[i]?.[1], i18n("条")),
  );
  const bonus = now.attributeBonuses || next?.attributeBonuses;
  const lines = [
    line(i18n("当前"), now.level, next?.level, i18n("级")),
    ...slots,
    ...(bonus ? [line(i18n("鱼儿属性"), now.attributeBonuses / 100, next ? next.attributeBonuses / 100 : undefined, "%")] : []),
  ];
  return lines.map((one, i) => ({ ...one, showBackground: i % 2 === 0 }));
}
