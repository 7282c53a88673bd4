import { expect, test } from "vitest";
import { NumberFormatUtils } from "@/core/utils/NumberFormatUtils";
import { ZoneType } from "@/core/utils/ZoneConfig";
import { ZoneUtils } from "@/core/utils/ZoneUtils";
import { Font } from "@/engine/Font";
import type { NodeData } from "@/engine/Prefab";
import { Node } from "@/engine/Node";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameRichText } from "@/extension/game/GameRichText";
import { GameSprite } from "@/extension/game/GameSprite";
import { MathLabel } from "@/extension/game/MathLabel";
import "@/extension/game/SpriteFontLabel";
import { SettingModule } from "@/module/setting/SettingModule";
import { LanguageType } from "@/extension/language/LanguageType";
import { FakeFiles, loadFrame } from "../support/FakeFiles";
import { show, step } from "../support/scene";

const fonts = (): FakeFiles =>
  new FakeFiles({
    "login/index.json": { files: { "fonts/ttf/stfont_0_th": "ttf", "fonts/ttf/round": "ttf" }, textures: [], frames: {} },
    "login/fonts/ttf/stfont_0_th.ttf": "th",
    "login/fonts/ttf/round.ttf": "round",
  });

async function loads(): Promise<void> {
  for (let i = 0; i < 4; i++) await loadFrame();
}

test("a label loads the font of its path once, and keeps what it has when there is none or it shall not", async () => {
  const files = fonts();
  const label = show({ children: { lb: { GameLabel: {} } } }).find("lb")!.getComponent(GameLabel)!;
  const familyOf = async (source: string): Promise<string | undefined> => {
    label.source = source;
    await loads();
    return label.font?.family;
  };
  expect(await familyOf("login/fonts/ttf/round.ttf")).toBe("login/fonts/ttf/round");
  expect(await familyOf("login/fonts/ttf/round.ttf")).toBe("login/fonts/ttf/round");
  expect(await familyOf("login/fonts/ttf/gone")).toBe("login/fonts/ttf/round");
  label.isSysFont = true;
  expect(await familyOf("login/fonts/ttf/stfont_0_th")).toBe("login/fonts/ttf/round");
  expect(files.reads).toEqual(["login/index.json", "login/fonts/ttf/round.ttf"]);
});

test("a label with a font takes that of the player's language in the south-east Asian region", async () => {
  fonts();
  ZoneUtils.Ins.area = ZoneType.SEA;
  SettingModule.Ins.language = LanguageType.Thai;
  const scene = show({});
  const [own, system] = [new Font("own"), null].map((font) => {
    const node = new Node();
    node.attach(Object.assign(new GameLabel(), { font }));
    scene.addChild(node);
    return node.getComponent(GameLabel)!;
  });
  step();
  await loads();
  expect([own!.font?.family, system!.font]).toEqual(["login/fonts/ttf/stfont_0_th", null]);
});

test("a shared style gives the whole look, but for what the prefab sets itself", () => {
  const label = show({ children: { lb: { color: "#ff0000", GameLabel: { style: "hint", bold: true } } } })
    .find("lb")!
    .getComponent(GameLabel)!;
  expect([label.fontSize, label.bold, label.node.color]).toEqual([22, true, 0xff0000]);
  label.style = "gold";
  expect(label.node.color).toBe(0xffd65c);
});

test("a number runs to its value with its unit, and stops where it is told to", () => {
  ZoneUtils.Ins.area = ZoneType.CN;
  const label = show({ children: { lb: { MathLabel: { duration: 1, delay: 0.5 } } } }).find("lb")!.getComponent(MathLabel)!;
  NumberFormatUtils.formatNumStyleToMathValue(123456, label, "x");
  step(0.4);
  expect(label.string).toBe("x0万");
  step(0.5);
  expect(label.tempValue).toBeGreaterThan(0);
  expect(label.tempValue).toBeLessThan(12.34);
  step(1);
  expect(label.string).toBe("x12.34万");
  label.decimalLen = 1;
  expect(label.string).toBe("x12.3万");
  NumberFormatUtils.formatNumStyleToMathValue(99999, label);
  step(0.8);
  label.stopValueTween();
  const { string } = label;
  step(1);
  expect(label.string).toBe(string);
  expect(string).toMatch(/^\d+$/);
});

test("a rich text keeps the nodes of its pictures, and a text of pictures has one for each known character", () => {
  const glyph = (source: string): NodeData => ({ size: [20, 30], GameSprite: { fit: true, source } });
  const scene = show({
    templates: { digits: { children: { 1: glyph("one"), 2: glyph("two") } } },
    children: {
      rich: { GameRichText: { string: "<img src=a/><img src=b/>" } },
      digits: { row: 5, SpriteFontLabel: { Prefab: { $prefab: "digits" }, Label: "12?1" } },
    },
  });
  const rich = scene.find("rich")!.getComponent(GameRichText)!;
  const [first] = rich.node.children;
  rich.string = "<img src=c/>";
  step();
  expect(rich.node.children.filter((node) => node.active).map((node) => [node === first, node.getComponent(GameSprite)!.source])).toEqual([
    [true, "c"],
  ]);
  const digits = scene.find("digits")!;
  expect(digits.children.map((node) => node.getComponent(GameSprite)!.source)).toEqual(["one", "two", "one"]);
  expect(digits.width).toBe(70);
});
