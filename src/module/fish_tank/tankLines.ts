import { type FishingBoxUpgradeLO, FishTypeLO } from "@/config/fishing";
import { i18n } from "@/extension/language/i18n";
import type { FishTankUpInfoItemVo as Line } from "./components/FishTankUpInfoItem";

type Level = FishingBoxUpgradeLO;

const line = (index: number, name: string, now: Level, next: Level | null, textOf: (level: Level) => string): Line => ({
  index, str1: name, str2: textOf(now), str3: next ? textOf(next) : "",
});

export const levelLine = (now: Level, next: Level | null): Line => line(0, i18n("当前"), now, next, ({ level }) => i18n`${level}级`);

/** Number of slots for each fish type. */
export const slotLines = (now: Level, next: Level | null): Line[] =>
  (now.fishCfg ?? []).map(([type], i) => {
    const textOf = ({ fishCfg }: Level): string => {
      const [, count = 0] = fishCfg?.[i] ?? [];
      return i18n`${count}条`;
    };
    return line(i + 1, FishTypeLO.get(type)?.name ?? "", now, next, textOf);
  });

export const bonusLine = (now: Level, next: Level | null): Line =>
  line(0, i18n("鱼缸内生物"), now, next, ({ attributeBonuses }) => i18n`全属性+${attributeBonuses / 100}%`);
