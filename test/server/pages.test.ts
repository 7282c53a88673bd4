import { mkdtempSync, rmSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { expect, test } from "vitest";
import { startServer } from "../../server";
import { mailbox } from "../../server/mails";
import { wordsOf } from "../../server/resident/residents";
import { staticPages } from "../../server/web/staticPages";
import { questionnaireIds, takeAnswers } from "../../server/web/questionnaire";
import { translate } from "../../server/web/words";
import { World } from "../../server/World";
import { digestOf } from "../../tools/files";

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

test("whatever residents say can be translated, faces and all", () => {
  const missing = ["中文", "English"].flatMap((language, i) => {
    const { says, answers } = wordsOf(language);
    return [...says, ...answers].filter((text) => !text.startsWith("/") && !translate(text, i ? "zh_cn" : "en"));
  });
  expect([missing, translate("冲呀！/11", "en"), translate("Charge!", "en")]).toEqual([[], "Charge!/11", ""]);
});

test("a survey comes on the third day, wants an answer to each question, and pays once", () => {
  const world = new World();
  const player = world.createPlayer(1);
  expect(questionnaireIds(player, world)).toEqual([]);
  for (const _ of [2, 3]) world.skip();
  expect(questionnaireIds(player, world)).toEqual([1]);
  const take = (id: number, ...answers: number[]): boolean => takeAnswers(world, player, id, answers);
  const wrong = [take(1, 0, 0, 0, 0), take(1, 0, 0, 0, 0, 9), take(1, 0, 0, 0, 0, NaN), take(2, 0, 0, 0, 0, 0)];
  expect(wrong).toEqual([false, false, false, false]);
  expect([take(1, 3, 2, 1, 0, 0), take(1, 3, 2, 1, 0, 0)]).toEqual([true, true]);
  expect(mailbox(player).mails.map(({ key }) => key)).toEqual([518]);
  expect(questionnaireIds(player, world)).toEqual([]);
});
