import type { Model } from "../../tools/art/skeleton";
import { heroes, monsters, summoners } from "../figures";
import { figure } from "../rig";

export default Object.fromEntries(
  Object.entries({ ...heroes, ...monsters, ...summoners }).map(([name, look]) => [`model/${name}/${name}`, figure(look)]),
) satisfies Record<string, Model>;
