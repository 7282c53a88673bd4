import { ConfigParser } from "@/config/parser/ConfigParser";
import { readerOf, sampleBundle } from "../tools/tables/sample";

const { bundle, json } = sampleBundle(100_000);

export const name = "hand out 100,000 table rows, against JSON.parse";
export const bar = 0.1;
export const ours = (): void => new ConfigParser().writeBinaryDataWhenRead(readerOf(bundle));
export const peer = (): unknown => JSON.parse(json);
