import { port } from "../basecore/port";
import { LanguageType } from "./LanguageType";

/** The language that the player chose in the settings. */
export const playerLanguage = port((): LanguageType => LanguageType.Chinese);

/** The font file of that language in the player's region; none for most. */
export const regionFont = port((): string => "");
