import { act, At, beside, fury, go, help, leap, melee, ranged, shoot, show, type Skills, sound, strike, wait } from "./kit";

/** Plain attack and anger skill of each. */
export default {
  // Cat
  12020010: melee("claws"),
  12020011: fury(sound("Battle_Attack"), shoot("cleaver", "slash", { Height: 90, Duration: 0.36 }), wait(0.1)),
  // Fox
  12020020: [go({ Duration: 0.1 }), act("gongji", 1.7), wait(0.16), strike("slash"), wait(0.24)],
  12020021: fury(sound("Battle_Magic"), show("hypnosis", { At: At.Target }), wait(0.45), strike("hit_magic"), wait(0.1)),
  // Boar
  12020030: melee("hit", { HitBack: 18 }),
  12020031: fury(go({ Duration: 0.22 }), strike("hit_heavy", { HitBack: 70, HitFly: 70, Shake: 12, HitSound: "Battle_Boom" })),
  // Frog
  12020040: ranged("mud", "hit_mud", { Height: 120, Duration: 0.4 }),
  12020041: fury(sound("Battle_Water"), show("fog", { At: At.Targets, Scale: 1.5 }), wait(0.4), strike("hit_poison"), wait(0.15)),
  // Tiger: each blow of his row is shown by itself.
  12020050: melee("punch"),
  12020051: [go({ Duration: 0.08 }), act("gongji", 2.4), wait(0.1), strike("punch", { HitBack: 14, Shake: 4 })],
  // Panda
  12020060: melee("slash"),
  12020061: fury(show("sleep", { At: At.SourceBody, Y: 30 }), help("heal"), wait(0.5)),
  // Ogre
  12020070: melee("hit_heavy", { HitBack: 14, Shake: 4 }),
  12020071: fury(
    leap(160, { To: At.Targets, Duration: 0.34 }), sound("Battle_Boom"), show("quake", { At: At.Source, X: 60 }),
    strike("hit_heavy", { HitFly: 80, Shake: 14 }),
  ),
  // Dragon
  12020080: ranged("fireball", "hit_fire", { Duration: 0.26 }),
  12020081: fury(
    sound("Battle_Fire"), beside(show("breath", { At: At.SourceBody, X: 40 }), wait(0.14), show("breath", { At: At.SourceBody, X: 40 })), wait(0.24),
    strike("hit_fire", { Count: 2, TriggerInterval: 0.2, Shake: 7 }), wait(0.15),
  ),

  // Rats
  12020110: melee("bite"),
  12020120: ranged("seed", "hit", { Height: 60, Duration: 0.28, HitScale: 0.6 }),
} satisfies Skills;
