import { Dictionary } from "../basecore/Dictionary";
import { List } from "../basecore/List";

/** The member table of an enumeration. */
type Members = Readonly<Record<string, string | number>>;

const names = (members: Members): string[] => Object.keys(members).filter((name) => Number.isNaN(Number(name)));

export const EnumUtils = {
  getNames: (members: Members): List<string> => List.of(names(members)),

  /** Ascending. */
  getValues: (members: Members): List<number> => List.of(names(members).map((name) => Number(members[name]))).sort((a, b) => a - b),

  getDic: (members: Members): Dictionary<string, number> => Dictionary.of(names(members).map((name) => [name, Number(members[name])])),

  getLength: (members: Members): number => names(members).length,
};
