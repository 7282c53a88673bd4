import { mainTables } from "@/config/mainTables";
import { rowsOf } from "./bundle";
import { readData } from "./data";

/** Returns the asset paths of all pictures and models named in tables. */
export function namedPictures(): Set<string> {
  const files = readData();
  const paths = new Set<string>();
  for (const table of mainTables) {
    for (const [name, { path }] of Object.entries(table.columns)) {
      if (!path) continue;
      for (const { cells } of rowsOf(table, files)) {
        if (cells[name]) paths.add(path.replaceAll("*", cells[name]));
      }
    }
  }
  return paths;
}
