import { int, jsonOf, jsonText, lang, table, text, type Triple } from "./table";

/** Entries with their weights. */
type Pool = (readonly [...entry: Triple, weight: number])[];

/** Dishes of a homeland. */
export class FriendCansLO extends table({
  level: int, weight: int, poolRewards: jsonOf<Pool>(), openDts: text, quickCap: text, name: lang, color: int,
  showRewards: jsonOf<Triple[]>(), icon: text,
}) {}

export class FriendClearLO extends table({ index: int, rewards: jsonOf<Triple[]>(), weight: int }) {}

export class FriendDisturbLO extends table({ index: int, rewards: jsonOf<Triple[]>(), weight: int }) {}

export class FriendPetInteractLO extends table({
  id: int, name: lang, desc1: lang, desc2: lang, img: text, type: int, action: int, weight: int, desc3: lang,
  poolRewards: jsonText,
}) {}

export class FriendPetMailLO extends table({
  code: int, type: int, result: int, title: lang, desc1: lang, desc2: lang, desc3: lang, array1: jsonText, array2: jsonText,
  array3: jsonText,
}) {}
