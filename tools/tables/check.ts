import type { AnyTable, Column } from "@/config/table";
import { BinaryWriter } from "@/extension/stream/BinaryWriter";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { Advice } from "../Advice";
import { nameOf } from "./bundle";
import { Expected, writers } from "./cells";
import type { SourceFile, SourceRow } from "./data";

/** The rows of each table by key. */
type Keys = Map<string, Map<string, SourceRow>>;

/** Table of currencies and types of experience, where the key is type and code together. */
const PROPERTIES = "PropertyColorLO";

/** Table that contains the codes of each entity type. */
const entityTables: Partial<Record<Entity, string>> = {
  [Entity.EEntityTypeMoney]: PROPERTIES,
  [Entity.EEntityTypeExp]: PROPERTIES,
  [Entity.EEntityTypeItem]: "ItemLO",
  [Entity.EEntityTypeHero]: "HeroLO",
  [Entity.EEntityTypeEquip]: "EquipLO",
  [Entity.EEntityTypeRune]: "RuneLO",
  [Entity.EEntityTypeMagical]: "MagicalLO",
  [Entity.EEntityTypeHeroArtifact]: "HeroArtifactLO",
  [Entity.EEntityTypeDerma]: "HeroDermaLO",
  [Entity.EEntityTypeSummonerDerma]: "SummonerDermaLO",
  [Entity.EEntityTypeSummonerTitle]: "SummonerTitleLO",
  [Entity.EEntityTypeGuildIcon]: "GuildIconLO",
  [Entity.EEntityTypeGuildAvatar]: "GuildAvatarLO",
  [Entity.EEntityTypeFish]: "FishLO",
  [Entity.EEntityTypeFrame]: "SummonerFrameLO",
  [Entity.EEntityTypeVehicle]: "VehiclesLO",
  [Entity.EEntityTypeCreep]: "CreepLO",
  [Entity.EEntityTypeCan]: "FriendCansLO",
};

/** Names a row by its line or, if it's computed, by its number and its key. */
const placeOf = ({ file, line, cells }: SourceRow, keyColumn: string): string =>
  file.endsWith(".ts") ? `${file} row ${line} (${keyColumn} ${cells[keyColumn]})` : `${file}:${line}`;
const within = (key: string, [from, to]: [number, number]): boolean => Number(key) >= from && Number(key) <= to;
/** Returns the column with the keys, to which files' ranges apply. */
const keyOf = (table: AnyTable): string => (nameOf(table) === PROPERTIES ? "code" : Object.keys(table.columns)[0]!);
const idOf = (table: string, code: unknown, type: unknown): string => (table === PROPERTIES ? `${type},${code}` : String(code));

/** Checks names, ranges, keys, cells and references of the data files. Throws an error that lists all faults. */
export function checkData(tables: readonly AnyTable[], files: SourceFile[]): void {
  const known = new Map(tables.map((table) => [nameOf(table), table]));
  const keys: Keys = new Map(tables.map((table) => [nameOf(table), new Map()]));
  const faults: string[] = [];

  for (const file of files) {
    const table = known.get(file.table);
    if (!table) faults.push(`${file.file}: there is no table ${file.table} in src/config`);
    else faults.push(...columnFaults(file, table), ...keyFaults(file, table, files, keys.get(file.table)!));
  }
  if (!faults.length) for (const file of files) faults.push(...cellFaults(file, known.get(file.table)!, keys));
  if (faults.length) throw new Advice(faults.join("\n"));
}

function columnFaults({ file, columns, rows }: SourceFile, table: AnyTable): string[] {
  const key = keyOf(table);
  const unknown = columns.filter((name) => !name.startsWith("#") && !(name in table.columns));
  const faults = unknown.map((name) => `${file}: there is no column ${name}`);
  return columns.includes(key) || !rows.length ? faults : [...faults, `${file}: expected a column ${key}`];
}

function keyFaults(file: SourceFile, table: AnyTable, files: SourceFile[], rowsById: Map<string, SourceRow>): string[] {
  const faults: string[] = [];
  const column = keyOf(table);
  const reserved = files.filter((other) => other !== file && other.table === file.table && other.range);
  for (const row of file.rows) {
    const key = row.cells[column] ?? "";
    const id = idOf(file.table, key, row.cells.type);
    const duplicate = rowsById.get(id);
    const owner = reserved.find(({ range }) => within(key, range!));
    const at = `${placeOf(row, column)} ${column}`;
    if (!key) faults.push(`${at}: expected a value`);
    else if (file.range && !within(key, file.range)) faults.push(`${at}: expected ${file.range.join(" to ")}, not ${key}`);
    else if (owner) faults.push(`${at}: ${key} is reserved for ${owner.file}`);
    else if (duplicate && (table.keyed || file.table === PROPERTIES)) {
      faults.push(`${at}: ${key} stands in ${placeOf(duplicate, column)} already`);
    }
    rowsById.set(id, row);
  }
  return faults;
}

function cellFaults({ rows }: SourceFile, table: AnyTable, keys: Keys): string[] {
  const faults: string[] = [];
  const scratch = new BinaryWriter();
  for (const [name, column] of Object.entries(table.columns)) {
    for (const row of rows) {
      const cell = row.cells[name] ?? "";
      try {
        scratch.offset = 0;
        writers[column.kind](scratch, cell);
        if (column.isSingle && cell && (JSON.parse(cell) as unknown[]).length > 1) throw new Expected("one entry: screens show no other");
        for (const reference of references(column, cell)) {
          if (!keys.get(reference.table)?.has(reference.id)) throw new Expected(`rows of ${reference.table} (${reference.id} is none)`);
        }
      } catch (error) {
        if (!(error instanceof Expected)) throw error;
        faults.push(`${placeOf(row, keyOf(table))} ${name}: expected ${error.message}, not ${cell}`);
      }
    }
  }
  return faults;
}

/** Returns the rows that a cell refers to. */
function references({ entities, refersTo }: Column, cell: string): { table: string; id: string }[] {
  if (!cell || cell === "0") return [];
  if (refersTo) return [JSON.parse(cell) as number | number[]].flat().map((key) => ({ table: refersTo, id: String(key) }));
  if (!entities) return [];
  return (JSON.parse(cell) as [Entity, number, number][]).flatMap(([type, code]) => {
    const table = entityTables[type];
    if (!table) throw new Expected(`a type of entity with rows first (${type} has none)`);
    return [{ table, id: idOf(table, code, type) }];
  });
}
