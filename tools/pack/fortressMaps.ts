// Packs the fortress war's maps from data/fortress.
import { writeMap } from "@/rules/guildFortress/mapData";
import { drawings, mapOf } from "../../data/fortress/maps";
import { save } from "../files";

export const inputs = ["data/fortress", "src/extension/stream", "src/rules/guildFortress"];

export default function fortressMaps(folder: string): void {
  for (const name of Object.keys(drawings)) save(
    `${folder}/guildFortress/maps/${name}.bin`, writeMap(mapOf(name as keyof typeof drawings)),
  );
}
