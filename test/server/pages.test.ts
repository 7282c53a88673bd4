import { mkdtempSync, readFileSync, rmSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { expect, test } from "vitest";
import { startServer } from "../../server";
import { inLanguage } from "../../server/languages";
import { mailbox } from "../../server/mails";
import { wordsOf } from "../../server/resident/residents";
import pageWords from "../../server/web/pageWords.json";
import questionnaires from "../../server/web/questionnaires.json";
import { staticPages } from "../../server/web/staticPages";
import { questionnaireIds, takeAnswers } from "../../server/web/questionnaire";
import { translate } from "../../server/web/words";
import { World } from "../../server/World";
import { digestOf } from "../../tools/files";
import { simplifiedSigns } from "../support/simplified";

test("a file is sent again only once it has changed; browsers keep it unasked where its content is named", async () => {
  const folder = mkdtempSync(`${tmpdir()}/pages-`);
  const server = await startServer({ pages: async () => staticPages(folder) });
  try {
    const ask = (etag = ""): Promise<Response> => fetch(`${server.url}/dog.json`, { headers: { "if-none-match": etag } });
    writeFileSync(`${folder}/dog.json`, '"woof"');
    const policy = async (name: string) => (await fetch(`${server.url}/dog.json?${name}`)).headers.get("cache-control");
    expect(await policy(digestOf('"woof"'))).toContain("immutable");
    expect([await policy("12345678"), await policy("")]).toEqual(["no-cache", "no-cache"]);
    const first = await ask();
    const etag = first.headers.get("etag")!;
    expect([await first.json(), (await ask(etag)).status]).toEqual(["woof", 304]);
    writeFileSync(`${folder}/dog.json`, '"woof woof"');
    expect(await (await ask(etag)).json()).toBe("woof woof");
  } finally {
    await server.close();
    rmSync(folder, { recursive: true });
  }
});

test("who comes by another name is sent to the printed address, which is all that the page may ask", async () => {
  const server = await startServer();
  const { port } = new URL(server.url);
  const come = (name: string, path: string): Promise<Response> => fetch(`http://${name}:${port}${path}`, { redirect: "manual" });
  const [other, printed] = [await come("localhost", "/?shared=HangUpBind&friendId=7"), await come("127.0.0.1", "/agent.js")];
  expect([other.status, other.headers.get("location")]).toEqual([307, `${server.url}/?shared=HangUpBind&friendId=7`]);
  expect(printed.status).toBe(200);
  await server.close();
});

test("a running server offers its tables though their files are gone", async () => {
  const server = await startServer();
  const { data } = (await (await fetch(`${server.url}/get_gameInfoApi`)).json()) as { data: { res_host: string; configNum: string } };
  const packed = readFileSync("build/assets/resources/config/trunk/config.bin");
  const folder = process.cwd();
  process.chdir(tmpdir());
  try {
    const reply = await fetch(`${data.res_host}/config/sea/config.${data.configNum}.bin`);
    expect(packed.equals(Buffer.from(await reply.arrayBuffer()))).toBe(true);
  } finally {
    process.chdir(folder);
    await server.close();
  }
});

test("pages outside the game speak the language of who logged in last, and before that the region's", async () => {
  const server = await startServer();
  const { port } = new URL(server.url);
  const read = async (path: string, cookie = ""): Promise<string> => (await fetch(server.url + path, { headers: { cookie } })).text();
  server.agent.zone = "GAT";
  expect([await read("/pages/payment"), await read("/questionnaire/")]).toEqual([
    expect.stringContaining("這裡會開啟發行商的充值中心。"), expect.stringContaining("請先登入遊戲。"),
  ]);
  Object.assign(server.world.accounts.demo!, { token: "woof", language: "en" });
  expect(await read("/pages/help", `logins${port}=woof`)).toContain("The publisher's help centre opens here.");
  await server.close();
});

test("who reads traditional Chinese finds no simplified signs outside the game's screens, either", () => {
  const { survey, outside } = pageWords;
  const read = [survey, outside.opens, ...Object.values(outside.pages)].map((texts) => inLanguage<unknown>(texts, "tw"));
  expect(simplifiedSigns(JSON.stringify([read, questionnaires.map(({ tw }) => tw)]))).toBe("");
});

test("whatever residents say can be translated, faces and all", () => {
  const missing = (["cn", "tw", "en"] as const).flatMap((language) => {
    const { says, answers } = wordsOf(language === "en" ? "Hi" : "你好", language);
    return [...says, ...answers].filter((text) => !text.startsWith("/") && !translate(text, language === "en" ? "zh_cn" : "en"));
  });
  const phrases = [["冲呀！/11", "en"], ["Charge! /11", "zh_tw"], ["Charge!", "en"], ["/14/08", "en"]] as const;
  expect([missing, phrases.map(([text, to]) => translate(text, to))]).toEqual([[], ["Charge!/11", "衝呀！ /11", "", ""]]);
});

test("a survey comes on the third day, wants an answer to each question, and pays once", () => {
  const world = new World();
  const player = world.createPlayer(1);
  expect(questionnaireIds(player, world)).toEqual([]);
  for (const _ of [2, 3]) world.skipTime();
  expect(questionnaireIds(player, world)).toEqual([1]);
  const take = (id: number, ...answers: number[]): boolean => takeAnswers(world, player, id, answers);
  const wrong = [take(1, 0, 0, 0, 0), take(1, 0, 0, 0, 0, 9), take(1, 0, 0, 0, 0, NaN), take(2, 0, 0, 0, 0, 0)];
  expect(wrong).toEqual([false, false, false, false]);
  expect([take(1, 3, 2, 1, 0, 0), take(1, 3, 2, 1, 0, 0)]).toEqual([true, true]);
  expect(mailbox(player).mails.map(({ key }) => key)).toEqual([518]);
  expect(questionnaireIds(player, world)).toEqual([]);
});
