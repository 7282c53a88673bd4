import { int, ints, lang, ranges, table, text, vector2 } from "./table";

/** Tutorial flows with their steps. `done` tells when the player no longer needs one. */
export class GuideFlowLO extends table({ id: int, steps: ranges, done: text }) {}

/** Captions of the opening scenes. The rows of a scene are consecutive. */
export class GuidePlotLO extends table({ id: int, scene: int, name: text, node: text, desc: lang, size: ints }) {}

export class GuideStepLO extends table({
  id: int, condition: text, target: text, toucharea: text, operation: text, lockID: int, guideType: int, storyID: int,
  offset: vector2, tips: lang, tipOffset: vector2,
}) {}
