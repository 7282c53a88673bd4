import { Layout } from "@/engine/components/Layout";
import { Node } from "@/engine/Node";
import type { Prefab } from "@/engine/Prefab";
import { RefClass } from "../basecore/ClassUtils";
import { BaseComponent } from "../components/BaseComponent";
import { ResBase } from "../view/ResBase";
import { GameSprite } from "./GameSprite";

/** Text made of sprites: each character shows the glyph prefab's sprite of that name. The node's layout puts them in a row. */
@RefClass
export class SpriteFontLabel extends BaseComponent {
  private glyphs: ResBase | null = null;
  private font: Prefab | null = null;
  private text = "";

  get Prefab(): Prefab | null {
    return this.font;
  }

  set Prefab(prefab: Prefab | null) {
    this.font = prefab;
    this.SetResBase(prefab && new ResBase(prefab.instantiate()));
  }

  get Label(): string {
    return this.text;
  }

  set Label(text: string) {
    this.text = text;
    this.redraw();
  }

  get Spacing(): number {
    return this.getComponent(Layout)?.spacingX ?? 0;
  }

  set Spacing(gap: number) {
    const layout = this.getComponent(Layout);
    if (layout) layout.spacingX = gap;
  }

  SetResBase(glyphs: ResBase | null, redraw = true): void {
    this.glyphs = glyphs;
    if (redraw) this.redraw();
  }

  private redraw(): void {
    const { node, glyphs } = this;
    if (!node || !glyphs) return;
    node.destroyAllChildren();
    for (const char of String(this.text)) {
      const glyph = glyphs.getComponent(char, GameSprite);
      if (!glyph) continue;
      const letter = new Node(char);
      letter.setSize(glyph.node.width, glyph.node.height);
      node.addChild(letter);
      Object.assign(letter.addComponent(GameSprite), { fit: glyph.fit, source: glyph.source });
    }
  }
}
