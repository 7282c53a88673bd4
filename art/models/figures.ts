import type { Model } from "../../tools/art/skeleton";
import { everyone } from "../figures";
import { figure } from "../rig";

export default Object.fromEntries(Object.entries(everyone).map(([name, look]) => [`model/${name}/${name}`, figure(look)])) satisfies Record<string, Model>;
