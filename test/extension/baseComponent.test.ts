import { expect, test } from "vitest";
import { Node } from "@/engine/Node";
import { Prefab } from "@/engine/Prefab";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { bind } from "@/extension/view/ResBase";
import { show, tap } from "../support/scene";

@RefClass
class NamedButtonCell extends bind(BaseComponent<{ name: string }>, { btn: GameButton, lb_name: GameLabel }) {
  taps = 0;

  override onEnable(): void {
    this.onPress(this.ui.btn, () => this.taps++);
  }

  override setData({ name }: { name: string }): void {
    this.ui.lb_name.string = name;
  }
}

const cell = new Prefab({ NamedButtonCell: {}, children: { btn: { size: [50, 50], GameButton: {} }, lb_name: { GameLabel: {} } } });

test("a cell draws its data before it stands in the scene, and hears its children once while it is enabled", () => {
  const node = cell.instantiate("cell");
  const one = node.getComponent(NamedButtonCell)!;
  one.data = { name: "Rex" };
  expect(one.ui.lb_name.string).toBe("Rex");
  show({}).addChild(node);
  node.active = false;
  node.active = true;
  tap(one.ui.btn.node);
  expect(one.taps).toBe(1);
});

test("a cell without data takes no taps", () => {
  const node = cell.instantiate("cell");
  show({}).addChild(node);
  const one = node.getComponent(NamedButtonCell)!;
  tap(one.ui.btn.node);
  one.data = { name: "Rex" };
  tap(one.ui.btn.node);
  expect(one.taps).toBe(1);
});

test("binding before onEnable is an error, as nothing would bind again after a pause", () => {
  const one = new Node().addComponent(BaseComponent);
  expect(() => one["undo"](() => {})).toThrow("before onEnable");
});
