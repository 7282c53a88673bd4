import { readdirSync, readFileSync } from "node:fs";
import { expect, test } from "vitest";
import "@/mapEditor";
import type { BaseView } from "@/core/view/BaseView";
import { Bundle, splitPath } from "@/engine/Bundle";
import { Component } from "@/engine/Component";
import type { Node } from "@/engine/Node";
import { Prefab } from "@/engine/Prefab";
import { ClassUtils } from "@/extension/basecore/ClassUtils";
import { GameSpine } from "@/extension/game/GameSpine";
import { GameSprite } from "@/extension/game/GameSprite";
import { LogMgr } from "@/extension/log/LogMgr";
import { bindElements } from "@/extension/view/ResBase";
import { openScreen } from "@/module/common/openScreen";
import { files } from "@/platform/files";
import { readAsset } from "./support/client";
import { screens } from "./support/screens";

const paths = readdirSync("assets", { recursive: true, encoding: "utf8" }).filter((path) => path.endsWith(".json"));

function listenForFaults(): string[] {
  files.use({ read: readAsset, url: (address) => address });
  const faults: string[] = [];
  LogMgr.sink = (level, values) => level === "error" && faults.push(values.join(" "));
  return faults;
}

test("every component finds in its prefab the children that it binds, and its picture or model; those of list items too", async () => {
  const faults = listenForFaults();
  const checked = new Set<Prefab>();
  /** Pictures and models, and a prefab with each. */
  const shown = new Map<string, string>();
  const check = (prefab: Prefab, where: string): void => {
    if (checked.has(prefab)) return;
    checked.add(prefab);
    const node: Node = prefab.instantiate();
    for (const one of node.getComponentsInChildren(Component) as (Component & { ui?: unknown })[]) {
      const before = faults.length;
      void one.ui;
      if ((one instanceof GameSprite || one instanceof GameSpine) && one.source) shown.set(one.source, where);
      faults.push(...faults.splice(before).map((fault) => `${where}: ${fault}`));
      for (const value of Object.values(one)) if (value instanceof Prefab) check(value, where);
    }
  };
  for (const path of paths) check(await Bundle.asset(path.replace(".json", ""), Prefab), path);
  for (const [source, where] of shown) {
    const { bundleName, pathInBundle } = splitPath(source);
    const bundle = await Bundle.load(bundleName);
    if (!bundle.hasPicture(pathInBundle) && !bundle.has(pathInBundle)) faults.push(`${where}: ${source} is missing`);
  }
  expect(faults).toEqual([]);
  expect(checked.size).toBeGreaterThan(paths.length);
});

test("no prefab is named like an advertisement, as ad blockers keep such files away", () => {
  expect(paths.filter((path) => /(^|[/_-])(ad|adv|advert)s?[/_.-]/i.test(path))).toEqual([]);
});

test("every screen finds in its prefab the children that it binds", async () => {
  const faults = listenForFaults();
  for (const { name } of screens()) {
    const view = new (ClassUtils.getClass<BaseView>(name)!)();
    bindElements(view, (await Bundle.asset(view.skinName, Prefab)).instantiate());
  }
  expect(faults).toEqual([]);
});

test("the compiler knows every screen by its name, and what it's opened with", () => {
  const list = readFileSync("src/classes.d.ts", "utf8");
  expect(screens().filter(({ name }) => !list.includes(` ${name} `))).toEqual([]);
  // Only checked, never run.
  void (() => {
    // @ts-expect-error no such screen
    openScreen("ChampionPanel");
    // @ts-expect-error no such field
    openScreen("CommonRankAndRewardPanel", { config: "ChampionRank" });
    // @ts-expect-error it needs data
    openScreen("ChampionPassInfoView");
    // @ts-expect-error it takes none
    openScreen("MailMainPanel", { code: 1 });
  });
});
