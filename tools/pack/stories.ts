// Packs the story scenes from data/story.
import { stories } from "../../data/story/lines";
import { type BaseBtNodeVo, node } from "@/core/behavior_tree/BtNode";
import { SequenceBtNodeVo } from "@/core/behavior_tree/composites";
import { StreamMgr } from "@/extension/stream/StreamMgr";
import { store } from "@/extension/zlib/compress";
import * as nodes from "@/module/story/behavior";
import { StoryBTData, StoryBtVo } from "@/module/story/StoryBTData";
import { save } from "../files";

export const inputs = [
  "data/story", "src/core/behavior_tree", "src/extension/stream", "src/module/story/behavior.ts", "src/module/story/StoryBTData.ts",
];

export default function packStories(folder: string): void {
  const Stories = stories.map(({ id, steps }) => {
    const Children = steps.map(({ kind, fields }) => Object.assign(new (nodes[kind] as unknown as new () => BaseBtNodeVo)(), fields));
    return Object.assign(new StoryBtVo(), { Id: id, Node: node(SequenceBtNodeVo, { Children }) });
  });
  save(`${folder}/resources/stories/data.bin`, store(StreamMgr.Ins.getBytes(Object.assign(new StoryBTData(), { Stories }))));
}
