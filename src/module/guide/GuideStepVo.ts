import type { GuideStepLO } from "@/config/guide";
import { Vector2 } from "../common/entites/Vector2";

export enum GuideType {
  /** Points at something, without blocking other taps. */
  Hint = 1,
  /** Only the target can be touched. */
  Forced = 2,
}

/** A step of a tutorial's flow. */
export class GuideStepVo {
  flowId = 0;
  id = 0;
  guideType = GuideType.Hint;
  storyID = 0;
  condition = "";
  target = "";
  offset = new Vector2();
  toucharea = "";
  operation = "";
  lockID = 0;
  tips = "";
  tipOffset = new Vector2();

  update(flowId: number, row: GuideStepLO): this {
    const { x, y } = row.tipOffset;
    const { id, guideType, storyID, condition, target, offset, toucharea, operation, lockID, tips } = row;
    const columns = { id, guideType, storyID, condition, target, offset, toucharea, operation, lockID, tips };
    return Object.assign(this, columns, { flowId, tipOffset: new Vector2(x, y) });
  }
}
