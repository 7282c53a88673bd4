import type { Triple } from "@/config/table";
import { ENewMagpieEventType_Activity_Enum as Event } from "@/proxy/proto/ActivityProto";
import { BONE_COIN } from "./running/exchange";

/** The maps to explore, and their layers: more than a run's tickets reach. */
export const [CHAPTERS, LAYERS] = [10, 10];

const coins = (num: number): Triple => [3, BONE_COIN, num];

interface Found {
  id: number;
  type: Event;
  image: string;
  rewards?: Triple[];
  /** One of these is found. */
  gifts?: Triple[][];
  buff?: { double: number } | { discount: number };
  desc?: string;
  chapterId?: number;
}

/** What can be found, and how often. */
const finds: readonly (readonly [weight: number, found: Found])[] = [
  [26, { id: 1, type: Event.Box, image: "box", rewards: [[1, 1, 3]] }],
  [26, { id: 2, type: Event.Box, image: "box", rewards: [coins(2)] }],
  [14, { id: 3, type: Event.BigBox, image: "big_box", rewards: [[1, 1, 4], coins(2)] }],
  [12, { id: 4, type: Event.RandomBoxWithLimit, image: "riddle", gifts: [[[1, 12, 10]], [coins(3)], [[1, 1, 12]]] }],
  [6, { id: 5, type: Event.Buff, image: "double", buff: { double: 3 }, desc: "接下来三个宝箱的奖励翻倍！" }],
  [6, { id: 6, type: Event.Buff, image: "discount", buff: { discount: 20 }, desc: "商店的所有商品便宜两成！" }],
];

export const weights = finds.map(([weight, { id }]) => [id, weight] as const);

export const events: readonly Found[] = [
  ...finds.map(([, found]) => found),
  { id: 10, type: Event.Shop, image: "shop" },
  ...Array.from({ length: CHAPTERS }, (_, i): Found => ({
    id: 101 + i, type: Event.Chapter, image: "prize", chapterId: i + 1, rewards: [[1, 1, Math.min(6 + 4 * i, 14)], coins(3)],
  })),
];
