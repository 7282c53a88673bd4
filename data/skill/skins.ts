import { act, At, fury, go, help, leap, ranged, shoot, show, type Skills, sound, strike, together, wait } from "./kit";

/** How skins show the plain attack (0) and the anger skill (1) of their heroes: `data/battle/skinLooks.ts` leads there. */
export default {
  // Presents come with snow.
  11010: [leap(70), strike("hit_ice"), wait(0.28)],
  11011: fury(
    show("blizzard", { At: At.Source }), go({ Duration: 0.01, Action: "" }), act("gongji2", 1.3), sound("Battle_Ice"), strike("hit_ice", { Count: 3, TriggerInterval: 0.14, HitBack: 14, Shake: 6 }),
    wait(0.12),
  ),

  // A cutlass, and a ball from the ship's cannon.
  11030: ranged("cleaver", "hit", { Duration: 0.24 }),
  11031: fury(
    sound("Battle_Boom"), wait(0.2), shoot("fireball", "hit_heavy", { Fall: 620, Duration: 0.3, Scale: 1.4, HitSound: "Battle_Boom", Shake: 9 }), wait(0.2),
  ),

  // What crawls out of the pumpkin.
  11050: ranged("orb", "hit_dark", { Height: 60, Duration: 0.32 }),
  11051: fury(
    show("fog", { At: At.Targets }), sound("Battle_Magic"), shoot("orb", "slash_dark", { Height: 260, Duration: 0.62, Scale: 1.6, HitSound: "Battle_Boom", Shake: 9 }),
    wait(0.3),
  ),

  // The queen of the snow has a warm heart.
  11070: ranged("star", "hit_ice", { Height: 70, Duration: 0.36 }),
  11071: fury(show("blizzard", { At: At.Source }), help("hearts"), wait(0.5)),

  // He comes by rocket.
  11090: [go({ Distance: 130 }), act("gongji", 1.4), wait(0.2), strike("hit_magic", { HitBack: 20 }), wait(0.14)],
  11091: fury(
    sound("Battle_Rocket"),
    together(
      go({ Duration: 0.4, Height: 60, Distance: 110, Action: "gongji2" }),
      shoot("rocket", "", { Duration: 0.4, Height: 60, Scale: 1.5, FromX: 0, FromY: 20, EffectOffset: { x: 0, y: 20 }, IsTriggerAffect: false }),
    ),
    show("starfall", { At: At.Targets }), strike("hit_magic", { HitBack: 60, HitFly: 90, Shake: 10 }),
  ),
} satisfies Skills;
