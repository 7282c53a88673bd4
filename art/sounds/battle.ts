import { sequence, sound } from "../music";

export default {
  "resources/audio/sound/common/": {
    Battle_Bow: sound(["wood", 340, 0, 0.05], ["air", [2600, 900], 0.03, 0.2, 0.3]),
    Battle_Fire: sound(["air", [400, 1800], 0, 0.4, 0.4], ["drum", [120, 50], 0.05, 0.2, 0.7]),
    Battle_Ice: sound(...sequence("bell", "e6 b6 g#6 e7", 0.05, 0.25, 0.5), ["snap", 5200, 0.02, 0.1, 0.3]),
    Battle_Magic: sound(...sequence("bell", "d5 g#5 d6", 0.08, 0.3, 0.5), ["pad", "d4", 0, 0.4, 0.4]),
    Battle_Shield: sound(["bell", "a4", 0, 0.5, 0.8], ["bell", "e5", 0.01, 0.5, 0.5], ["snap", 1600, 0, 0.04, 0.5]),
    Battle_Water: sound(["air", [300, 1400], 0, 0.5, 0.5], ["air", [2400, 700], 0.25, 0.3, 0.3]),
    Battle_Rocket: sound(["air", [700, 4600], 0, 0.55, 0.25], ["flute", [500, 1500], 0, 0.5, 0.25]),
    Battle_Boom: sound(["drum", [150, 38], 0, 0.4, 1], ["air", [900, 200], 0, 0.35, 0.5], ["snap", 1800, 0, 0.06, 0.5]),
  },
};
