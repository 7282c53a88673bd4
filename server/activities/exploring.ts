import { NewMagpieEventLO } from "@/config/activity";
import type { Triple } from "@/config/table";
import { ENewMagpieEventType_Activity_Enum as Event } from "@/proxy/proto/ActivityProto";
import {
  cellBeside, chaptersOf, exploring, type ExploringConfig, type ExploringData, isExplored, lastLayerOf, type MapCell, STEP,
} from "@/rules/activity/exploring";
import { multiply } from "@/rules/costs";
import { LEFT_TO_ROWS, operations } from "../activity/operations";
import { pick, randomOf } from "../chance";
import { ErrorCode, refuse } from "../errors";
import { settle } from "../settle";
import { row, rows } from "../tables";

const WIDTH = 5;
/** The layer this far from a chapter's end has shops in every other cell. */
const SHOPS_BEFORE_END = 4;

/** The next layer's cells. The last layer has only the chapter's prize. */
function layerAfter(config: ExploringConfig, chapter: number, layer: number): MapCell[] {
  const last = lastLayerOf(chapter, rows);
  const prize = chaptersOf(rows).find(({ chapterId }) => chapterId === chapter)!.id;
  const shop = rows(NewMagpieEventLO).all.find(({ type }) => type === Number(Event.Shop))!.id;
  const idOf = (place: number): number => 1000 * chapter + 10 * (layer + 1) + place;
  if (layer + 1 === last) return [[idOf(1), prize]];
  return Array.from({ length: WIDTH }, (_, i) => {
    const isShop = layer + 1 === last - SHOPS_BEFORE_END && i % 2 === 0;
    return [idOf(i + 1), isShop ? shop : pick(config.events, ([, weight]) => weight)[0]];
  });
}

/** Returns the data of a player at the beginning of a chapter. */
const beginningOf = (config: ExploringConfig, chapter: number) =>
  ({ chapter, layer: 0, curLayer: [], nextLayer: layerAfter(config, chapter, 0), grid: Math.ceil(WIDTH / 2) });

/** Starts the next chapter. */
function startNextChapter(config: ExploringConfig, data: ExploringData): void {
  Object.assign(data, beginningOf(config, data.chapter + 1));
  listPassed(data, [[], [], [], []]);
}

/** Moves the player to a cell of the next layer; beyond a chapter's last layer, the next chapter begins. */
function moveTo(grid: number, config: ExploringConfig, data: ExploringData): void {
  const { chapter, curLayer, nextLayer, preLayer1, preLayer2, preLayer3 } = data;
  const layer = data.layer + 1;
  if (layer < lastLayerOf(chapter, rows)) {
    Object.assign(data, { layer, grid, curLayer: nextLayer, nextLayer: layerAfter(config, chapter, layer) });
    listPassed(data, [curLayer, preLayer1, preLayer2, preLayer3]);
  } else if (chapter < chaptersOf(rows).at(-1)!.chapterId) startNextChapter(config, data);
  else {
    Object.assign(data, { layer, grid: 1, curLayer: nextLayer, nextLayer: [] });
    // At the end of the last chapter, the layers are listed from the lowest.
    listPassed(data, [preLayer2, preLayer1, curLayer, nextLayer]);
  }
}

function listPassed(data: ExploringData, [preLayer1, preLayer2, preLayer3, preLayer4]: readonly (readonly MapCell[])[]): void {
  Object.assign(data, { preLayer1, preLayer2, preLayer3, preLayer4 });
}

/** Applies an event and returns its reward. */
function applyEvent(data: ExploringData, config: ExploringConfig, event: NewMagpieEventLO): readonly Triple[] {
  const { type, rewards, gifts, buff } = event;
  const { double } = data;
  const isDoubled = double > 0 && [Event.Box, Event.BigBox].includes(type);
  data.shop = type === Number(Event.Shop) ? Object.fromEntries(config.shop.map(({ id }) => [id, 0])) : {};
  if (isDoubled) data.double = double - 1;
  if (type === Number(Event.Buff)) Object.assign(data, buff);
  if (type === Number(Event.RandomBoxWithLimit)) return randomOf(gifts as Triple[][]);
  return multiply((rewards as Triple[] | null) ?? [], isDoubled ? 2 : 1);
}

export default operations(exploring)({
  firstData: ({ config }) => beginningOf(config, 1),
  ranked: { figure: ({ steps }) => steps, residentPace: 0.6 },
  /** Players who have finished the last chapter go on if more have been added. */
  refresh({ config, data }) {
    if (data.layer === lastLayerOf(data.chapter, rows) && !isExplored(data, rows)) startNextChapter(config, data);
  },
  onClaim({ data }, { id }, num) {
    data.shop = { ...data.shop, [id]: (data.shop[id] ?? 0) + num };
  },
  operate({ config, data, player, rows: [step] }, args) {
    if (args.id !== STEP) return LEFT_TO_ROWS;
    if (!step?.isTry || isExplored(data, rows)) return refuse(ErrorCode.NotReached);
    const newLayer = data.nextLayer;
    const cell = [0, -1, 1].map((columns) => cellBeside(newLayer, data.grid, columns)!).find(([id]) => id === args.num);
    if (!cell) return refuse(ErrorCode.BadRequest);
    const [, event] = cell;
    const changedData = structuredClone(data);
    const settled = settle(player, step.costs!, applyEvent(changedData, config, row(NewMagpieEventLO, event)));
    Object.assign(data, changedData, { steps: data.steps + 1 });
    moveTo(newLayer.indexOf(cell) + 1, config, data);
    return settled;
  },
});
