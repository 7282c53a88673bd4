import { port } from "../basecore/port";
import { LanguageType } from "./LanguageType";

/** The language that the player chose in the settings. */
export const playerLanguage = port((): LanguageType => LanguageType.Chinese);
