import { Label } from "@/engine/components/Label";
import { RefClass } from "../basecore/ClassUtils";
import { port } from "../basecore/port";
import { State } from "../basecore/state";
import { LanguageType } from "../language/LanguageType";
import { playerLanguage } from "../language/playerLanguage";

/** A prefab's text in the player's language; the language tables fill it. */
export const prefabText = port((text: string): string => text);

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

  override onLoad(): void {
    if (playerLanguage() !== LanguageType.Chinese) this.string = prefabText(this.string);
    super.onLoad?.();
  }
}
