import { namedTable, text } from "./table";

const texts = { source: text, text };

/** Texts of table columns, prefabs and code in the player's language, by source text. */
export class LangConfigLO extends namedTable(texts) {}

export class LangPrefabLO extends namedTable(texts) {}

export class LangCodeLO extends namedTable(texts) {}
