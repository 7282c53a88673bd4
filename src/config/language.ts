import { RefClass } from "@/extension/basecore/ClassUtils";
import { namedTable, text } from "./table";

const texts = { source: text, text };

/** Texts of table columns, prefabs and code in the player's language, by source text. */
@RefClass
export class LangConfigLO extends namedTable(texts) {}

@RefClass
export class LangPrefabLO extends namedTable(texts) {}

@RefClass
export class LangCodeLO extends namedTable(texts) {}
