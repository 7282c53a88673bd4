import { expect, test, vi } from "vitest";
import { type ActionBtNodeParser, BaseActionBtNodeVo, CheckBlackBoardStringDataBtNodeVo, WaitBtNodeVo } from "@/core/behavior_tree/actions";
import { BehaviorTree } from "@/core/behavior_tree/BehaviorTree";
import { Blackboard } from "@/core/behavior_tree/Blackboard";
import { BehaviorTreeParserFactory, type BaseBtNodeParser, type BaseBtNodeVo, node } from "@/core/behavior_tree/BtNode";
import { ParallelBtNodeVo, RandomBtNodeVo, SelectorBtNodeVo, SequenceBtNodeVo } from "@/core/behavior_tree/composites";
import { DelayBtNodeVo, HitBtNodeVo, ReplaceUntilSuccessBtNodeVo, SyncRunBtNodeVo, TrueBtNodeVo } from "@/core/behavior_tree/decorators";
import { CompositeType, ParallelResultBtType } from "@/core/behavior_tree/types";
import { SkillEffectLO } from "@/config/battle";
import { Node } from "@/engine/Node";
import { Stage } from "@/engine/Stage";
import { BattleResVo } from "@/module/battle/vos/BattleResVo";
import { ESkillType_Battle_Enum } from "@/proxy/proto/BattleProto";

const { createParser } = BehaviorTreeParserFactory;

class Scene extends Blackboard {}

/** Notes when it begins, and ends after some seconds. */
class Probe extends BaseActionBtNodeVo {
  constructor(private readonly name: string, private readonly seconds = 0, private readonly succeeds = true) {
    super();
  }

  override act(node: ActionBtNodeParser) {
    log.push(`${this.name}@${time}${node.getSkillVos().map(({ target }) => `:${target.entityId}`).getArray().join("")}`);
    return this.succeeds && this.seconds;
  }
}

let log: string[] = [];
let time = 0;

function stage(): BehaviorTree {
  const node = new Node();
  node.addComponent(Scene);
  const tree = node.addComponent(BehaviorTree);
  Stage.Ins.run(node);
  log = [];
  time = 0;
  return tree;
}

function run(seconds: number): string[] {
  for (const end = time + seconds; time < end; ) {
    Stage.Ins.step(0.5);
    time += 0.5;
  }
  return log.splice(0);
}

const row = (...Children: BaseBtNodeVo[]) => node(SequenceBtNodeVo, { Children });
const failing = new Probe("a", 0, false);
const hit = (skillId: number, entityId: number, effectId = 1) => new BattleResVo({ sourceId: 1101, skillId, entityId, effectId });

// Frames take half a second, and a delay ends in the frame after its time.
test.each<[string, BaseBtNodeVo, string[]]>([
  ["a sequence", row(new Probe("a", 1), new Probe("b"), new Probe("c", 1)), ["a@0", "b@1", "c@1", "next@2"]],
  ["a sequence with a failure", row(failing, new Probe("b")), ["a@0", "next@0"]],
  ["a failure that doesn't count", row(node(TrueBtNodeVo, { Child: failing }), new Probe("b")), ["a@0", "b@0", "next@0"]],
  ["a selector", node(SelectorBtNodeVo, { Children: [failing, new Probe("b", 1), new Probe("c")] }), ["a@0", "b@0", "next@1"]],
  ["a parallel node", node(ParallelBtNodeVo, { Children: [new Probe("a", 3), new Probe("b", 1)] }), ["a@0", "b@0", "next@3"]],
  [
    "a parallel node settled by one",
    node(ParallelBtNodeVo, { Children: [new Probe("a", 3), new Probe("b", 1)], Result: ParallelResultBtType.Once }),
    ["a@0", "b@0", "next@1"],
  ],
  ["a choice", node(RandomBtNodeVo, { Children: [new Probe("a", 1)] }), ["a@0", "next@1"]],
  ["a delay", node(DelayBtNodeVo, { Duration: 1, DurationExpression: "0.5+0.5", Child: new Probe("a", 1) }), ["a@2.5", "next@3.5"]],
  ["a broken formula", node(DelayBtNodeVo, { Duration: 1, DurationExpression: "nobody(", Child: new Probe("a") }), ["a@1.5", "next@1.5"]],
  ["a run beside it", row(node(SyncRunBtNodeVo, { Child: new Probe("a", 3) }), new Probe("b", 1)), ["a@0", "b@0", "next@1"]],
])("%s keeps its order and time", (_what, root, expected) => {
  const tree = stage();
  vi.spyOn(console, "error").mockImplementation(() => {});
  // A node that the pool hands out again behaves as a new one.
  for (let round = 0; round < 3; round++) {
    time = 0;
    tree.add(createParser(root));
    tree.add(createParser(new Probe("next")));
    expect(run(6)).toEqual(expected);
    expect(tree.isDone && tree.isSyncDone).toBe(true);
  }
});

test("a child is played again until it succeeds, and a whole tree can be", () => {
  const tree = stage();
  const child = row(new Probe("try", 1), node(CheckBlackBoardStringDataBtNodeVo, { Key: "door", Value: "open" }), new Probe("in"));
  tree.add(createParser(node(ReplaceUntilSuccessBtNodeVo, { Child: child })));
  expect(run(5).length).toBeGreaterThan(2);
  tree.node.getComponent(Scene)!.writeStringData("door", "open");
  expect(run(3)).toContain("in@5.5");
  expect(tree.isDone).toBe(true);
});

test("hits of one skill share a presentation until an effect asks for another", () => {
  vi.spyOn(SkillEffectLO, "get").mockImplementation((id) => ({ type: id === 9 ? ESkillType_Battle_Enum.ChenXia : 1 }) as never);
  const tree = stage();
  const group = createParser(node(HitBtNodeVo, { IsMerge: true, MergeCount: 1 }));
  const results = [hit(5, 1), hit(5, 2), hit(6, 3), hit(5, 4, 9), hit(5, 5), hit(5, 6)];
  for (const one of results) group.addChild(createParser(new Probe("hit"), one));
  tree.add(group);
  expect(run(10)).toEqual(["hit@0:1:2:4", "hit@0:3", "hit@0:5:6"]);
  expect(tree.node.getComponent(Scene)!.readStringData("hit_brance_num")).toBe(3);
});

test("hits begin one after another, and none joins them on the way", () => {
  const tree = stage();
  const error = vi.spyOn(console, "error").mockImplementation(() => {});
  const add = (group: BaseBtNodeParser) => {
    for (const id of [1, 2, 3, 4]) group.addChild(createParser(new Probe("hit", 2), hit(5, id)));
    tree.add(group);
    return group;
  };
  const group = add(createParser(node(HitBtNodeVo, { IntervalTime: 1 })));
  const [first, ...others] = run(7).map((line) => Number(line.slice(4, -2)));
  expect(others.map((at) => at - first!)).toEqual([1, 2, 3]);

  time = 0;
  const again = add(createParser(node(HitBtNodeVo, { Type: CompositeType.Sequence })));
  expect(again).toBe(group);
  run(1);
  again.addChild(createParser(new Probe("late"), hit(5, 9)));
  expect(run(10)).toEqual(["hit@2:2", "hit@4:3", "hit@6:4"]);
  expect(error).toHaveBeenCalledOnce();
});

test("a skipped scene has nothing left to play, also when one of its own nodes skips it", () => {
  const tree = stage();
  const wait = () => createParser(node(WaitBtNodeVo, { Duration: 10 }));
  const fill = () => {
    tree.add(wait());
    tree.add(createParser(new Probe("later")));
    tree.addSyncRun(wait());
    tree.addCmdRun(wait());
  };
  fill();
  run(1);
  tree.skip();
  expect([tree.isDone, tree.isSyncDone]).toEqual([true, true]);

  fill();
  tree.skip(true);
  run(5);
  expect(tree.isDone).toBe(false);
  expect(run(6)).toEqual([]);
  expect([tree.isDone, tree.isSyncDone]).toEqual([true, true]);

  class Skip extends BaseActionBtNodeVo {
    override act(): void {
      tree.skip();
    }
  }
  tree.add(createParser(row(node(WaitBtNodeVo, { Duration: 1 }), new Skip(), new Probe("after"))));
  tree.add(createParser(new Probe("later")));
  run(3);
  expect([tree.isDone, log]).toEqual([true, []]);
});
