// Runs oxlint (`--fix` corrects simple faults), then our own rules: the layers of `src`, circular imports of the server,
// state that outlives a restart, duplicate class names, file names and long lines. Updates the list of classes, too.
import { spawnSync } from "node:child_process";
import { readdirSync, readFileSync } from "node:fs";
import { listClasses } from "./classes";
import { list } from "./files";
import { check, serverCircles } from "./lint/rules";

/** Returns the TypeScript files of a folder by relative path. */
export function sources(root = "src"): Map<string, string> {
  const paths = readdirSync(root, { recursive: true, encoding: "utf8" }).filter((path) => path.endsWith(".ts"));
  return new Map(paths.map((path) => [path.replaceAll("\\", "/"), readFileSync(`${root}/${path}`, "utf8")]));
}

export default function lint(options: string[]): void {
  const { status } = spawnSync("node", ["node_modules/oxlint/bin/oxlint", "--deny-warnings", ...options], { stdio: "inherit" });
  const found = [
    ...check(sources()).map((line) => `src/${line}`),
    ...serverCircles(sources("server")).map((line) => `server/${line}`),
    ...(listClasses() ? ["src/classes.d.ts: lacked the latest changes, and has them now; run this again"] : []),
    ...duplicateClasses([...list("src"), ...list("test")]),
    ...longLines(),
    ...capitalClashes(readdirSync(".").filter((name) => !/^(\.|node_modules$|build$)/.test(name)).flatMap(list)),
  ];
  for (const line of found) console.error(line);
  if (status || found.length) process.exit(1);
}

/** Reports duplicate class names. Classes of tests only conflict if their files run in the same process. */
function duplicateClasses(files: string[]): string[] {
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

/** Reports files that only differ by case, which Windows and macOS can't tell apart. */
function capitalClashes(files: string[]): string[] {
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
