import { existsSync, mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { setTimeout as sleep } from "node:timers/promises";
import { afterEach, beforeEach, expect, test } from "vitest";
import { type GameServer, startServer } from "../../server";
import { mailbox } from "../../server/mails";
import { hangUp } from "../../server/modes/hangUp";
import { profile } from "../../server/profile";
import { checkCode, sendCode } from "../../server/web/phones";
import { Caller } from "../support/Caller";

const PHONE = "13800138000";
const PICTURE = Buffer.from([0x89, 0x50, 0x4e, 0x47]);
const folder = mkdtempSync(`${tmpdir()}/rights-`);
let server: GameServer;
beforeEach(async () => {
  server = await startServer({ folder });
});
afterEach(async () => {
  await server.close();
  rmSync(folder, { recursive: true, force: true });
});

test("nobody gets at the saved game through the pictures beside it", async () => {
  expect(existsSync(`${folder}/0.json`)).toBe(true);
  const paths = ["..%2f0.json", "..%5c0.json", "x%2f..%2f..%2f0.json"];
  expect(await Promise.all(paths.map(async (path) => (await fetch(`${server.url}/photos/${path}`)).status))).toEqual([404, 404, 404]);
});

test("only who has logged in acts for a player, for all accounts of a browser at once", async () => {
  const [own, stranger] = [new Caller(server.url, "rex"), new Caller(server.url, "wang")];
  await own.logIn();
  await stranger.logIn();
  const acts = async ({ playerId }: Caller, by: Caller): Promise<boolean[]> => {
    const code = sendCode(server.world, PHONE)!;
    const asked: Record<string, string | number>[] = [
      { action: "pay_order", playerId, goodsId: 2 },
      { action: "get_code", player_id: playerId, area: 1, code_id: "none" },
      { action: "bind_phone", playerId, phone: PHONE, code },
    ];
    const answers = await Promise.all(asked.map((one) => by.askWeb(one)));
    return answers.map(({ status, success }) => status === "ok" || success === 0);
  };
  expect([await acts(own, own), await acts(own, stranger)]).toEqual([[true, true, true], [false, false, false]]);
  // Now both play in one browser.
  await stranger.askWeb({ action: "login", username: "rex", password: "rex" });
  expect([await acts(own, stranger), await acts(stranger, stranger)]).toEqual([[true, true, true], [true, true, true]]);
});

test("what a page does for a player it does for those alone who are logged in", async () => {
  const { world, url } = server;
  const own = await new Caller(url, "rex").logIn();
  const player = world.findPlayer(own.playerId);
  for (const _ of [2, 3]) world.skipTime();
  // That can take longer than idle connections last: lets them close before the next request.
  await sleep(100);
  const act = async (path: string, cookie: string, body?: BodyInit): Promise<number> => {
    const code = sendCode(world, PHONE)!;
    const query = new URLSearchParams([["player", `${own.playerId}`], ["phone", PHONE], ["code", code], ["id", "1"]]);
    for (const answer of "00000") query.append("answer", answer);
    return (await fetch(`${url}/${path}?${query}`, { method: "POST", headers: { cookie }, body })).status;
  };
  const all = async (cookie: string): Promise<number[]> => [
    await act("binding", cookie), await act("shared", cookie), await act("questionnaire/answers", cookie),
    await act("photo", cookie, PICTURE),
  ];
  const done = (): unknown[] => [
    profile(player).phone, hangUp(player).hasShared, mailbox(player).mails.length, existsSync(`${folder}/photos`),
  ];
  const before = done();
  const { token } = world.accounts.rex!;
  const name = `logins${new URL(url).port}`;
  // A game on another port has cookies of its own.
  for (const cookie of ["", `${name}=undefined`, `logins1=${token}`]) expect(await all(cookie)).toEqual([400, 400, 400, 400]);
  expect([before, done()]).toEqual([["", false, 0, false], before]);
  expect(await all(`logins1=other; ${name}=${token}`)).toEqual([200, 200, 200, 200]);
  expect(done()).toEqual([PHONE, true, 1, true]);
});

test("a player's picture is found after a start on another port, too", async () => {
  const { playerId } = await new Caller(server.url, "rex").logIn();
  const picture = `/photos/${playerId}.png?12345678`;
  profile(server.world.findPlayer(playerId)).avatar = server.url + picture;
  await server.close();
  server = await startServer({ folder });
  expect(profile(server.world.findPlayer(playerId)).avatar).toBe(server.url + picture);
});

test("after five wrong guesses a phone's code is worth nothing", () => {
  const { world } = server;
  const code = sendCode(world, PHONE)!;
  const guesses = Array.from({ length: 7 }, () => "wrong");
  expect([...guesses, code].map((guess) => checkCode(world, world.demo, PHONE, guess))).not.toContain(true);
  expect(checkCode(world, world.demo, PHONE, sendCode(world, PHONE)!)).toBe(true);
});
