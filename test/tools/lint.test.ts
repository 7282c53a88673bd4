import { expect, test } from "vitest";
import { sources } from "../../tools/lint";
import { check, serverCircles } from "../../tools/lint/rules";

const lint = (sources: Record<string, string>): string[] => check(new Map(Object.entries(sources)));

test.each<[string, Record<string, string>, string]>([
  [
    "a lower room that uses a higher one",
    { "core/A.ts": 'import { b } from "@/module/b/B";', "module/b/B.ts": "export const b = 1;" },
    "core/A.ts:1: can't use module/b/B.ts",
  ],
  [
    "two files below the features that import each other",
    { "core/A.ts": 'import "./B";', "core/B.ts": 'import "./A";' },
    "core/A.ts: files import each other (core/A.ts → core/B.ts → core/A.ts)",
  ],
  ["the renderer outside its rooms", { "module/a/A.ts": 'import "pixi.js/mesh";' }, "module/a/A.ts:1: only engine/render knows"],
  [
    "a base that reaches its subclass",
    {
      "module/a/Base.ts": 'import { helper } from "./helper";\nexport class Base { a = helper }',
      "module/a/helper.ts": 'import { Sub } from "./Sub";\nexport const helper = () => new Sub();',
      "module/a/Sub.ts": 'import { Base } from "./Base";\nimport { mix } from "./mix";\nexport class Sub extends mix(Base) {}',
      "module/a/mix.ts": "export const mix = (c) => c;",
    },
    "module/a/Sub.ts:3: Sub extends a class that imports it (module/a/Base.ts → module/a/helper.ts → module/a/Sub.ts)",
  ],
  [
    "the game in the login",
    {
      "main.ts": 'import "./module/login/L";',
      "module/login/L.ts": 'export * from "../hero/H";',
      "module/hero/H.ts": "export const h = 1;",
    },
    "main.ts: brings the game into the login (main.ts → module/login/L.ts → module/hero/H.ts)",
  ],
  ["a button that comes with the screens", { "module/a/AView.ts": "\nmainButton(1);" }, "module/a/AView.ts:2: registers itself"],
  ["a vital screen that does", { "module/a/AView.ts": "export class AView { override isVital = true; }" }, "module/a/AView.ts:1: is vital"],
  ["a controller that does", { "module/a/A.ts": "@MVCRegister\nexport class A {}" }, "module/a/A.ts:2: registers itself"],
  [
    "two features that import each other",
    {
      "module/a/A.ts": 'import "@/proxy/proxy/P";',
      "proxy/proxy/P.ts": 'import "@/module/a/A";\nimport "@/module/b/B";',
      "module/b/B.ts": 'import { A } from "../a/A";',
    },
    "module/a/A.ts: files import each other (module/a/A.ts → proxy/proxy/P.ts → module/b/B.ts → module/a/A.ts)",
  ],
  ["a module's let", { "core/a.ts": "\nexport let a = 1;" }, "core/a.ts:2: a module's `let` outlives"],
  [
    "a changing constant",
    { "core/a.ts": "const seen = new Set();\nexport const see = (x) => seen.add(x);" },
    "core/a.ts:2: `seen` changes",
  ],
  ["a changing record", { "core/a.ts": "const at = { x: { y: 1 } };\nexport function move() { at.x.y++; }" }, "core/a.ts:2: `at` changes"],
  ["a static store", { "core/a.ts": "export class A { static readonly all = new Map(); }" }, "core/a.ts:1: a static field"],
  ["a static field", { "core/a.ts": "export class A { static count = 0; }" }, "core/a.ts:1: a static field"],
])("%s is reported", (_, sources, start) => {
  const found = lint(sources);
  expect(found).toHaveLength(1);
  expect(found[0]!.startsWith(start)).toBe(true);
});

test("the client and the server keep the rules", () => {
  expect([...check(sources()), ...serverCircles(sources("server"))]).toEqual([]);
});

test("of the server, files of one folder can't import each other either", () => {
  const files = { "a/A.ts": 'import { b } from "./B";', "a/B.ts": 'import { a } from "./A";', "C.ts": 'import type { C } from "./C";' };
  expect(serverCircles(new Map(Object.entries(files)))).toEqual([expect.stringContaining("a/A.ts → a/B.ts → a/A.ts")]);
});

test("what the rules allow passes", () => {
  expect(
    lint({
      "extension/basecore/state.ts": "export const lasting = (x) => x;",
      "platform/a.ts":
        'import { lasting } from "@/extension/basecore/state";\nconst all = lasting(new Map());\nexport const put = (k) => all.set(k, 1);',
      "core/Base.ts": 'import type { Sub } from "./Sub";\nexport class Base { static readonly size = 1; sub: Sub }',
      "core/Sub.ts":
        'import { Base } from "./Base";\nconst table = {};\nfor (const x of [1]) table[x] = 1;\n' +
        'export class Sub extends Base { f(table) { table.x = 1 } }',
      "main.ts": 'import "./core/Sub";\nvoid import("./game");',
      "game.ts": 'import "./module/hero/H";',
      "module/hero/H.ts": "export const h = 1;\n@RefClass\nclass H {}",
      "module/hero/heroButton.ts": "mainButton(1);",
      "module/hero/HeroModule.ts": "@MVCRegister\nexport class HeroModule {}",
    }),
  ).toEqual([]);
});
