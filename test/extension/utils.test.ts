import { expect, test } from "vitest";
import { Widget } from "@/engine/components/Widget";
import { Node } from "@/engine/Node";
import { parseRichText } from "@/engine/richText";
import { EnumUtils } from "@/extension/utils/EnumUtils";
import { ExpressionParser } from "@/extension/utils/ExpressionParser";
import { Mathf } from "@/extension/utils/Mathf";
import { NodeUtils } from "@/extension/utils/NodeUtils";
import { PosUtils } from "@/extension/utils/PosUtils";
import { RichTextLabelType as Type, RichTextUtils } from "@/extension/utils/RichTextUtils";

const parser = (): ExpressionParser => {
  const one = new ExpressionParser();
  one.addVariable("hp", 3);
  one.addVariable("skill", { wait: "1.5", name: "bite" });
  one.addFunction("skillEffectNum", () => 3);
  one.addFunction("readStringData", ([from, key]) => from[key]);
  one.addFunction("max", (values) => Math.max(...values));
  return one;
};

test.each([
  ["8 / 2 * 2", 2],
  ["5 - 2 + 1", 2],
  ["1 + 2 * (3 - 1)", 5],
  ["2 - (1 - 3) * -2", -2],
  ["max(1, hp * 2, (4 - 1)) + skillEffectNum()", 9],
  ["max(max(1, 2), hp) >= 3 && hp != 4", true],
  ["!(hp > 2) || hp < 0", false],
  ["readStringData(skill, 'name')", "bite"],
  ['readStringData(skill, "wait") == 1.5;', true],
  ["isOpen", "isOpen"],
])("%s is %j", (expression, value) => expect(parser().run(expression)).toBe(value));

test.each(["", "1 +", "(1", "1)", "a & b", "nobody(1)"])("%j can't be worked out", (expression) =>
  expect(() => parser().run(expression)).toThrow(),
);

test("the parts of an expression", () => {
  const one = parser();
  const next = [["+", "*"], ["-", "+"], ["&&", "=="], ["+", "+"], ["+", "?", "="], []].map((signs) => one.getNextSign(signs));
  expect(next).toEqual([1, 1, 1, 0, 1, -1]);
  expect([one.getLeftName("a+bc"), one.getLeftName("a+"), one.getRightName("bc*2"), one.getRightName("abc")]).toEqual([
    "bc",
    "",
    "bc",
    "abc",
  ]);
  expect([one.deal("hp", 2, "*"), one.deal(1, 2, "?")]).toEqual([6, 0]);
});

test("numbers are cut, never rounded up", () => {
  expect([Mathf.limitFloor(4.35, 2), Mathf.limitFloor(1.99999, 4), Mathf.limitFloor(12, 4)]).toEqual([4.35, 1.9999, 12]);
});

test("an enumeration's members in order", () => {
  enum Kennel {
    C = 2,
    A = 0,
    B = 1,
  }
  expect([...EnumUtils.getNames(Kennel)]).toEqual(["C", "A", "B"]);
  expect([...EnumUtils.getValues(Kennel)]).toEqual([0, 1, 2]);
  expect([...EnumUtils.getDic(Kennel)]).toEqual([["C", 2], ["A", 0], ["B", 1]]);
});

test("rich-text markup", () => {
  const { decorateLabel, getImage, getText } = RichTextUtils;
  expect(getText("犬")).toBe("<color=#725035><size=24>犬</size></color>");
  expect(decorateLabel(Type.Size, "a")).toBe("<size=20>a</size>");
  expect(decorateLabel(Type.Outline, "a", ["#000000", 2])).toBe("<outline=#000000 width=2>a</outline>");
  expect([decorateLabel(Type.On, "a"), decorateLabel(Type.Br, "a")]).toEqual(["", "<br/>"]);
  expect([getImage("dog", undefined, 30), getImage("dog", "top", 30, 20)]).toEqual([
    "<img src='dog' align=center/>",
    "<img src='dog' align=top width=30 height=20/>",
  ]);
});

test("what a player typed stays text, in a link too", () => {
  const typed = "<on click='pay' param='1'>gift</on>";
  const markup = RichTextUtils.getText(typed, 24, 0xff0000, "showPlayer", "it's' x='1", true);
  const [span, ...others] = parseRichText(markup, { font: {} as never, size: 20 });
  expect(others).toEqual([]);
  expect(span).toMatchObject({
    text: typed,
    click: { handler: "showPlayer", param: "it's' x='1" },
    style: { color: 0xff0000, size: 24, bold: true },
  });
});

test("a widget keeps the given sides only", () => {
  const node = new Node();
  NodeUtils.addWidget(node, -1, 5, -1, -1, 3);
  const widget = NodeUtils.addWidget(node, 0);
  expect(node.getComponents(Widget)).toEqual([widget]);
  const { top, bottom, left, right, verticalCenter, horizontalCenter } = widget;
  expect([top, bottom, left, right, verticalCenter, horizontalCenter]).toEqual([0, null, null, null, null, null]);
  expect(() => NodeUtils.addWidget(null)).toThrow("【addWidget】node不能为空");
});

test("a lent vector is a copy, and its next user finds it clean", () => {
  const source = { x: 1, y: 2, z: 3 };
  const lent = PosUtils.Ins.impl(source);
  expect(lent).toMatchObject(source);
  expect(lent).not.toBe(source);
  PosUtils.Ins.recover(lent);
  expect(PosUtils.Ins.impl()).toMatchObject({ x: 0, y: 0, z: 0 });
  expect(PosUtils.Ins.implXYZ(4, 5, 6, source)).toBe(source);
});
