import { int, ints, lang, ranges, table, text, vector2 } from "./table";

/** Tutorial flows: the steps that each runs through, and what shows that the player needs it no longer. */
export class GuideFlowLO extends table({ id: int, steps: ranges, done: text }) {}

/** Captions of the opening scenes; the rows of a scene stand together. */
export class GuidePlotLO extends table({ id: int, scene: int, name: text, node: text, desc: lang, size: ints }) {}

export class GuideStepLO extends table({
  id: int, condition: text, target: text, toucharea: text, operation: text, lockID: int, guideType: int, storyID: int,
  offset: vector2, tips: lang, tipOffset: vector2,
}) {}
