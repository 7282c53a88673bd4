import { expect, it } from "vitest";
import { Bundle } from "@/engine/Bundle";
import { Label } from "@/engine/components/Label";
import "@/engine/components/RichText";
import { Widget } from "@/engine/components/Widget";
import { Font } from "@/engine/Font";
import { NodeEvent } from "@/engine/Node";
import { escapeRichText, parseRichText } from "@/engine/richText";
import { Stage } from "@/engine/Stage";
import { layOut } from "@/engine/text";
import { TouchDispatcher } from "@/engine/Touch";
import { FakeFiles } from "../support/FakeFiles";
import { show } from "../support/scene";

const outline = (color: number, width: number) => ({ outline: { color, width } });

it.each([
  ["<color=#ffffff>a</c>b", [["a", { color: 0xffffff }], ["b", {}]]],
  ["<color==#f80>a</color>", [["a", { color: 0xff8800 }]]],
  ["<color=3EE1FF>a", [["a", { color: 0x3ee1ff }]]],
  ["<color=constructor>a", [["a", {}]]],
  ["<outline color=black  width = 2>a</outlione>b", [["a", outline(0, 2)], ["b", {}]]],
  ["<outline=#112233 width=3>a</outline>", [["a", outline(0x112233, 3)]]],
  ["<b><color=red>a</b>b</color>c", [["a", { bold: true, color: 0xff0000 }], ["b", { color: 0xff0000 }], ["c", {}]]],
  ["<size=30>大<br/>b</size>", [["大", { size: 30 }], ["\n", { size: 30 }], ["b", { size: 30 }]]],
  ["1 < 2 <3 <unknown> &lt;b&gt;", [["1 < 2 <3 <unknown> <b>", {}]]],
  ["&#39; &#9999999; &constructor;", [["' &#9999999; &constructor;", {}]]],
])("reads %s", (text, expected) => {
  const spans = parseRichText(text, { size: 24 });
  expect(spans.map((span) => [span.text, span.style])).toEqual(expected.map(([part, style]) => [part, { size: 24, ...(style as object) }]));
});

it("reads pictures and links, and shows what players typed as it stands", () => {
  const [picture] = parseRichText("<img src='chat/emoji/1' align=center width=30 height=40/>", { size: 24 });
  expect(picture!.picture).toEqual({ src: "chat/emoji/1", width: 30, height: 40 });

  expect(parseRichText("you&#039;re", { size: 24 })[0]!.text).toBe("you're");

  const typed = `<on click='buy' param='"1"'>&amp;</on>`;
  expect(parseRichText(escapeRichText(typed), { size: 24 }).map((span) => span.text)).toEqual([typed]);
  const param = JSON.stringify({ name: "it's <b>" });
  const [link] = parseRichText(`<on click='jump' param='${escapeRichText(param)}'>go</on>`, { size: 24 });
  expect(link!.click).toEqual({ handler: "jump", param });
});

it("fits labels and nodes to each other by the end of the frame", () => {
  const scene = show({ children: { label: { Label: { string: "狗狗英雄" } }, wrapped: { Label: { overflow: "height" } } } });
  const label = scene.find("label")!.getComponent(Label)!;
  expect([label.node.width, label.node.height]).toEqual([96, 30]);

  // The text follows a node that gets its size from elsewhere.
  const wrapped = scene.find("wrapped")!.getComponent(Label)!;
  wrapped.string = "一二三四五六七八九十，";
  const widget = wrapped.node.addComponent(Widget);
  widget.left = widget.right = 300;
  Stage.Ins.step(0);
  expect(wrapped.node.width).toBe(120);
  // Punctuation doesn't begin a line.
  expect(wrapped.block.runs.map((run) => run.text)).toEqual(["一二三四五", "六七八九", "十，"]);

  label.overflow = "shrink";
  label.node.setSize(48, 20);
  Stage.Ins.step(0);
  expect(label.block.runs[0]!.style.size).toBe(12);

  // A word is made smaller rather than parted.
  label.string = "Trophies won";
  label.node.setSize(60, 90);
  Stage.Ins.step(0);
  expect(label.block.runs.map((run) => run.text)).toEqual(["Trophies", "won"]);
});

it("parts a word that is too long for a line between its letters, however narrow the line is", () => {
  const lines = (text: string, maxWidth: number) => layOut([{ text, style: { size: 20 } }], { maxWidth }).runs.map((run) => run.text);
  expect(lines("abcdef", 30)).toEqual(["ab", "cd", "ef"]);
  expect(lines("a🐶ที่", 5)).toEqual(["a", "🐶", "ที่"]);
  // Nor does a full stop stand alone behind a number.
  expect(lines("提高8%。", 70)).toEqual(["提高", "8%。"]);
  const style = { size: 20 };
  const price = [{ text: "", style, picture: { src: "", width: 30, height: 30 } }, { text: "x2", style: { size: 20, bold: true } }];
  expect(layOut([...price, { text: "，继续", style }], { maxWidth: 60 }).runs.map((run) => run.text)).toEqual(["", "x2", "，", "继续"]);
});

it.each([
  ["center", "The treasure comes back", ["The treasure", "comes back"]],
  ["center", "宝物重新开始，材料全部返还", ["宝物重新开始，", "材料全部返还"]],
  ["left", "The treasure comes back", ["The treasure comes", "back"]],
  ["center", "The treasure comes\nback", ["The treasure comes", "back"]],
] as const)("leaves no last word alone on a centred line: %s, %s", (align, text, expected) => {
  expect(layOut([{ text, style: { size: 20 } }], { maxWidth: 240, align }).runs.map((run) => run.text)).toEqual(expected);
});

it("tells of taps on a link, and lets other touches through", () => {
  const text = show({ children: { text: { RichText: { string: "去<on click='jump' param='7'>公会</on>" } } } }).find("text")!;
  const taps: unknown[][] = [];
  text.on(NodeEvent.TextLink, (...link: unknown[]) => void taps.push(link));
  for (const x of [-30, 20]) {
    TouchDispatcher.Ins.input("start", x, 0);
    TouchDispatcher.Ins.input("end", x, 0);
  }
  Stage.Ins.step(0);
  expect(taps).toEqual([["jump", "7"]]);
});

it("measures fonts of pictures by their characters", async () => {
  const frames = { "fonts/digits/1": [0, 0, 0, 10, 20], "fonts/digits/2": [0, 10, 0, 20, 20] };
  const font = { size: 40, glyphs: { 1: ["fonts/digits/1", 0, 0, 12.5], 2: ["fonts/digits/2", 0, 0, 20] } };
  new FakeFiles({
    "resources/index.json": { files: { "fonts/digits": "json" }, textures: [["digits.png", 64, 64]], frames },
    "resources/fonts/digits.json": font,
  });
  const label = show({ children: { label: { Label: { string: "121?" } } } }).find("label")!.getComponent(Label)!;
  label.font = await (await Bundle.load("resources")).load("fonts/digits", Font);
  Stage.Ins.step(0);
  expect(label.node.width).toBe(45 * (24 / 40));
});
