import { readFileSync } from "node:fs";
import { expect, test, vi } from "vitest";
import { type BaseBtNodeVo, node } from "@/core/behavior_tree/BtNode";
import { SequenceBtNodeVo } from "@/core/behavior_tree/composites";
import type { BundleIndex } from "@/engine/Bundle";
import { BattleBlackboard } from "@/module/battle/BattleBlackboard";
import { skills as rows } from "../../../data/battle/skills";
import others from "../../../data/skill/default";
import type { Skills, Steps } from "../../../data/skill/kit";
import { census } from "../../support/census";
import { blow, cast, FOE, HERO, MATE, mockSkillLooks, startFight } from "../../support/fight";
import { step } from "../../support/scene";

const files = import.meta.glob<Skills | Steps>(["../../../data/skill/*.ts", "!**/kit.ts"], { import: "default", eager: true });
const skills = Object.values(files).flatMap((file) => Object.entries(Array.isArray(file) ? { others: file } : file));

test("whoever acts has a look of his own, of effects and sounds that there are", () => {
  const named = new Set(skills.flatMap(([ids]) => ids.split(" ")));
  expect(rows.filter(({ id, action }) => action && !named.has(String(id))).map(({ id }) => id)).toEqual([]);

  const has = (bundle: string, path: string): boolean =>
    path in (JSON.parse(readFileSync(`build/assets/${bundle}/index.json`, "utf8")) as BundleIndex).files;
  const missing = (one: BaseBtNodeVo): string[] => {
    const { Children = [], Child, Effect = "", HitEffect = "", HitSound = "", Name = "" } = one as unknown as Record<string, never>;
    const lost = [Effect, HitEffect].filter((name) => name && !has("battleSkillRes", `prefabs/${name}`));
    const silent = [HitSound, Name].filter((name) => name && !has("resources", `audio/sound/common/${name}`));
    return [...lost, ...silent, ...[...(Children as BaseBtNodeVo[]), ...(Child ? [Child] : [])].flatMap(missing)];
  };
  expect(skills.flatMap(([, steps]) => steps.flatMap(missing))).toEqual([]);
});

test("every skill is over within seconds, has brought all it does and leaves its caster at home", () => {
  const { scene, numbers, of } = startFight();
  const play = (): void => {
    for (const [ids, Children] of skills) {
      numbers.length = 0;
      mockSkillLooks(node(SequenceBtNodeVo, { Children }));
      scene.playAction([cast(), blow(FOE, -30, 70), blow(MATE, 9, 100)]);
      step(3);
      const total = (id: number): number => numbers.reduce((sum, [whom, value]) => sum + (whom === id ? value : 0), 0);
      expect([ids, scene.isDone, total(FOE), total(MATE), of(HERO).pos]).toEqual([ids, true, -30, 9, of(HERO).initPos]);
    }
  };
  play();
  const parsers = (): number => Object.entries(census()).reduce((sum, [name, count]) => sum + (name.endsWith("Parser") ? count : 0), 0);
  const before = parsers();
  expect(before).toBeGreaterThan(0);
  // The second time, the parsers of the first are used again.
  play();
  expect(parsers()).toBe(before);
});

test("who only helps friends doesn't swing at nobody, and it's seen what they get", () => {
  const { scene } = startFight();
  const heard = vi.spyOn(BattleBlackboard.prototype, "playSound");
  const acts = vi.spyOn(BattleBlackboard.prototype, "playAction");
  mockSkillLooks(node(SequenceBtNodeVo, { Children: others }));
  scene.playAction([cast(), blow(MATE, 9, 100)]);
  step(3);
  expect(heard).toHaveBeenCalledExactlyOnceWith("Battle_Heal");
  expect(acts.mock.calls.map(([, action]) => action)).not.toContain("gongji");
});
