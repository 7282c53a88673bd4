// Packs the presentations of skills from data/skill.
import type { Skills, Steps } from "../../data/skill/kit";
import { node } from "@/core/behavior_tree/BtNode";
import { SequenceBtNodeVo } from "@/core/behavior_tree/composites";
import { StreamMgr } from "@/extension/stream/StreamMgr";
import { store } from "@/extension/zlib/compress";
import { SkillBTData, SkillBtVo } from "@/module/battle/SkillBTData";
import { save } from "../files";

export const inputs = [
  "data/skill", "src/core/behavior_tree", "src/extension/stream", "src/module/battle/SkillBTData.ts", "src/module/battle/behavior",
];

const files = import.meta.glob<Skills | Steps>("../../data/skill/*.ts", { import: "default" });

export default async function packSkills(folder: string): Promise<void> {
  const data = new SkillBTData();
  const known = new Set<number>();
  const tree = (steps: Steps, ids: number[] = []): SkillBtVo =>
    Object.assign(new SkillBtVo(), { Skills: ids, Node: node(SequenceBtNodeVo, { Children: steps }) });
  for (const load of Object.values(files)) {
    const content = await load();
    if (Array.isArray(content)) data.Default = tree(content);
    else for (const [names, steps] of Object.entries(content ?? {})) {
      const ids = names.split(" ").map(Number);
      for (const id of ids) {
        if (known.has(id)) throw new Error(`skill ${id} has two presentations`);
        known.add(id);
      }
      data.Skills.push(tree(steps, ids));
    }
  }
  save(`${folder}/resources/skills/data.bin`, store(StreamMgr.Ins.getBytes(data)));
}
