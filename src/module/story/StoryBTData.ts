import type { BaseBtNodeVo } from "@/core/behavior_tree/BtNode";
import { RefClass } from "@/extension/basecore/ClassUtils";

@RefClass
export class StoryBtVo {
  Id = "";
  Node: BaseBtNodeVo | null = null;
}

/** All story scenes, as one packed file. */
@RefClass
export class StoryBTData {
  Stories: StoryBtVo[] = [];
}
