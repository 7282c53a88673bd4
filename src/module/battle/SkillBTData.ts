import type { BaseBtNodeVo } from "@/core/behavior_tree/BtNode";
import { RefClass } from "@/extension/basecore/ClassUtils";

/** A presentation, and the ids of the skills that use it. */
@RefClass
export class SkillBtVo {
  Skills: number[] = [];
  Node: BaseBtNodeVo | null = null;
}

/** The presentations of all skills, packed in one file. */
@RefClass
export class SkillBTData {
  Skills: SkillBtVo[] = [];
  /** For skills without a presentation of their own. */
  Default: SkillBtVo | null = null;
}
