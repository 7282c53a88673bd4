import type { BaseBtNodeVo } from "@/core/behavior_tree/BtNode";
import { RefClass } from "@/extension/basecore/ClassUtils";

/** How one skill is presented, and those that look like it. */
@RefClass
export class SkillBtVo {
  Skills: number[] = [];
  Node: BaseBtNodeVo | null = null;
}

/** How all skills are presented, as one packed file. */
@RefClass
export class SkillBTData {
  Skills: SkillBtVo[] = [];
  /** For those that no other presentation names. */
  Default: SkillBtVo | null = null;
}
