import { expect, test } from "vitest";
import { Stage } from "@/engine/Stage";
import { Listener } from "@/extension/eventListener/Listener";

test("a dispatch calls those subscribed when it began and still subscribed at their turn", () => {
  const source = new Listener();
  const calls: string[] = [];
  const owner = {};
  const late = () => calls.push("late");
  const added = () => calls.push("added");
  source.addListener(1, (event, args) => {
    calls.push(`first ${event} ${args}`);
    source.removeListener(1, late, owner);
    // Takes the record that the removal gave back to the pool.
    source.addListener(1, added, owner);
  });
  source.addListener(1, late, owner);
  source.addListener(1, () => calls.push("last"));

  source.dispatchEvent(1, "a", "b");
  expect(calls).toEqual(["first 1 a,b", "last"]);
});

test("a handler that fails is reported and holds up neither the others nor the caller", () => {
  const source = new Listener();
  const calls: unknown[] = [];
  Stage.Ins.report = (error) => calls.push((error as Error).message);
  source.addListener(1, () => {
    throw new Error("broken");
  });
  source.addListener(1, () => calls.push("next"));
  source.dispatchEvent(1);
  expect(calls).toEqual(["broken", "next"]);
});

test("only the same handler with the same owner is removed", () => {
  const source = new Listener();
  const calls: string[] = [];
  const [a, b] = [{ name: "a" }, { name: "b" }];
  const handler = function (this: typeof a) {
    calls.push(this.name);
  };
  source.addListener(1, handler, a);
  source.addListener(1, handler, b);
  source.removeListener(1, handler, a);
  source.dispatchEvent(1);
  expect(calls).toEqual(["b"]);
  source.clearListeners();
  source.dispatchEvent(1);
  expect(calls).toEqual(["b"]);
});
