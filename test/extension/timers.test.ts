import { beforeEach, expect, test } from "vitest";
import { Stage } from "@/engine/Stage";
import { LogMgr } from "@/extension/log/LogMgr";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { UpdateMgr } from "@/extension/update/UpdateMgr";

let calls: string[];
const call = (name: string) => () => void calls.push(name);

function frame(dt = 0.1): string[] {
  calls = [];
  UpdateMgr.Ins.onUpdate(dt);
  UpdateMgr.Ins.onLateUpdate(dt);
  return calls;
}

beforeEach(() => {
  calls = [];
  LogMgr.sink = (level) => calls.push(level);
  void TimeMgr.Ins;
});

test("timers run in the order they fall due, equal ones as scheduled, never in the pass that scheduled them", () => {
  const time = TimeMgr.Ins;
  time.callLater(0.3, call("late"));
  time.callLater(0.2, call("a"));
  time.callLater(0.2, () => {
    call("b")();
    time.callLater(0, call("next"));
  });
  time.callLater(0.2, call("c"));
  expect(calls).toEqual([]);
  expect(frame(0.5)).toEqual(["a", "b", "c", "late"]);
  expect(frame()).toEqual(["next"]);
  expect(frame(9)).toEqual([]);
});

test("an interval keeps its beat over long frames, and may end itself", () => {
  const time = TimeMgr.Ins;
  const every = time.callInterval(0, call("frame"));
  let left = 5;
  const id = time.callInterval(1, () => {
    call("beat")();
    if (!--left) {
      time.remove(id);
      // Takes the record that the removal gave back to the pool.
      time.callLater(1, call("after"));
    }
  });
  expect(frame(0.9)).toEqual(["frame"]);
  expect(frame(0.2)).toEqual(["frame", "beat"]);
  time.remove(every);
  expect(frame(0.9)).toEqual(["beat"]);
  expect(frame(2.5)).toEqual(["beat", "beat"]);
  expect(frame(7)).toEqual(["beat"]);
  expect(frame(1)).toEqual(["after"]);
  expect(frame(9)).toEqual([]);
});

test("an old id cancels nobody else's timer", () => {
  const time = TimeMgr.Ins;
  const old = time.callLater(0, call("old"));
  frame();
  time.callLater(0, call("new"));
  for (const id of [old, 0, -1, undefined]) time.remove(id);
  expect(frame()).toEqual(["new"]);
});

test("callFew waits for the frame under way to end, whatever step of it asks", () => {
  frame();
  TimeMgr.Ins.callFew(call("few")); // As from a touch, before this frame's timers.
  expect(frame()).toEqual([]);
  expect(frame()).toEqual(["few"]);

  UpdateMgr.Ins.addUpdateHandler({ onUpdate: () => void TimeMgr.Ins.callFew(call("again")) });
  expect(frame()).toEqual([]);
  expect(frame()).toEqual(["again"]);
});

test("a handler that throws is logged and holds up no other", () => {
  const fail = () => {
    throw new Error("broken");
  };
  TimeMgr.Ins.callInterval(0, fail);
  TimeMgr.Ins.callInterval(0, call("timer"));
  UpdateMgr.Ins.addUpdateHandler({ onUpdate: fail });
  UpdateMgr.Ins.addUpdateHandler({ onUpdate: call("update") });
  for (let i = 0; i < 2; i++) expect(frame()).toEqual(["error", "timer", "error", "update"]);
});

test("update handlers that leave during the walk aren't called, those that join are called from the next frame", () => {
  const update = UpdateMgr.Ins;
  const last = { onUpdate: call("last") };
  const added = { onUpdate: call("added") };
  const first = {
    onUpdate: () => {
      call("first")();
      update.removeUpdateHandler(first);
      update.removeUpdateHandler(last);
      update.addUpdateHandler(added);
    },
  };
  for (const handler of [first, last, first]) update.addUpdateHandler(handler);
  expect(frame()).toEqual(["first"]);
  expect(frame()).toEqual(["added"]);

  TimeMgr.Ins.callLater(0.1, call("timer"));
  update.pause();
  expect(frame(9)).toEqual([]);
  update.resume();
  expect(frame()).toEqual(["timer", "added"]);
});

test("a timed change of the time scale ends at the base scale", () => {
  const update = UpdateMgr.Ins;
  update.tempScale = 1;
  update.changeTimeScale(2, 3);
  Stage.Ins.step(1);
  expect(update.timeScale).toBe(2);
  Stage.Ins.step(1);
  expect(update.timeScale).toBe(1);
  update.tempScale = 0.5;
  expect(update.timeScale).toBe(0.5);
});
