import { existsSync, mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { afterEach, beforeEach, expect, test } from "vitest";
import { type GameServer, startServer } from "../../server";
import { profile } from "../../server/profile";
import { sendCode } from "../../server/web/phones";
import { Caller } from "../support/Caller";

const PHONE = "13800138000";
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
  await own.enter();
  await stranger.enter();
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

test("over the platform's screen, too, a phone is bound to the account of who binds it alone", async () => {
  const { world } = server;
  const own = new Caller(server.url, "rex");
  await own.enter();
  const player = world.findPlayer(own.playerId);
  const bind = async (cookie: string): Promise<number> => {
    const query = new URLSearchParams({ player: String(own.playerId), phone: PHONE, code: sendCode(world, PHONE)! });
    return (await fetch(`${server.url}/binding?${query}`, { method: "POST", headers: { cookie } })).status;
  };
  expect([await bind(""), await bind("logins=undefined"), profile(player).phone]).toEqual([400, 400, ""]);
  expect([await bind(`logins=${world.accounts.rex!.token}`), profile(player).phone]).toEqual([200, PHONE]);
});
