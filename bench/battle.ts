import { EAttrType_Battle_Enum as Attr } from "@/proxy/proto/BattleProto";
import { BattleEntityType } from "@/rules/battle/BattleClientDef";
import type { FighterInfo } from "@/rules/battle/Fighter";
import { resolveBattle } from "@/rules/battle/rounds";
import { rows } from "../server/tables";

/** Ten heroes with all their skills. They hit weakly, so that the battle takes long. */
const fighters = Array.from({ length: 10 }, (_, i): FighterInfo => ({
  entityId: (i < 5 ? 1101 : 2101) + (i % 5), entityType: BattleEntityType.HERO, level: 30,
  life: 5000, lifeMax: 5000, anger: 0, angerMax: 100,
  attr: [[Attr.Atk, 600], [Attr.Defence, 300], [Attr.Speed, 100 + i]],
  skills: [0, 1, 2, 3, 4].map((column) => 12010010 + i * 10 + column),
}));

const SEEDS = 50;
const fight = (seed: number) => resolveBattle({ rows, seed, maxRound: 20 }, fighters);
const hits = Array.from({ length: SEEDS }, (_, seed) => fight(seed).rounds.reduce((sum, { results }) => sum + [...results!].length, 0));
let [seed, turn] = [0, 0];

/** Applies as many hits as a battle has, and does nothing else. */
function bare(count: number): object[] {
  const lives = new Array<number>(10).fill(5000);
  const results: object[] = [];
  for (let i = 0; i < count; i++) {
    const target = Math.floor(Math.random() * 10);
    const damage = Math.ceil(600 * (1 - Math.min(0.7, 300 / (300 + 85 * 30 + 400))) * (Math.random() < 0.1 ? 2 : 1));
    lives[target] = Math.max(0, lives[target]! - damage);
    results.push({ entityId: target, sourceId: i % 10, value: -damage, life: lives[target], status: 0 });
  }
  return results;
}

export const name = "a battle of ten heroes, against a loop that applies as many hits";
/** Still thousands of battles a second on a current machine. */
export const maxRatio = 30;
export const ours = (): unknown => fight(seed++ % SEEDS);
export const peer = (): unknown => bare(hits[turn++ % SEEDS]!);
