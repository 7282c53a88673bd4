import type { Model } from "../../tools/art/skeleton";
import { heroes } from "../figures";
import { figure } from "../rig";

/** Somebody who strolls over the lantern square, seen from the front and from behind. */
function walker(code: number): Model {
  const { motions, ...model } = figure(heroes[code]!);
  return { ...model, motions: { "daiji": motions[Object.keys(motions).find((name) => name.startsWith("daiji"))!]!, walk: motions["paobu run move"]! } };
}

export default {
  "activity/new_ui/Lantern/new_spine/fwy_z_01/fwy_z_01": walker(1003),
  "activity/new_ui/Lantern/new_spine/fwy_b_01/fwy_b_01": walker(1003),
} satisfies Record<string, Model>;
