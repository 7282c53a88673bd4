// Lists the classes that are found by their names, so that the compiler knows them, too.
import { existsSync, readFileSync } from "node:fs";
import { list, save } from "./files";

const LIST = "src/classes.d.ts";

/** Brings the list up to date. Returns whether it wasn't. */
export function listClasses(): boolean {
  const lines = list("src").flatMap((file) => {
    const classes = readFileSync(file, "utf8").matchAll(/^@RefClass\s+export (?:abstract )?class (\w+)/gm);
    return Array.from(classes, ([, name]) => `export { ${name} } from "./${file.slice("src/".length, -".ts".length)}";\n`);
  });
  const text = ["// The classes that are found by their names, for the compiler alone. Packing writes this file.\n", ...lines].join("");
  if (existsSync(LIST) && readFileSync(LIST, "utf8") === text) return false;
  save(LIST, text);
  return true;
}
