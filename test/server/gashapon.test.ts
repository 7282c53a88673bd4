import { expect, test } from "vitest";
import { GashaponType_Common_Enum as Kind } from "@/proxy/proto/CommonProto";
import { ErrorCode, Refusal } from "../../server/errors";
import gashapon from "../../server/families/gashapon";
import { newPlayer } from "../../server/Player";
import { World } from "../../server/World";
import { settle } from "../../server/settle";
import type { Session } from "../../server/Session";

const [TICKET, DIAMOND, ONE, TEN] = [30000102, 1, 201, 210];
const FIRST_FRIENDS = [41000201, 41000501, 41000601];
const RED_HEROES = [41000401, 41000601, 41000801];
const world = new World();

interface Drawn {
  results: { type: number; code: number; num: number }[];
  clientCost: { items?: object[]; money?: object[] };
}

test("ten draws hold a red hero, the first ones the friends to begin with; contracts pay before diamonds do", () => {
  const player = newPlayer(1, 1, 0);
  const draw = (): Drawn => gashapon.handlers.MakeGashapon!({ code: TEN }, { player, world } as unknown as Session) as Drawn;
  settle(player, [], [[3, TICKET, 10], [1, DIAMOND, 1500]]);
  const first = draw();
  expect(first.clientCost).toEqual({ items: [{ type: 3, code: TICKET, num: 10 }] });
  expect(first.results.map(({ code }) => code)).toEqual(expect.arrayContaining(FIRST_FRIENDS));
  const second = draw();
  expect(second.clientCost).toEqual({ money: [{ type: 1, code: DIAMOND, num: 1000 }] });
  expect(second.results.some(({ type, code }) => type === 4 && RED_HEROES.includes(code))).toBe(true);
  expect(draw).toThrow();
  expect(player.holdings.money[DIAMOND]).toBe(500);
  // Who is held already came as chips.
  expect(new Set(player.holdings.heroes.map(({ code }) => code)).size).toBe(player.holdings.heroes.length);
});

test("the friends to begin with also come one by one", () => {
  const player = newPlayer(1, 1, 0);
  settle(player, [], [[3, TICKET, 10]]);
  for (let i = 0; i < 10; i++) gashapon.handlers.MakeGashapon!({ code: ONE }, { player, world } as unknown as Session);
  expect(player.holdings.heroes.map(({ code }) => code)).toEqual(expect.arrayContaining(FIRST_FRIENDS));
});

test("one draw is free now and then, ten never are", () => {
  const player = newPlayer(1, 1, 0);
  const draw = (code: number): unknown => gashapon.handlers.MakeGashapon!({ code, isFree: true }, { player, world } as unknown as Session);
  expect(() => draw(TEN)).toThrow(new Refusal(ErrorCode.BadRequest));
  draw(ONE);
  expect(() => draw(ONE)).toThrow(new Refusal(ErrorCode.BadRequest));
});

test("an advertisement brings a contract, so often a day and not at once again", () => {
  const player = newPlayer(1, 1, 0);
  const clock = { now: 1_800_000_000 };
  const watch = (): unknown => gashapon.handlers.WatchAd!({}, { player, world: clock } as unknown as Session);
  watch();
  expect(watch).toThrow();
  for (const _ of [2, 3]) {
    clock.now += 7200;
    watch();
  }
  clock.now += 7200;
  expect(watch).toThrow();
  clock.now += 86400;
  watch();
  expect(player.holdings.items[TICKET]).toBe(4);
  const today = gashapon.handlers.GetUserGashaponInfo!({ type: Kind.High }, { player, world: clock } as never);
  expect(today).toMatchObject({ info: { adInfo: { times: 1 } } });
});
