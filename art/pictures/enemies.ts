// Heads of enemies. Chests and crystals are shown whole.
import { bosses, crowds, monsters } from "../figures";
import { picture, type Pictures } from "../kit";
import things from "../models/things";
import { atRest, headOf } from "../rig";

const standing = Object.entries(things).filter(([path]) => path.startsWith("model/"));

export default {
  "shuzhi/": {
    ...Object.fromEntries(Object.entries({ ...monsters, ...crowds, ...bosses }).map(([name, look]) => [`head_${name}`, picture(128, 128, headOf(look, 128))])),
    ...Object.fromEntries(standing.map(([path, { parts }]) => [`head_${path.split("/")[1]}`, picture(128, 128, `<g transform="translate(64 118) scale(.6)">${atRest(parts)}</g>`)])),
  },
} satisfies Pictures;
