import { readFileSync } from "node:fs";
import { parse, resolve } from "node:path";
import { expect } from "vitest";

/**
 * Expects each line of a file, found by its first word, to be as it was, or only longer. Vitest's `-u` adds what is new, but takes over no
 * other change.
 */
export async function expectKept(file: string, lines: readonly string[], harm: string): Promise<void> {
  const present = new Map(lines.map((line) => [line.split(" ")[0], line]));
  const presentOf = (line: string): string => present.get(line.split(" ")[0]) ?? "";
  const broken = (readFileSync(file, "utf8").match(/.+/g) ?? []).filter((line) => !presentOf(line).startsWith(line));
  expect(broken.map(presentOf), `${harm}: put what's new last. If it's meant, take these lines out of ${file}`).toEqual(broken);
  const { name } = parse(expect.getState().testPath!);
  await expect(`${lines.join("\n")}\n`, `add what is new to ${file} by npx vitest run ${name} -u`).toMatchFileSnapshot(resolve(file));
}
