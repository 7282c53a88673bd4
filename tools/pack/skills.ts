import { StreamMgr } from "@/extension/stream/StreamMgr";
import { compress } from "@/extension/zlib/compress";
import { SkillBTData } from "@/module/battle/SkillBTData";
import { save } from "../files";

export const inputs = ["src/module/battle/SkillBTData.ts"];

/** Packs how skills are presented. */
export default function packSkills(folder: string): void {
  save(`${folder}/resources/skills/data.bin`, compress(StreamMgr.Ins.getBytes(new SkillBTData())));
}
