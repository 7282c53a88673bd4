import { ConfigParser } from "@/config/parser/ConfigParser";
import { BinaryReader } from "@/extension/stream/BinaryReader";
import { sampleBundle } from "../tools/tables/sample";

const { bundle, json } = sampleBundle(100_000);

export const name = "hand out 100,000 table rows, against JSON.parse";
export const maxRatio = 0.1;
export const ours = (): void => new ConfigParser().writeBinaryDataWhenRead(new BinaryReader(bundle));
export const peer = (): unknown => JSON.parse(json);
