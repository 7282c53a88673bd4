import { FishColorLO, FishTypeLO } from "@/config/fishing";
import { parseColor } from "@/engine/color";
import { i18n } from "@/extension/language/i18n";
import type { FishingChoice } from "./component/FishingHostListItem";
import { FISH_COLOR_CONFIG } from "./FishingEnum";

/** Choices of a fish type, where 0 stands for all. */
export const kindChoices = (chosenType: number, choose: (type: number) => void): FishingChoice[] =>
  [{ type: 0, name: i18n("全部种类") }, ...FishTypeLO.rows].map(({ type, name }) => ({
    text: name, isChosen: type === chosenType, choose: () => choose(type),
  }));

/** Choices of the lowest colour. */
export const colorChoices = (chosenColor: number, choose: (color: number) => void): FishingChoice[] =>
  FishColorLO.rows.map(({ type: color, name }) => ({
    text: i18n`${name}及以上`,
    color: parseColor(FISH_COLOR_CONFIG[color]!.color),
    isChosen: color === chosenColor,
    choose: () => choose(color),
  }));
