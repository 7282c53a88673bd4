import { existsSync, mkdtempSync, readFileSync, rmSync, symlinkSync } from "node:fs";
import { createServer, type Server } from "node:http";
import type { AddressInfo } from "node:net";
import { tmpdir } from "node:os";
import { md5 } from "js-md5";
import { strToU8, zipSync } from "fflate";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { AgentEventType } from "@/core/agent/AgentEventType";
import { AgentMgr } from "@/core/agent/AgentMgr";
import { CLIENT_TYPE } from "@/core/constant/ClientEnum";
import { RGEventType } from "@/core/manager/RGMgr/RGEventType";
import { rgText } from "@/core/manager/RGMgr/RGLanguageText";
import { RGMgr } from "@/core/manager/RGMgr/RGMgr";
import { UIMgr } from "@/core/manager/UIMgr";
import { resetAll } from "@/extension/basecore/state";
import { LogMgr } from "@/extension/log/LogMgr";
import type { Manifest } from "@/extension/update/Manifest";
import { Main } from "@/module/login/Main";
import { host } from "@/platform/host";
import { page } from "@/platform/page";
import { staticPages } from "../../server/web/staticPages";
import { list, save } from "../../tools/files";
import { writeManifests } from "../../tools/manifest";
import { onScreen, until } from "../support/client";
import { FolderDisk } from "../support/FolderDisk";

let folder: string;
let server: Server;
let asked: string[];
/** What the resource host answers with a broken file. */
let broken: string[];
let messages: string[];
let faults: string[];
const writable = (): string[] => list(`${folder}/data`).map((file) => file.slice(`${folder}/data/`.length));

function release(place: string, version: string, files: Record<string, string>): void {
  for (const [name, content] of Object.entries(files)) save(`${folder}/${place}/${name}`, content);
  writeManifests(`${folder}/${place}`, version, ["model"]);
}

function addScreens(): void {
  for (const bundle of ["login", "resources"]) symlinkSync(`${process.cwd()}/build/assets/${bundle}`, `${folder}/app/assets/${bundle}`);
}

/** Starts the app as its shell does. */
function launch(agent: object = {}): FolderDisk {
  resetAll({ keepsHostState: true });
  faults = [];
  LogMgr.sink = (level, values) => level !== "log" && faults.push(String(values[1]));
  const disk = new FolderDisk(`${folder}/app`, `${folder}/data/`);
  const address = `http://127.0.0.1:${(server.address() as AddressInfo).port}`;
  host.use({
    agent: { clientType: CLIENT_TYPE.Native, ResHost: btoa(address), numR: "1", ...agent },
    remoAgent: { data: { numR: "2" } },
  });
  return disk;
}

/** Runs the update without a screen until it waits for something. */
async function update(): Promise<void> {
  messages = [];
  const one = RGMgr.Ins!;
  for (const event of [RGEventType.RGFail, RGEventType.RGSuccess]) one.addListener(event, (_, [message]) => void messages.push(message));
  one.startUpdate("2");
  await until(() => !one.isRunning);
}

beforeEach(async () => {
  folder = mkdtempSync(`${tmpdir()}/update-`);
  [asked, broken] = [[], []];
  release("app", "1", { "code/game.js": "one", "code/old.js": "old", "assets/same.json": "{}", "assets/version.1.json": "{}" });
  release("host", "2", { "code/game.js": "two", "code/neu 新.js": "new", "assets/same.json": "{}", "assets/model/dog.json": "dog" });
  const pages = staticPages(`${folder}/host`);
  server = createServer((request, response) => {
    const name = decodeURIComponent(request.url!.slice(1).replace(/\?.*/, ""));
    asked.push(name);
    if (broken.includes(name)) response.end("broken");
    else pages(request, response);
  });
  await new Promise<void>((done) => server.listen(0, "127.0.0.1", done));
});
afterEach(() => {
  server.closeAllConnections();
  server.close();
  rmSync(folder, { recursive: true });
});

test("an app shows its update, restarts into the new files and goes on", async () => {
  addScreens();
  let restarts = 0;
  launch();
  page.use({ ...page.now, reload: () => void restarts++ });
  Main.boot();
  await onScreen("RGView");
  await until(() => restarts);
  expect(asked.sort()).toEqual(["assets/model/dog.json", "code/game.js", "code/neu 新.js", "gameinfo_2.manifest", "project_2.manifest"]);

  // Nothing else went wrong.
  expect(faults).toEqual(["there is no app shell"]);
  const disk = launch();
  expect(["code/game.js", "code/neu 新.js", "code/old.js"].map((name) => new TextDecoder().decode(disk.read(name)))).toEqual([
    "two",
    "new",
    "old",
  ]);
  let ready = false;
  AgentMgr.Ins.addListener(AgentEventType.AgentConfigAllLoadDone, () => (ready = true));
  Main.boot();
  await until(() => ready);
  expect([RGMgr.Ins!.curNumR, UIMgr.Ins.isOpen("RGView")]).toEqual(["2", false]);
});

test("broken files never count; only they are fetched again, by itself three times and then by the player", async () => {
  addScreens();
  launch();
  broken = ["code/game.js"];
  Main.boot();
  const retry = () => UIMgr.Ins.getView("RGView")?.getElm("retryBtn");
  await until(() => retry()?.active);
  expect(asked.filter((name) => name === "code/game.js")).toHaveLength(4);
  expect(writable().filter((name) => !name.startsWith("hotUpdateDir_new/"))).toEqual(["hotUpdateDir/project.manifest"]);

  // The player gives up for today.
  [asked, broken] = [[], []];
  launch();
  await update();
  expect(asked.sort()).toEqual(["code/game.js", "gameinfo_2.manifest", "project_2.manifest"]);
  expect(messages).toEqual([rgText("获取成功")]);
});

test("a folder that is looked through already keeps its place", async () => {
  const disk = launch();
  const own = `${disk.writablePath}hotUpdateDir`;
  disk.searchPaths = ["patches", own];
  await update();
  expect(disk.searchPaths).toEqual(["patches", own]);
});

test("an update whose version file goes by another number than its manifest goes through", async () => {
  save(`${folder}/host/gameinfo_2.manifest`, JSON.stringify({ version: "1.0.2" }));
  launch();
  await update();
  expect(messages).toEqual([rgText("获取成功")]);
});

test("a manifest without files, one of the current version and none at all end the attempt; the retry begins again", async () => {
  const file = `${folder}/host/project_2.manifest`;
  const whole = readFileSync(file);
  for (const other of ["host/gameinfo_2", "app/project_1"]) {
    save(file, readFileSync(`${folder}/${other}.manifest`));
    launch();
    await update();
    expect(messages).toEqual(["ErrCode 1001ErrCode 1018"]);
  }
  save(file, whole);
  launch();
  broken = ["project_2.manifest"];
  await update();
  expect(messages).toEqual(["ErrCode 1001ErrCode 1018"]);
  broken = [];
  RGMgr.Ins!._retry();
  await until(() => messages.at(-1) === rgText("获取成功"));
});

test("neither manifests nor archives put files outside their folder", async () => {
  const file = `${folder}/host/project_2.manifest`;
  const { assets, ...head } = JSON.parse(readFileSync(file, "utf8")) as Manifest;
  const ship = (name: string, archived: string): void => {
    const bytes = zipSync({ [archived]: strToU8("packed") });
    save(`${folder}/host/pack.zip`, bytes);
    save(file, JSON.stringify({ ...head, assets: { ...assets, [name]: { digest: md5(bytes), size: bytes.length, compressed: true } } }));
  };
  for (const [name, archived] of [
    ["../pack.zip", "a"],
    ["/pack.zip", "a"],
    ["a\\..\\pack.zip", "a"],
    ["pack.zip", "../../evil"],
    ["pack.zip", "/evil"],
  ] as const) {
    ship(name, archived);
    launch();
    await update();
    await until(() => /1018|1010/.test(messages.at(-1)!));
  }
  expect(existsSync(`${folder}/evil`) || existsSync(`${folder}/data/evil`)).toBe(false);

  ship("pack.zip", "models/dog.bin");
  const disk = launch();
  await update();
  expect(new TextDecoder().decode(disk.read("models/dog.bin"))).toBe("packed");
});

test("scripts never travel in the clear", async () => {
  const ask = vi.spyOn(globalThis, "fetch").mockRejectedValue(new Error("no network"));
  launch({ ResHost: btoa("http://dogs.example/res") });
  await update();
  expect(ask.mock.calls.map(([address]) => address)).toEqual(
    ["gameinfo", "project"].map((name) => `https://dogs.example/res/${name}_2.manifest`),
  );
});

test("a small package updates without the bundles that it leaves to the resource host", async () => {
  launch({ isSmallPkg: true, baoNum: "7" });
  await update();
  expect(asked).toContain("project_small_2.manifest");
  expect(writable()).toContain("RGDir/src/exclude_bundle.2.json");
  expect(writable()).not.toContain("RGDir/assets/model/dog.json");
  launch({ isSmallPkg: true, baoNum: "7" });
  expect(RGMgr.Ins!.excludedBundles("2")).toEqual(["model"]);
});

test("any other version is an update, once a run", () => {
  launch();
  // Undefined where nothing was compared.
  expect(["", "1"].map((version) => RGMgr.Ins!.checkUpdate(version))).toEqual([undefined, false]);
  expect(RGMgr.Ins!.checkUpdate("2")).toBeUndefined();
  launch();
  expect(RGMgr.Ins!.checkUpdate("0")).toBe(true);
});
