import { expect, test } from "vitest";
import { EditBox, EditEvent } from "@/engine/components/EditBox";
import { Label } from "@/engine/components/Label";
import { ProgressBar } from "@/engine/components/ProgressBar";
import { Toggle, TOGGLE } from "@/engine/components/Toggle";
import { Stage } from "@/engine/Stage";
import { type TextFieldOptions, textFields } from "@/platform/textFields";
import { drag, show, step, tap } from "../support/scene";

test.each([
  ["from the left", {}, { x: -100, width: 50 }],
  ["with a shorter bar", { totalLength: 160 }, { x: -80, width: 40 }],
  ["from the right", { reverse: true }, { x: 50, width: 50 }],
  ["beyond its bounds", { progress: 3 }, { x: -100, width: 200 }],
])("a progress bar %s", (_, properties, expected) => {
  const scene = show({
    children: { bar: { size: [200, 20], ProgressBar: { progress: 0.25, ...properties }, children: { fill: { size: [1, 20] } } } },
  });
  expect(scene.find("fill")!.worldRect).toMatchObject(expected);
  scene.find("bar")!.getComponent(ProgressBar)!.progress = 0;
  step();
  expect(scene.find("fill")!.width).toBe(0);
});

test("a tap flips a toggle, code sets it without an event", () => {
  const scene = show({ children: { box: { size: [50, 50], Toggle: {}, children: { checkmark: {} } } } });
  const toggle = scene.find("box")!.getComponent(Toggle)!;
  const heard: boolean[] = [];
  toggle.node.on(TOGGLE, (one: Toggle) => heard.push(one.isChecked));
  const mark = scene.find("checkmark")!;
  expect(mark.active).toBe(false);
  tap(toggle.node);
  expect([mark.active, ...heard]).toEqual([true, true]);
  drag({ x: 0, y: 0 }, 100, 0);
  toggle.isChecked = false;
  expect([mark.active, ...heard]).toEqual([false, true]);
});

test("an edit box types through the host's field over its text", () => {
  let field: TextFieldOptions | undefined;
  let shown = "";
  textFields.use((options) => {
    field = options;
    return { write: (text) => void (shown = text), close: () => void (field = undefined) };
  });
  const scene = show({
    children: {
      name: {
        size: [200, 40],
        at: [0, 320],
        EditBox: { maxLength: 4 },
        children: { text: { size: [180, 40], Label: { overflow: "shrink" } }, placeholder: {} },
      },
    },
  });
  const box = scene.find("name")!.getComponent(EditBox)!;
  const heard: string[] = [];
  for (const name of Object.values(EditEvent)) box.node.on(name, () => heard.push(name));
  const [text, placeholder] = [scene.find("text")!, scene.find("placeholder")!];

  // A window twice as wide as the canvas.
  Stage.Ins.resize(720, 1280, 0, 0, 360);
  tap(box.node);
  expect(field).toMatchObject({ text: "", maxLength: 4 });
  expect(field!.place()).toMatchObject({ x: 0.4375, y: 0.234375, width: 0.125, height: 0.03125 });
  // A keyboard takes a part of the window.
  Stage.Ins.resize(720, 1280, 0, 0, 720);
  expect(field!.place()).toMatchObject({ x: 11 / 24, width: 2 / 24 });
  expect([text.opacity, placeholder.active]).toEqual([0, false]);
  box.string = "dog";
  field!.onChange("abcdef");
  // What is typed isn't written back: it may be a Chinese character's beginning.
  expect(shown).toBe("dog");
  field!.onLeave("Enter");
  expect(box.string).toBe("abcd");
  expect([text.opacity, text.getComponent(Label)!.string, field]).toEqual([255, "abcd", undefined]);
  expect(heard).toEqual(["editing-did-began", "text-changed", "editing-return", "editing-did-ended"]);
  box.string = "";
  expect(placeholder.active).toBe(true);
});
