import type { ServerGroup } from "@/core/agent/ServerData";

export enum AreaStyle {
  /** Holds sub-areas, not servers. */
  Parent = 1,
  SubArea = 2,
}

/** A group of servers as the picker shows it. */
export interface ServerArea extends ServerGroup {
  style?: AreaStyle;
  areas?: ServerArea[];
}

/** Gathers groups such as "West 1-10" and "West 11-20" under their common name. */
export function gatherAreas(groups: readonly ServerGroup[]): ServerArea[] {
  const parents = new Map<string, ServerArea>();
  const areas: ServerArea[] = [];
  for (const group of groups) {
    const { name, number } = /^(?<name>\D+)(?<number>\d+)/.exec(group.name)?.groups ?? {};
    if (!name) {
      areas.push(group);
      continue;
    }
    let parent = parents.get(name);
    if (!parent) {
      parent = { name, index: parents.size, list: [], allNum: 0, style: AreaStyle.Parent, areas: [] };
      parents.set(name, parent);
      areas.push(parent);
    }
    parent.areas!.push({ ...group, name: `A${number}`, style: AreaStyle.SubArea });
  }
  return areas;
}
