import { Label } from "@/engine/components/Label";
import { RefClass } from "../basecore/ClassUtils";
import { State } from "../basecore/state";
import { LanguageType } from "../language/LanguageType";
import { playerLanguage } from "../language/playerLanguage";
import { onceTranslated, prefabText } from "../language/prefabText";

const empty = new State(() => false);

/** A label of the game: its prefab's text takes the player's language. */
@RefClass
export class GameLabel extends Label {
  /** When set, every label shows nothing, to inspect layouts. */
  static get __empty(): boolean {
    return empty.value;
  }

  static set __empty(value: boolean) {
    empty.value = value;
  }

  private stopWaiting: (() => void) | undefined;

  override onLoad(): void {
    if (playerLanguage() !== LanguageType.Chinese) this.translate(this.string);
    super.onLoad?.();
  }

  override onDestroy(): void {
    this.stopWaiting?.();
    super.onDestroy?.();
  }

  /** The first screens stand before the language tables: their labels are translated when those arrive. */
  private translate(source: string): void {
    this.string = prefabText(source);
    this.stopWaiting = onceTranslated(() => {
      if (this.string === source) this.string = prefabText(source);
    });
  }
}
