// Names our files and lines in an error that a player's game has reported: `node tools/run.mjs trace < error.txt`. For another release
// than the last one built, the folder with its maps follows: `trace FOLDER < error.txt`.
import { existsSync, readFileSync } from "node:fs";
import { SourceMap } from "node:module";
import { text } from "node:stream/consumers";

export default async function trace([folder]: string[]): Promise<void> {
  console.log(withSources(await text(process.stdin), folder));
}

/** Replaces places in the built code, such as "Main-CXG3MNEh.js:2:130115", if their maps are in the folder. */
export function withSources(error: string, folder = "build/maps"): string {
  return error.replace(/(?:\w+:\/\/\S+\/)?([\w-]+\.js):(\d+):(\d+)/g, (place, file: string, line: string, column: string) => {
    const map = `${folder}/${file}.map`;
    if (!existsSync(map)) return place;
    const origin = new SourceMap(JSON.parse(readFileSync(map, "utf8"))).findOrigin(Number(line), Number(column));
    return "fileName" in origin ? `${origin.fileName.replace(/^[./]+/, "")}:${origin.lineNumber}` : place;
  });
}
