import { expect, test } from "vitest";
import { HeroAttrItemComponent } from "@/component/ui/HeroAttrItemComponent";
import { Prefab } from "@/engine/Prefab";
import data from "../../assets/resources/prefabs/common/attr_item.json";
import { show, step } from "../support/scene";

test("a hero's attribute runs up to what it has risen to, also while it is drawn again; another hero's stands at once", () => {
  const scene = show({});
  const node = new Prefab(data).instantiate("attr");
  scene.addChild(node);
  const item = node.getComponent(HeroAttrItemComponent)!;
  const shown = (value: number, owner: string): string => {
    item.data = { type: 1, value, owner };
    return item.ui.attrValue.string;
  };
  expect(shown(10_000, "rex")).toBe("100");
  expect(shown(20_000, "rex")).toBe("100");
  step(0.2);
  const between = Number(shown(20_000, "rex"));
  expect(between).toBeGreaterThan(100);
  expect(between).toBeLessThan(200);
  step(1);
  expect(item.ui.attrValue.string).toBe("200");
  expect(shown(30_000, "bello")).toBe("300");
});
