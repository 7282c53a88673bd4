import { NewMagpieEventLO, NewMagpieLayerLO } from "@/config/activity";
import { ENewMagpieEventType_Activity_Enum as Cell } from "@/proxy/proto/ActivityProto";
import type { Rule } from "../activity";
import { type Cost, tries } from "./tries";

type Range = readonly [first: number, last: number, cost: Cost];
type Map = readonly [unused0: unknown, unused1: unknown, ranges: readonly [Range, ...Range[]]];

/** A map to explore, chapter by chapter; a step has the price of its chapter. */
export const exploring: Rule<Map, { chapter: number; layer: number }> = ({ config: [, , ranges], data: { chapter, layer }, tables }) => {
  const chapters = tables(NewMagpieEventLO).all.filter(({ type }) => type === (Cell.Chapter as number));
  const layers = tables(NewMagpieLayerLO).all.filter(({ chapterId }) => chapterId === chapter);
  const isLast = chapter >= Math.max(...chapters.map(({ chapterId }) => chapterId));
  if (isLast && layer >= Math.max(...layers.map(({ layerId }) => layerId))) return [];
  const range = ranges.find(([first, last]) => chapter === 1 || (chapter >= first && chapter <= last));
  return range ? tries([range[2][0]]) : [];
};
