// General faults (`--fix` mends the simple ones), then the rules that keep the rooms of `src` and the server's files apart, a
// restart clean, the names of classes their own and lines readable.
import { spawnSync } from "node:child_process";
import { readdirSync, readFileSync } from "node:fs";
import { list } from "./files";
import { check, circles } from "./lint/rules";

/** The files of a folder by path from there. */
export function sources(root = "src"): Map<string, string> {
  const paths = readdirSync(root, { recursive: true, encoding: "utf8" }).filter((path) => path.endsWith(".ts"));
  return new Map(paths.map((path) => [path.replaceAll("\\", "/"), readFileSync(`${root}/${path}`, "utf8")]));
}

export default function lint(options: string[]): void {
  const { status } = spawnSync("node", ["node_modules/oxlint/bin/oxlint", "--deny-warnings", ...options], { stdio: "inherit" });
  const found = [
    ...check(sources()).map((line) => `src/${line}`),
    ...circles(sources("server")).map((line) => `server/${line}`),
    ...namesakes([...list("src"), ...list("test")]),
    ...longLines(),
    ...sameNames(readdirSync(".").filter((name) => !/^(\.|node_modules$|build$)/.test(name)).flatMap(list)),
  ];
  for (const line of found) console.error(line);
  if (status || found.length) process.exit(1);
}

/** Classes found by one name; those of tests meet only when their files happen to run in one process. */
function namesakes(files: string[]): string[] {
  const known = new Map<string, string>();
  const faults: string[] = [];
  for (const file of files) {
    for (const [, name] of readFileSync(file, "utf8").matchAll(/^@RefClass\s+(?:export )?(?:abstract )?class (\w+)/gm)) {
      if (known.has(name!)) faults.push(`${file}: the name ${name} is taken by a class in ${known.get(name!)}`);
      known.set(name!, file);
    }
  }
  return faults;
}

/** Files that differ by capitals alone: Windows and a Mac have room for one of them. */
function sameNames(files: string[]): string[] {
  const known = new Map<string, string>();
  return files.flatMap((file) => {
    const other = known.get(file.toLowerCase());
    known.set(file.toLowerCase(), file);
    return other ? [`${file}: differs from ${other} by capitals alone`] : [];
  });
}

function longLines(): string[] {
  const files = ["src", "server", "test", "tools", "bench", "soak"].flatMap(list).filter((file) => /\.m?ts$|\.mjs$/.test(file));
  return files.flatMap((file) => {
    const lines = readFileSync(file, "utf8").split("\n");
    return lines.flatMap((line, i) => (line.length > 140 ? `${file}:${i + 1}: longer than 140 columns` : []));
  });
}
