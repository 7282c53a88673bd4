import type { TextDrawable } from "@/engine/components/Label";
import { Font } from "@/engine/Font";
import { Stage } from "@/engine/Stage";
import type { AnyClass } from "../basecore/ClassUtils";
import { LanguageType } from "../language/LanguageType";
import { playerLanguage, regionFont } from "../language/playerLanguage";
import { onceTranslated, prefabText } from "../language/prefabText";
import { ResourceManager } from "../resources/ResourceManager";
import { type TextStyleName, textStyles } from "./textStyles";

const FONTS = "login/fonts/ttf/";

/** What the game adds to the texts of the engine: the player's language, fonts by path, and shared styles. */
export function GameText<B extends AnyClass<TextDrawable>>(Base: B) {
  abstract class GameText extends Base {
    /** The system's font, whatever `source` names. */
    isSysFont = false;
    private path = "";
    private dirty = false;
    #loadId = 0;
    #heldFont: Font | null = null;
    private stopWaiting: (() => void) | undefined;

    /** The path of a font. */
    get source(): string {
      return this.path;
    }

    set source(path: string) {
      if (this.path === path) return;
      this.path = path;
      this.markDirty();
    }

    /** Applies a shared style; properties set afterwards override it. */
    set style(name: TextStyleName) {
      const style: { color?: number } & object = textStyles[name];
      if (!style) throw new Error(`no text style is named ${name}`);
      const { color = 0xffffff, ...properties } = style;
      Object.assign(this, properties);
      this.node.color = color;
    }

    override onLoad(): void {
      if (this.isSysFont || !this.font) this.font = null;
      else {
        // The prefab's font may lack letters of the player's language.
        if (!this.path && regionFont()) this.path = FONTS + regionFont();
        this.hold(this.font);
      }
      if (this.path) this.markDirty();
      if (playerLanguage() !== LanguageType.Chinese) this.translate(this.string);
    }

    override arrange(): void {
      if (this.dirty && this.enabledInHierarchy) this.loadFont();
      super.arrange();
    }

    override onDestroy(): void {
      this.stopWaiting?.();
      ResourceManager.sInstance.stopLoad(this.#loadId);
      this.hold(null);
    }

    private markDirty(): void {
      this.dirty = true;
      if (this.node) Stage.Ins.arrange(this);
    }

    private loadFont(): void {
      this.dirty = false;
      if (!this.path || this.isSysFont) return;
      ResourceManager.sInstance.stopLoad(this.#loadId);
      this.#loadId = ResourceManager.sInstance.load(this.path.replace(/\.(ttf|fnt).*$/, ""), Font, (_error, font) => {
        this.#loadId = 0;
        if (!font) return;
        this.hold(font);
        this.font = font;
      });
    }

    private hold(font: Font | null): void {
      if (font) ResourceManager.sInstance.cacheAsset(font);
      if (this.#heldFont) ResourceManager.sInstance.uncacheAsset(this.#heldFont);
      this.#heldFont = font;
    }

    /** Translates a prefab's text, again once the language tables have loaded: the first screens open before that. */
    private translate(source: string): void {
      this.string = prefabText(source);
      this.stopWaiting = onceTranslated(() => {
        if (this.string === source) this.string = prefabText(source);
      });
    }
  }
  return GameText;
}
