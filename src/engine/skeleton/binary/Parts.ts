import type { EventJson } from "../SkeletonJson";

/** What the file names by number. */
export interface Parts {
  /** The table of strings. Number 0 stands for none, 1 for the first string. */
  texts: readonly (string | null)[];
  /** Whether the file also has what only its editor needs. */
  isWhole: boolean;
  bones: readonly string[];
  slots: readonly string[];
  ik: readonly string[];
  transform: readonly string[];
  path: readonly string[];
}

/** What only animations name. */
export interface AllParts extends Parts {
  skins: readonly string[];
  events: readonly (EventJson & { name: string; hasAudio: boolean })[];
}
