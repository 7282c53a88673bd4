import { expect, test } from "vitest";
import { Node } from "@/engine/Node";
import { Stage } from "@/engine/Stage";
import { Fsm, FsmType } from "@/extension/fsm/Fsm";

test("a model's states follow their triggers and the ends of their animations", () => {
  const node = new Node();
  const fsm = new Fsm();
  Object.assign(fsm, {
    status: [
      { name: "daiji", parasm: "idle", loop: true },
      { name: "gongji", parasm: "attack" },
      { name: "shouji", parasm: "hit", canBreakOff: true },
    ],
    links: [
      { from: "daiji", to: "gongji", tigger: "fight", mix: 0.2 },
      { from: "gongji", to: "daiji" },
      { from: "shouji", to: "daiji" },
    ],
    startStatus: "daiji",
  });
  const steps: unknown[] = [];
  fsm.addListener(FsmType.InState, (_event, [status, mix]) => void steps.push(status.name, mix));
  node.attach(fsm);
  Stage.Ins.run(node);
  expect(steps.splice(0)).toEqual(["daiji", 0]);

  for (const name of ["daiji", "fight", "shouji", "nobody"]) fsm.tigger(name);
  expect(steps.splice(0)).toEqual(["gongji", 0.2]);
  fsm.playerOneCallback();
  fsm.tigger("gongji");
  expect(steps.splice(0)).toEqual(["shouji", 0, "gongji", 0]);
  fsm.playerOneCallback();
  expect(steps.splice(0)).toEqual(["daiji", 0]);

  fsm.valid = false;
  fsm.tigger("gongji");
  fsm.reset();
  fsm.tigger("daiji");
  expect(steps).toEqual(["daiji", 0]);
});
