import { mainTables } from "@/config/mainTables";
import { rowsOf } from "./bundle";
import { readData } from "./data";

/** The pictures and models that the rows of the tables name, as paths of assets. */
export function namedPictures(): Set<string> {
  const files = readData();
  const paths = new Set<string>();
  for (const table of mainTables) {
    for (const [name, { path }] of Object.entries(table.columns)) {
      if (path) for (const { cells } of rowsOf(table, files)) if (cells[name]) paths.add(path.replaceAll("*", cells[name]));
    }
  }
  return paths;
}
