import type { Prefab } from "@/engine/Prefab";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";

const DIGITS = { start: 22, step: 34, gap: 10 };

/** A number whose digits spin before they stop. */
@RefClass
export class SpinningDigits extends BaseComponent<number> {
  digit: Prefab | null = null;

  override setData(value: number): void {
    super.setData(value);
    for (const node of [...this.node.children]) node.destroy();
    const digits = [...String(value)];
    this.node.width = DIGITS.start + DIGITS.step * digits.length - DIGITS.gap;
    const cells = digits.map((digit, i) => {
      const node = this.digit!.instantiate();
      node.x = DIGITS.start + DIGITS.step * i - this.node.width * this.node.anchorX;
      this.node.addChild(node);
      const spin = node.getComponentInChildren(GameSpine)!;
      const label = node.getComponentInChildren(GameLabel)!;
      label.string = digit;
      label.node.active = false;
      spin.restart("ui_zhanlitisheng_szgd");
      return { spin, label };
    });
    cells[0]!.spin.setCompleteListener(() => {
      for (const { spin, label } of cells) {
        spin.node.active = false;
        label.node.active = true;
      }
    });
  }
}
