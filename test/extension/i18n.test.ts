import { expect, test } from "vitest";
import { i18n, setGetCodeFun } from "@/extension/language/i18n";

test("a text with values is looked up whole, and a value is never read as a place", () => {
  expect(i18n`第${1}天，${"{0}"}`).toBe("第1天，{0}");
  expect(i18n("{0}服", 7)).toBe("7服");
  setGetCodeFun((key) => ({ "{0}比{1}高": "{1} is lower than {0}", 等级: "Level" })[key] ?? key);
  expect(i18n`${"a"}比${"b"}高`).toBe("b is lower than a");
  expect(i18n("等级")).toBe("Level");
  expect(i18n("没有")).toBe("没有");
});
