import { FishColorLO, FishTypeLO } from "@/config/fishing";
import { parseColor } from "@/engine/color";
import { i18n } from "@/extension/language/i18n";
import type { FishingChoice } from "./component/FishingHostListItem";
import { FISH_COLOR_CONFIG } from "./FishingEnum";

/** 0 stands for all kinds. */
export const kindChoices = (now: number, choose: (type: number) => void): FishingChoice[] =>
  [{ type: 0, name: i18n("全部种类") }, ...FishTypeLO.rows].map(({ type, name }) => ({
    text: name, isChosen: type === now, choose: () => choose(type),
  }));

export const colorChoices = (now: number, choose: (color: number) => void): FishingChoice[] =>
  FishColorLO.rows.map(({ type, name }) => ({
    text: i18n`${name}及以上`, color: parseColor(FISH_COLOR_CONFIG[type]!.color), isChosen: type === now, choose: () => choose(type),
  }));
