import { sequence, sound } from "../music";

const pick = (note: string) => sound(["wood", note, 0, 0.12], ["bell", note, 0.02, 0.2, 0.5]);

export default {
  "resources/audio/sound/common/": {
    UI_Click1: sound(["wood", "g5", 0, 0.06], ["snap", 5000, 0, 0.02, 0.15]),
    UI_Click2: sound(["wood", "d5", 0, 0.06], ["wood", "a5", 0.03, 0.06, 0.5]),
    UI_Switch: sound(["wood", "e5", 0, 0.05], ["wood", "b5", 0.06, 0.06, 0.8]),
    Open_View: sound(["air", [1400, 4200], 0, 0.14, 0.12], ...sequence("bell", "c5 g5", 0.06, 0.16, 0.6)),
    Close_View: sound(["air", [4000, 1200], 0, 0.12, 0.1], ...sequence("bell", "g5 c5", 0.06, 0.14, 0.5)),
    UI_Reward_Get: sound(...sequence("bell", "c5 e5 g5 c6 e6", 0.07, 0.35)),
    UI_Reward_Preview: sound(...sequence("bell", "g5 c6", 0.08, 0.25)),
    UI_Leve_Up: sound(...sequence("bell", "c5 e5 g5 c6", 0.1, 0.3), ["horn", "c5", 0.42, 0.5, 0.25], ["horn", "e5", 0.42, 0.5, 0.25], ["horn", "g5", 0.42, 0.5, 0.25]),
    UI_HeroUpSection: sound(...sequence("bell", "f5 a5 c6 f6 a6", 0.09, 0.3), ["pad", "f4", 0.1, 0.8, 0.4], ["pad", "c5", 0.1, 0.8, 0.4]),
    UI_GetHero: sound(["horn", "g4", 0, 0.14, 0.5], ["horn", "g4", 0.17, 0.1, 0.5], ["horn", "c5", 0.3, 0.6, 0.5], ["horn", "e5", 0.3, 0.6, 0.4], ...sequence("bell", "c6 e6 g6", 0.1, 0.4, 0.5)),
    UI_Equip: sound(["snap", 3000, 0, 0.03, 0.4], ["bell", "e6", 0.02, 0.2, 0.7], ["bell", "b6", 0.03, 0.2, 0.3]),
    UI_RollToy: sound(...sequence("wood", "c5 e5 d5 f5 e5 g5 f5 a5", 0.07, 0.06, 0.7)),
    UI_Recruit: sound(["air", [900, 5000], 0, 0.5, 0.15], ...sequence("bell", "g4 c5 e5 g5 c6", 0.09, 0.3, 0.8)),
    UI_DigCrystal: sound(["snap", 2600, 0, 0.04, 0.6], ["bell", "a6", 0.01, 0.2, 0.6], ["bell", "e6", 0.05, 0.3, 0.4]),
    UI_OpenBox: sound(["wood", "c4", 0, 0.08], ["air", [800, 3600], 0.05, 0.2, 0.14], ...sequence("bell", "e5 g5 c6", 0.08, 0.3, 0.7)),
    UI_SelectBox1: pick("c5"),
    UI_SelectBox2: pick("d5"),
    UI_SelectBox3: pick("e5"),
    UI_SelectBox4: pick("g5"),
    UI_SelectBox5: pick("a5"),
    Fish_Cast: sound(["air", [700, 3600], 0, 0.26, 0.3], ["drum", [300, 120], 0.7, 0.1, 0.5], ["air", [1800, 500], 0.71, 0.22, 0.3]),
    Fish_Bite: sound(["drum", [420, 140], 0, 0.08, 0.7], ["air", [2400, 600], 0.02, 0.22, 0.35], ...sequence("bell", "g5 c6 g5 c6", 0.09, 0.14, 0.7)),
    Fish_Catch: sound(["air", [500, 3000], 0, 0.4, 0.35], ["drum", [260, 90], 0.05, 0.14, 0.5], ...sequence("bell", "c5 e5 g5 c6 e6", 0.08, 0.3, 0.7)),
    Fish_Lost: sound(["snap", 3400, 0, 0.04, 0.6], ["air", [2000, 400], 0.03, 0.3, 0.3], ["flute", "e5", 0.2, 0.18, 0.5], ["flute", "c5", 0.42, 0.34, 0.5]),
    Bee_Buzz: sound(["horn", [205, 260], 0, 0.16, 0.22], ["horn", [260, 215], 0.15, 0.22, 0.2], ["horn", [212, 250], 0.01, 0.3, 0.12]),
    Battle_Attack: sound(["air", [3600, 900], 0, 0.12, 0.4]),
    Battle_Hit: sound(["drum", [190, 60], 0, 0.12], ["snap", 2200, 0, 0.05, 0.5]),
    Battle_Skill: sound(["air", [500, 4200], 0, 0.35, 0.2], ...sequence("bell", "a4 e5 a5 e6", 0.06, 0.3, 0.7)),
    Battle_Heal: sound(...sequence("bell", "e5 a5 c#6 e6", 0.07, 0.35, 0.6), ["pad", "a4", 0, 0.5, 0.3]),
    Battle_Win: sound(...sequence("horn", "c5 c5 c5", 0.13, 0.1, 0.6), ["horn", "g5", 0.39, 0.8, 0.5], ["horn", "e5", 0.39, 0.8, 0.4], ["horn", "c5", 0.39, 0.8, 0.4], ["drum", [160, 60], 0.39, 0.2, 0.6]),
    Battle_Fail: sound(["flute", "e5", 0, 0.3, 0.6], ["flute", "d5", 0.33, 0.3, 0.6], ["flute", "b4", 0.66, 0.3, 0.6], ["flute", "a4", 1, 0.7, 0.6], ["pad", "a3", 1, 0.6, 0.4]),
  },
};
