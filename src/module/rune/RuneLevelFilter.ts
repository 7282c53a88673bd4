import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { TabBarComponent } from "@/component/ui/TabBarComponent";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";

interface Levels {
  /** Captions of the levels, and the index of the chosen one. */
  texts: readonly string[];
  index: number;
  choose(index: number): void;
}

/** A button with the rune level of a list; a tap shows the other levels, or hides them. */
@RefClass
export class RuneLevelFilter extends bind(BaseComponent<Levels>, {
  levelBtn: CommonButtonComponent,
  levelChoose: Node,
  levelTabs: TabBarComponent,
}) {
  override onEnable(): void {
    const { levelBtn, levelChoose } = this.ui;
    this.onPress(levelBtn, () => {
      levelChoose.active = !levelChoose.active;
    });
  }

  override setData(levels: Levels): void {
    super.setData(levels);
    const { levelBtn, levelChoose, levelTabs } = this.ui;
    const { texts, index: chosen, choose } = levels;
    levelChoose.active = false;
    levelBtn.string = i18n`等级 ${texts[chosen] ?? chosen + 1}`;
    const icon = "rune/new_ui/fuwen_btn_lingxingan";
    const iconSelect = "rune/new_ui/fuwen_btn_lingxingliang";
    levelTabs.data = texts.map((text, index) => ({ index, text, textSize: Number(text) ? 33 : 26, icon, iconSelect }));
    levelTabs.setIndex(chosen, false);
    levelTabs.onItemSelectCallback = (index) => {
      this.data = { ...levels, index };
      choose(index);
    };
  }
}
