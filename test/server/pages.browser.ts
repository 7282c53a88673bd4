import { type Browser, chromium, type Page } from "playwright-core";
import { afterAll, beforeAll, expect, test } from "vitest";
import { type GameServer, startServer } from "../../server";
import { mailbox } from "../../server/mails";
import type { Player } from "../../server/Player";
import { platformScript } from "../../server/web/platform";

let server: GameServer;
let browser: Browser;
let page: Page;
let player: Player;

beforeAll(async () => {
  server = await startServer();
  const { world, url } = server;
  world.addAccount("rex", { password: "", token: "bone", players: {}, recent: [1] });
  player = world.addPlayer("rex", 1);
  for (const _ of [2, 3]) world.skipTime();
  browser = await chromium.launch({ executablePath: process.env.TEST_BROWSER });
  const context = await browser.newContext();
  await context.addCookies([{ name: `logins${new URL(url).port}`, value: "bone", url }]);
  page = await context.newPage();
});
afterAll(async () => {
  await browser.close();
  await server.close();
});

test("a survey can be sent again after a lost link", async () => {
  await page.goto(`${server.url}/questionnaire/#?questionnaireId=1&roleId=${player.playerId}`);
  for (const question of await page.locator("fieldset").all()) await question.locator("input").first().check();
  await page.context().setOffline(true);
  const button = page.locator("button");
  await button.click();
  await page.getByText("No connection, try again").waitFor();
  await page.context().setOffline(false);
  await button.click();
  await page.getByText("Thank you!").waitFor();
  expect(mailbox(player).mails).toHaveLength(1);
});

test("a tap too many after the payment's question reaches nothing beneath it, a later one does", async () => {
  await page.goto("about:blank");
  await page.setContent('<button style="position: fixed; inset: 0; width: 100%" onclick="taps++">buy</button>');
  await page.evaluate(`var taps = 0, i18n = (text) => text; ${platformScript()}`);
  await page.evaluate("void platformSdk.purchase({ modulePayExt: {} }, () => {})");
  const { x, y } = (await page.getByText("好的").boundingBox())!;
  await page.mouse.dblclick(x + 5, y + 5);
  expect(await page.evaluate("taps")).toBe(0);
  await page.getByText("buy").click();
  expect(await page.evaluate("taps")).toBe(1);
});

test("the escape key says no to the platform's question, and once too often nothing to the game beneath it", async () => {
  await page.goto("about:blank");
  await page.evaluate(`var answer, heard = 0, i18n = (text) => text; ${platformScript()}`);
  await page.evaluate("addEventListener('keydown', () => void heard++)");
  await page.evaluate("void platformSdk.purchase({ modulePayExt: {} }, ({ result }) => (answer = result))");
  await Promise.all([1, 2].map(() => page.keyboard.press("Escape")));
  expect(await page.evaluate("[answer, heard]")).toEqual(["cancel", 0]);
  await page.locator("dialog").waitFor({ state: "detached" });
  await page.keyboard.press("Escape");
  expect(await page.evaluate("heard")).toBe(1);
});

test.each([
  ["gives up", null, { result: "fail", failCode: 1 }],
  ["names an impossible number", "123", { result: "fail" }],
])("who %s binds no phone, and is told why", async (_, phone, expected) => {
  await page.goto(`${server.url}/questionnaire/`);
  await page.evaluate(`var i18n = (text) => text; ${platformScript()}`);
  page.once("dialog", (dialog) => void (phone ? dialog.accept(phone) : dialog.dismiss()));
  const answer = "new Promise((done) => void platformSdk.cmd({ type: 'BindPhone', role_id: 1 }, done))";
  expect(await page.evaluate(answer)).toEqual(expected);
});
