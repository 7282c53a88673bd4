import { expect, test } from "vitest";
import {
  BattleNumberSource_Battle_Enum as Source, EAttrType_Battle_Enum as Attr, EBattleResult_Battle_Enum as Result,
  EBuffGainType_Battle_Enum as Gain, EBuffType_Battle_Enum as BuffType, EConditionType_Battle_Enum as Condition,
  EHurtTargetType_Battle_Enum as HurtTarget, ESkillType_Battle_Enum as SkillType, ETargetType_Battle_Enum as Target,
} from "@/proxy/proto/BattleProto";
import { Battle } from "@/rules/battle/Battle";
import { BattleAIMode, BattleEntityType } from "@/rules/battle/BattleClientDef";
import type { FighterInfo } from "@/rules/battle/Fighter";
import type { BattleRes, IBattleAgency } from "@/rules/battle/IBattleAgency";
import { actionsOf, resolveBattle } from "@/rules/battle/rounds";
import type { Rows } from "@/rules/rows";
import { type Cells, skillRows as tables } from "../support/skillRows";

type Attrs = { [K in keyof typeof Attr]?: number };

const [BITE, FURY, PASSIVE, SHOT] = [1, 2, 3, 4];
const [CRIT, PARRY, MISS, LOSE] = [2, 4, 8, 16];

const blow: Cells = {
  type: SkillType.Damage, targetType: Target.Enemy, hurtTarget: 0, hurtTargetNum: 1, numericalSource: Source.Atk, coefficient: 1000,
};
const plain: Cells = { id: BITE, action: 1, skillEffect: [10] };

/** 1101 is the attackers' first fighter, 2102 the defenders' second; a trainer's id ends in 99, a torch's in 97. */
const fighter = (entityId: number, attr: Attrs = {}, more: Partial<FighterInfo> = {}): FighterInfo => ({
  entityId, entityType: BattleEntityType.HERO, level: 1, life: 10_000, lifeMax: 10_000, anger: 0, angerMax: 100, skills: [BITE],
  attr: Object.entries({ Crit: 0, Atk: 1000, ...attr }).map(([name, value]) => [Attr[name as keyof typeof Attr], value]),
  ...more,
});

const quiet: IBattleAgency = {
  startOneRound() {}, pushBattleRes() {}, pushSyncBattleRes() {}, pushBattleCmdRes() {}, endEndRound() {}, battleEnd() {},
};

/** Plays so many steps and gives all that the agency heard of, by push. */
function play(rows: Rows, fighters: FighterInfo[], steps: number, mode = BattleAIMode.NORMAL) {
  const pushes: BattleRes[][] = [];
  const shots: { res: BattleRes; isSham: boolean }[] = [];
  const battle: Battle = new Battle({
    rows, mode, seed: 1, maxRound: 10,
    agency: {
      ...quiet,
      pushBattleRes(results) {
        pushes.push([...results]);
        battle.onSkillDone(results[0]!.sourceId!, results[0]!.skillId!);
      },
      pushSyncBattleRes: (results) => pushes.push([...results]),
      pushBattleCmdRes: (res, _command, isSham) => shots.push({ res, isSham }),
    },
  });
  for (const one of fighters) battle.addEntity(one);
  for (let i = 0; i < steps; i++) battle.procress(0);
  return { battle, pushes, shots, of: (id: number) => battle.entites.get(id)! };
}

/** The hits that the first action deals. */
const firstBlow = (effect: Cells, attacker: Attrs, defender: Attrs, buffs: Cells[] = [], foes = 1): BattleRes[] => {
  const enemies = Array.from({ length: foes }, (_, i) => fighter(2101 + i, { Speed: -1, ...defender }));
  const { pushes } = play(tables([plain], [{ id: 10, ...blow, ...effect }], buffs), [fighter(1101, attacker), ...enemies], 2);
  return pushes[0]!.filter(({ effectId }) => effectId);
};

const SOFT = 121.25; // takes a fifth off at level 1

test.each<[what: string, effect: Cells, attacker: Attrs, defender: Attrs, value: number, status: number]>([
  ["without defence", { coefficient: 1234 }, { Atk: 1001 }, {}, -1236, 0],
  ["against more defence than counts", {}, {}, { Defence: 10_000 }, -300, 0],
  ["against defence", { coefficient: 1500 }, {}, { Defence: SOFT }, -1200, 0],
  ["critical", { coefficient: 1500 }, { Crit: 1, CritHurt: 0.5 }, { Defence: SOFT }, -3000, CRIT],
  ["parried", { coefficient: 1500 }, { Crit: 1, CritHurt: 0.5, ParryCoff: 0.3 }, { Defence: SOFT, Parry: 1 }, -2640, CRIT | PARRY],
  ["parried by more than it was", {}, { ParryCoff: 1.5 }, { Parry: 1 }, 0, PARRY],
  ["critical with less than nothing", {}, { Crit: 1 }, { CritHurtFree: 3 }, 0, CRIT],
  ["missed", {}, {}, { Miss: 1 }, 0, MISS],
  ["that ignores defence", { numericalSource: Source.AtkP }, { Crit: 1 }, { Defence: 500 }, -1000, 0],
  ["against defence that it breaks", {}, { ArmorBreak: 1 }, { Defence: SOFT }, -1000, 0],
  ["on who is too tough for a critical one", {}, { Crit: 1 }, { Tough: 1 }, -1000, 0],
  ["that finds who dodges, and isn't parried", {}, { Hit: 1, Precise: 1, ParryCoff: 0.3 }, { Miss: 1, Parry: 1 }, -1000, 0],
  ["that is harder, on who suffers less", {}, { Hurt: 0.5, SkillHurt: 9 }, { FreeHurt: 0.2 }, -1300, 0],
])("a blow %s", (_what, effect, attacker, defender, value, status) => {
  const [res] = firstBlow(effect, attacker, defender);
  expect(res).toMatchObject({ value, status, life: 10_000 + value, anger: value ? 10 : 0 });
});

test("a blow that many share is weaker, and strikes all", () => {
  const shared = { numericalSource: Source.EffectorDiv2, hurtTarget: -1, coefficient: 3000, typeEx: [1000] };
  expect(firstBlow(shared, {}, {}, [], 4).map(({ value }) => value)).toEqual([-750, -750, -750, -750]);
  expect(firstBlow(shared, {}, {}, [], 2).map(({ value }) => value)).toEqual([-1000, -1000]);
});

test("what a buff takes from a hit is shown as lost, what a shield takes isn't", () => {
  const before = (type: BuffType, strength: number) =>
    firstBlow({ buffBefore: [7] }, {}, {}, [{ id: 7, type, effect: [strength] }])[0];
  expect(before(BuffType.FreeHurt, 0)).toMatchObject({ value: 0, status: LOSE, shield: 0 });
  expect(before(BuffType.Shield5, 3000)).toMatchObject({
    value: 0, status: 0, shield: 2000, buffAccount: [{ type: BuffType.Shield5, value: 1000 }],
  });
  expect(before(BuffType.Shield5, 400)).toMatchObject({ value: -600, status: 0, shield: 0, buffRemove: [1] });
});

test.each<[whom: keyof typeof HurtTarget, count: number, struck: number[]]>([
  ["Front", 1, [2101]], ["Back", 1, [2105]], ["FrontRow", 9, [2101, 2102]], ["BackRow", 9, [2103, 2104, 2105]],
  ["HighestAnger", 1, [2102]], ["HighestAtk", 1, [2103]], ["LowestLife", 1, [2104]], ["LowestLifeRate", 2, [2103, 2101]],
])("a skill that aims at %s, up to %i, hits %j", (whom, hurtTargetNum, struck) => {
  const foes = [{ life: 9000 }, { anger: 50 }, { life: 5000 }, { life: 3000, lifeMax: 3000 }, {}];
  const enemies = foes.map((more, i) => fighter(2101 + i, { Atk: i === 2 ? 2000 : 1000 }, { ...more, skills: [] }));
  const rows = tables([plain], [{ id: 10, ...blow, hurtTarget: HurtTarget[whom], hurtTargetNum }]);
  const { pushes } = play(rows, [fighter(1101, { Speed: 1 }), ...enemies], 2);
  expect(pushes[0]!.flatMap(({ effectId, entityId }) => (effectId ? entityId : []))).toEqual(struck);
});

test("the anger skill comes before the plain attack, which gives anger", () => {
  const rows = tables([plain, { id: FURY, action: 2, angerCost: 100, killRecover: 30, skillEffect: [11] }], [
    { id: 10, ...blow, coefficient: 1 }, { id: 11, ...blow, coefficient: 2000 },
  ]);
  const enemies = [fighter(2101, {}, { life: 1500, skills: [] }), fighter(2102, {}, { skills: [] })];
  const { pushes, of } = play(rows, [fighter(1101, {}, { skills: [BITE, FURY] }), ...enemies], 12);
  expect(pushes.slice(0, 3).map(([own]) => [own!.skillId, own!.anger])).toEqual([[BITE, 50], [BITE, 100], [FURY, 0]]);
  // The kill gave some back.
  expect(pushes[3]).toMatchObject([{ entityId: 1101, anger: 30, skillId: 0 }]);
  expect(of(2101).isAlive).toBe(false);
});

test.each<[BuffType, skills: number[]]>([
  [BuffType.Benumb, []],
  [BuffType.Frozen, []],
  [BuffType.Silence, [BITE]],
  [BuffType.NormalFree, [FURY]],
])("buff %i leaves an angry hero the skills %j for a turn", (type, skills) => {
  const rows = tables(
    [plain, { id: FURY, action: 2, angerCost: 0, skillEffect: [] }, { id: PASSIVE, action: 1, skillEffect: [12] }],
    [{ id: 10, ...blow }, { id: 12, ...blow, buff: [7] }],
    [{ id: 7, type, effect: [0], totalTimes: 1 }],
  );
  const { pushes, of } = play(rows, [fighter(1101, { Speed: 2 }, { skills: [PASSIVE] }), fighter(2101, {}, { skills: [BITE, FURY] })], 3);
  expect(pushes.filter(([own]) => own!.sourceId === 2101 && own!.skillId).map(([own]) => own!.skillId)).toEqual(skills);
  expect(of(2101).buffLst).toEqual([]);
});

test("attributes are what they were once a buff has gone", () => {
  const self = { id: 10, type: SkillType.Normal, targetType: Target.Self, hurtTarget: -1, buff: [7, 8, 9] };
  const rows = tables([plain], [self], [
    { id: 7, type: BuffType.AttackAdd, effect: [1500], totalTimes: 2 },
    { id: 8, type: BuffType.CritReducce, effect: [500], totalTimes: 2 },
    { id: 9, type: BuffType.LifeAdd, effect: [1000], totalTimes: 2 },
  ]);
  const all = (steps: number) => {
    const one = play(rows, [fighter(1101, { Crit: 0.2 }), fighter(2101, {}, { skills: [] })], steps).of(1101);
    return [one.getAttr(Attr.Atk), one.getAttr(Attr.Crit), one.lifeMax, one.life];
  };
  expect(all(2)).toEqual([1150, expect.closeTo(0.15), 11_000, 11_000]);
  // Cast each turn, they never add up.
  expect(all(20)).toEqual([1150, expect.closeTo(0.15), 11_000, 11_000]);
});

test.each<[what: string, type: BuffType, strength: number, life: number]>([
  ["fire a share of the attack of who lit it", BuffType.Firing, 2500, 9750],
  ["poison a share of the life", BuffType.Posioned, 500, 9500],
  ["poison no more than two blows' worth, however large they are", BuffType.Posioned, 9000, 8000],
])("a turn takes from who bears %s", (_what, type, strength, life) => {
  const rows = tables([plain], [{ ...blow, id: 10, type: SkillType.Normal, buff: [7] }], [{ id: 7, type, effect: [strength] }]);
  expect(play(rows, [fighter(1101, { Speed: 1 }), fighter(2101, {}, { skills: [] })], 3).of(2101).life).toBe(life);
});

test("a cure is the larger the better who gives it and who gets it are, and takes off what burdens alone", () => {
  const self = { targetType: Target.Self, hurtTarget: -1 };
  const burden = { type: BuffType.CritReducce, effect: [10], gainType: Gain.Debuff };
  const rows = tables(
    [{ ...plain, skillEffect: [10, 11] }],
    [
      { id: 10, ...self, type: SkillType.Normal, buff: [6, 7, 8] },
      { id: 11, ...self, type: SkillType.Cure, numericalSource: Source.Atk, coefficient: 1000, buff: [9] },
    ],
    [
      { id: 6, type: BuffType.CritAdd, effect: [10], canDisperse: 1 }, { id: 7, ...burden, canDisperse: 1 }, { id: 8, ...burden },
      { id: 9, type: BuffType.AppointedDisperse, effect: [0] },
    ],
  );
  const { life, buffLst } = play(rows, [fighter(1101, { Crue: 0.5, BeCrue: 0.2 }, { life: 5000 }), fighter(2101)], 2).of(1101);
  expect([life, buffLst.map(({ row }) => row.id)]).toEqual([6800, [6, 8]]);
});

test("what cuts the largest life takes its share of the first one, whatever others have added to that", () => {
  const self = { id: 10, type: SkillType.Normal, targetType: Target.Self, hurtTarget: -1, buff: [7, 8] };
  const rows = tables([plain], [self], [
    { id: 7, type: BuffType.LifeAdd, effect: [10_000], totalTimes: 1 },
    { id: 8, type: BuffType.LifeReducce, effect: [8000], totalTimes: 3 },
  ]);
  const lives = [2, 3, 4, 5, 6].map((steps) => play(rows, [fighter(1101), fighter(2101, {}, { skills: [] })], steps).of(1101).life);
  expect([...new Set(lives)]).toEqual([12_000]);
});

test("a third thunder lets its bearer rage at once, a fourth clears them", () => {
  const thunder = (skills: number[]) =>
    play(
      tables(
        [
          plain, { id: FURY, action: 2, angerCost: 100, skillEffect: [10] },
          { id: SHOT, action: 1 }, { id: PASSIVE, tiggerCondition: [[Condition.NormalSkill]], skillEffect: [10] },
        ],
        [{ id: 10, ...blow, type: SkillType.Normal, targetType: Target.Self, buff: [7] }],
        [{ id: 7, type: BuffType.ThunderEle, effect: [0], canOverlay: 1 }],
      ),
      [fighter(1101, {}, { skills, angerMax: 10 }), fighter(2101, {}, { skills: [] })],
      16,
    ).pushes.map(([own, res]) => [own!.skillId, [...(res?.buffAdd ?? [])].length, [...(res?.buffRemove ?? [])].length]);
  expect(thunder([BITE]).slice(0, 5)).toEqual([[BITE, 1, 0], [BITE, 1, 0], [BITE, 1, 0], [BITE, 0, 3], [BITE, 1, 0]]);
  expect(thunder([BITE, FURY]).slice(0, 5)).toEqual([[BITE, 1, 0], [BITE, 1, 0], [BITE, 1, 0], [FURY, 0, 3], [BITE, 1, 0]]);
  // Also when a passive skill brings it.
  expect(thunder([SHOT, FURY, PASSIVE]).slice(4, 8)).toEqual([[SHOT, 0, 0], [PASSIVE, 1, 0], [FURY, 0, 3], [SHOT, 0, 0]]);
});

test("passive skills follow what sets them off, and set off nothing more", () => {
  const rows = tables(
    [plain, { id: PASSIVE, tiggerCondition: [[Condition.Damage], [Condition.LifeLowerTotalLife, 9500]], skillEffect: [10] }],
    [{ id: 10, ...blow, coefficient: 400 }],
  );
  const both = { skills: [BITE, PASSIVE] };
  const { pushes } = play(rows, [fighter(1101, { Speed: 1 }, both), fighter(2101, {}, { ...both, life: 9800 })], 3);
  expect(pushes.map(([own]) => [own!.sourceId, own!.skillId])).toEqual([[1101, BITE], [2101, PASSIVE], [2101, BITE]]);
});

test.each<[what: string, conditions: number[][]]>([
  ["a hit", [[Condition.LifeLowerTotalLife, 10_000], [Condition.HurtResultUpperTotalLife, 500]]],
  ["a strong hit", [[Condition.HurtResultUpperTotalLife, 500], [Condition.Damage]]],
  ["a buff", [[Condition.BuffTrigger, BuffType.Firing], [Condition.SignNum, BuffType.Firing, 1]]],
])("%s that meets two conditions of a passive skill sets it off once", (_what, tiggerCondition) => {
  const rows = tables(
    [plain, { id: PASSIVE, tiggerCondition, skillEffect: [11] }],
    [{ id: 10, ...blow, buff: [7] }, { id: 11, ...blow }],
    [{ id: 7, type: BuffType.Firing, effect: [1], totalTimes: 3 }],
  );
  const { pushes } = play(rows, [fighter(1101), fighter(2101, {}, { skills: [PASSIVE] })], 3);
  expect(pushes.filter(([own]) => own!.skillId === PASSIVE)).toHaveLength(1);
});

test("a hit sets off skills that await damage before those that await low life, however a fighter's skills are listed", () => {
  const rows = tables(
    [
      plain, { id: PASSIVE, tiggerCondition: [[Condition.LifeLowerTotalLife, 10_000]] },
      { id: SHOT, tiggerCondition: [[Condition.Damage]] },
    ],
    [{ id: 10, ...blow }],
  );
  const { pushes } = play(rows, [fighter(1101), fighter(2101, {}, { skills: [PASSIVE, SHOT] })], 3);
  expect(pushes.slice(0, 3).map(([own]) => own!.skillId)).toEqual([BITE, SHOT, PASSIVE]);
});

test("a skill that gives anger back for a kill does so also when it strikes back", () => {
  const back = { id: PASSIVE, tiggerCondition: [[Condition.Damage]], killRecover: 30, skillEffect: [10] };
  const rows = tables([plain, back], [{ id: 10, ...blow }]);
  const { of, pushes } = play(rows, [fighter(1101, {}, { skills: [PASSIVE] }), fighter(2101, { Speed: 1 }, { life: 500 })], 3);
  const shown = pushes.flat().findLast(({ entityId }) => entityId === 1101)!.anger;
  expect([of(2101).isAlive, of(1101).anger, shown]).toEqual([false, 10 + 30, 10 + 30]);
});

test("who strikes back strikes who has hit him, but never a trainer", () => {
  const rows = tables([plain, { id: PASSIVE, tiggerCondition: [[Condition.Damage]], skillEffect: [10] }], [{ id: 10, ...blow }]);
  const struck = (attacker: number, entityType: BattleEntityType) => {
    const foes = [fighter(2101, {}, { skills: [] }), fighter(attacker, { Speed: 1 }, { entityType })];
    const { pushes } = play(rows, [fighter(1101, {}, { skills: [PASSIVE] }), ...foes], 3);
    return pushes.find(([own]) => own!.skillId === PASSIVE)?.[1]!.entityId;
  };
  expect([struck(2103, BattleEntityType.HERO), struck(2199, BattleEntityType.SUMMONER)]).toEqual([2103, 2101]);
});

test("who falls in an action strikes back no more, but for a last blow", () => {
  const strikesBack = (when: Condition): boolean => {
    const rows = tables(
      [{ ...plain, skillEffect: [10, 10] }, { id: PASSIVE, tiggerCondition: [[when]], skillEffect: [10] }],
      [{ id: 10, ...blow }],
    );
    const { pushes } = play(rows, [fighter(1101), fighter(2101, {}, { life: 1500, skills: [PASSIVE] })], 4);
    return pushes.some(([own]) => own!.sourceId === 2101);
  };
  expect([strikesBack(Condition.Damage), strikesBack(Condition.Death)]).toEqual([false, true]);
});

test("of two skills that stand in for the plain attack the later one is used, then the other, then its own", () => {
  const rows = tables(
    [{ ...plain, skillEffect: [12] }, { id: FURY, action: 1 }, { id: PASSIVE, action: 1 }],
    [{ id: 12, type: SkillType.Normal, targetType: Target.Self, hurtTarget: -1, buff: [7, 8] }],
    [[7, FURY, 2], [8, PASSIVE, 1]].map(([id, skill, totalTimes]) => ({ id, type: BuffType.SkillChange, effect: [skill], totalTimes })),
  );
  const { pushes } = play(rows, [fighter(1101), fighter(2101, {}, { skills: [] })], 12);
  expect(pushes.flatMap(([own]) => own!.skillId || []).slice(0, 4)).toEqual([BITE, PASSIVE, FURY, BITE]);
});

test("the torch fires with its first skill where the player taps, with its second by itself", () => {
  const rows = tables([plain, { ...plain, id: SHOT, skillEffect: [11] }], [
    { id: 10, ...blow, numericalSource: Source.AtkP }, { id: 11, ...blow, numericalSource: Source.AtkP, coefficient: 150 },
  ]);
  const look = { bulletEffect: "", hitEffect: "" };
  const tap = { ...look, touchPos: { x: 1, y: 2, z: 0 } };
  const torch = (skills: number[]) => fighter(1197, { Atk: 10 }, { entityType: BattleEntityType.TORCH, skills });
  const shoot = (mode: BattleAIMode, skills: number[], life = 100) => {
    const game = play(rows, [torch(skills), fighter(2101, { Defence: 500 }, { life })], 0, mode);
    game.battle.torch.torchFakeAttack(tap);
    for (const shot of [look, tap]) game.battle.torch.attack(shot);
    game.battle.procress(0);
    game.battle.torch.attack(tap);
    return game.shots.map(({ res, isSham }) => [res.value, res.life, isSham]);
  };
  expect(shoot(BattleAIMode.GUIDE, [BITE, SHOT])).toEqual([[-2, 98, false], [-10, 88, false]]);
  expect(shoot(BattleAIMode.GUIDE, [BITE])).toEqual([[-10, 90, false]]);
  // Where the server decides, its hits are only seen.
  expect(shoot(BattleAIMode.ONLY_TORCH, [BITE])).toEqual([[-10, 100, true]]);
  // After the end a tap only shows the last hit again.
  expect(shoot(BattleAIMode.GUIDE, [BITE], 5)).toEqual([[-10, 0, false], [-10, 0, true]]);
});

test("the next action waits until the last one has been shown, though not for ever", () => {
  const shown: number[] = [];
  const battle = new Battle({
    rows: tables([plain], [{ id: 10, ...blow }]), seed: 1, maxRound: 3,
    agency: { ...quiet, pushBattleRes: ([own]) => shown.push(own!.sourceId!) },
  });
  for (const id of [1101, 2101]) battle.addEntity(fighter(id));
  for (let i = 0; i < 9; i++) battle.procress(0.5);
  expect(shown).toEqual([1101]);
  battle.onSkillDone(1101, BITE);
  battle.procress(0.5);
  expect(shown).toEqual([1101, 2101]);
  for (let i = 0; i < 12; i++) battle.procress(0.5);
  expect(shown).toEqual([1101, 2101, 1101]);
});

test("a recorded battle ends with the lives that were left, and is the same each time", () => {
  const rows = tables(
    [plain, { id: FURY, action: 2, angerCost: 100, skillEffect: [11, 12] }],
    [
      { id: 10, ...blow, hurtTarget: HurtTarget.Random, buff: [7] },
      { id: 11, ...blow, hurtTarget: -1, coefficient: 800 },
      { id: 12, ...blow, type: SkillType.Cure, targetType: Target.Friend, hurtTarget: HurtTarget.LowestLifeRate },
    ],
    [{ id: 7, type: BuffType.Firing, effect: [1000], totalTimes: 2, tiggerRate: 5000 }],
  );
  const team = (side: number, Atk: number) =>
    [1, 2, 3, 4, 5].map((place) => fighter(side + place, { Atk, Crit: 0.2, SockBlood: 0.1, Speed: place }, { skills: [BITE, FURY] }));
  const fight = () => resolveBattle({ rows, seed: 7, maxRound: 20 }, [...team(1100, 1000), ...team(2100, 900)]);
  const { result, rounds, entityResults } = fight();
  expect(fight()).toEqual({ result, rounds, entityResults });

  const lives = new Map(entityResults.map(({ entityId }) => [entityId, 10_000]));
  const byValue = new Map(lives);
  for (const { entityId, life, value = 0 } of rounds.flatMap((round) => [...round.results!])) {
    lives.set(entityId, life!);
    byValue.set(entityId, Math.min(10_000, Math.max(0, byValue.get(entityId)! + value)));
  }
  const left = entityResults.map(({ entityId, life }) => [entityId, life]);
  expect([...lives]).toEqual(left);
  expect([...byValue]).toEqual(left);
  expect(result).toBe(left.slice(5).every(([, life]) => !life) ? Result.EBattleResultWin : Result.EBattleResultLose);

  const actions = actionsOf(rounds[0]!.results!).filter(([first]) => first!.skillId);
  expect(actions.map(([own]) => own!.sourceId)).toEqual([1105, 2105, 1104, 2104, 1103, 2103, 1102, 2102, 1101, 2101]);
});

test("a trainer opens each round with the next skill of the row; nobody hits him, and he doesn't keep his team alive", () => {
  const skills = [plain, { id: FURY, action: 2, angerCost: 100, skillEffect: [11] }];
  const rows = tables(skills, [{ id: 10, ...blow }, { id: 11, ...blow, hurtTarget: -1 }]);
  const trainer = fighter(1199, { Atk: 100 }, { entityType: BattleEntityType.SUMMONER, life: 1, skills: [FURY, BITE] });
  const fighters = [fighter(1101, { Speed: 9 }), trainer, fighter(2101, { Atk: 3000 })];
  const { result, rounds } = resolveBattle({ rows, seed: 1, maxRound: 20 }, fighters);
  const casts = rounds.map((round) => actionsOf(round.results!)[0]![0]!);
  expect(casts.map(({ sourceId, skillId }) => [sourceId, skillId])).toEqual([[1199, FURY], [1199, BITE], [1199, FURY], [1199, BITE]]);
  const onTrainer = rounds.flatMap((round) => [...round.results!]).filter(({ entityId }) => entityId === 1199);
  expect(onTrainer.every(({ sourceId }) => sourceId === 1199)).toBe(true);
  expect(result).toBe(Result.EBattleResultLose);
});
