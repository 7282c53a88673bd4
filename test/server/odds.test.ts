import { expect, test } from "vitest";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import * as packs from "../../data/activity/packs";
import { COIN } from "../../data/activity/prizes";
import "../../server";
import { operate } from "../../server/activity/activities";
import { hangUp } from "../../server/modes/hangUp";
import type { Session } from "../../server/Session";
import { settle } from "../../server/settle";
import { World } from "../../server/World";

const things = [COIN, ...Object.values(packs).filter(Array.isArray)] as [type: number, code: number, worth: number][];
const PLENTY = 1_000_000;
const REQUESTS = 1500;

/** As a request of ten asks for it. */
test.each<[string, Act, object]>([
  ["a treasure hunt", Act.NewNormalDraw, { num: 10 }],
  ["one with a sure prize", Act.ImmortalTreasure, { num: 10 }],
  ["a car's race", Act.Turntable, { num: 10 }],
])("%s wins on average what it costs", (_name, code, args) => {
  const world = new World();
  const player = world.createPlayer(1);
  world.accounts.someone = { password: "", players: { 1: player }, recent: [1], isDeveloper: true };
  hangUp(player).sectionId = 60;
  settle(player, [], things.map(([type, id]) => [type, id, PLENTY]));
  const held = (type: number, id: number): number => (type === 1 ? player.holdings.money : player.holdings.items)[id] ?? 0;
  const before = things.map(([type, id]) => held(type, id));
  for (let i = 0; i < REQUESTS; i++) operate({ player, world } as Session, code, JSON.stringify(args));
  let [won, paid] = [0, 0];
  for (const [i, [type, id, worth]] of things.entries()) {
    const change = worth * (held(type, id) - before[i]!);
    if (change > 0) won += change;
    else paid -= change;
  }
  expect(won / paid).toBeGreaterThan(0.85);
  expect(won / paid).toBeLessThan(1.15);
});
