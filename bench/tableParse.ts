import { mainTables } from "@/config/mainTables";
import { ConfigParser } from "@/config/parser/ConfigParser";
import { BinaryReader } from "@/extension/stream/BinaryReader";
import { sampleBundle } from "../tools/tables/sample";

const { bundle, json } = sampleBundle(100_000);

export const name = "parse 100,000 table rows, against JSON.parse";
export const maxRatio = 2;
export function ours(): void {
  new ConfigParser().writeBinaryDataWhenRead(new BinaryReader(bundle));
  for (const table of mainTables) table.tryToInit();
}
export const peer = (): unknown => JSON.parse(json);
