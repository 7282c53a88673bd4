import { type BaseBtNodeParser, BehaviorTreeParserFactory } from "@/core/behavior_tree/BtNode";
import { SequenceBtNodeVo } from "@/core/behavior_tree/composites";
import { LogMgr } from "@/extension/log/LogMgr";
import { SStoryEndBtNodeVo, SStoryStartBtNodeVo } from "./behavior";
import { StoryBTDataLoader } from "./StoryBTDataLoader";

const { createParser } = BehaviorTreeParserFactory;
const start = new SStoryStartBtNodeVo();
const end = new SStoryEndBtNodeVo();

export const StoryBuilderMgr = {
  /** The tree of a scene, from its opening to its end. */
  buildWithID(id: number): BaseBtNodeParser {
    LogMgr.log("构建剧情ID", id);
    const tree = createParser(new SequenceBtNodeVo());
    const story = StoryBTDataLoader.Ins.getStoryVo(String(id))?.Node;
    for (const part of [start, story, end]) if (part) tree.addChild(createParser(part));
    return tree;
  },
};
