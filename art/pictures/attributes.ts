// The attributes of heroes.
import { icon } from "../kit";

const icons = {
  attack: "crossed-swords",
  life: "red-heart",
  defence: "shield",
  speed: "dashing-away",
  anger: "fire",
  crit: "collision",
  hit: "bullseye",
  miss: "feather",
  hurt: "axe",
  parry: "brick",
  mind: "crystal-ball",
  blood: "drop-of-blood",
  cure: "mending-heart",
  skill: "magic-wand",
};

export default {
  "resources/new_ui/common/attribute/": Object.fromEntries(Object.entries(icons).map(([name, picture]) => [`attr_${name}`, icon(picture, 48)])),
};
