import { act, At, Face, fury, go, help, leap, melee, ranged, shoot, show, type Skills, sound, strike, together, wait } from "./kit";

/** By species: its plain attack, and its anger skill before and after its awakening. */
export default {
  // The ninja appears behind a puff of smoke.
  12010010: [leap(70), strike("claws"), wait(0.28)],
  "12010011 12010016": fury(
    show("smoke", { At: At.Source }), go({ Duration: 0.01, Action: "" }), show("smoke", { At: At.Source }), act("gongji2", 1.3),
    sound("Battle_Fire"), strike("slash_fire", { Count: 3, TriggerInterval: 0.14, HitBack: 14, Shake: 6 }), wait(0.12),
  ),

  // The king of the axe whirls in the snow.
  12010020: melee("slash", { HitBack: 16 }),
  "12010021 12010026": fury(
    leap(120, { To: At.Targets, Distance: 60 }), act("gongji", 1.6), sound("Battle_Ice"), show("blizzard", { At: At.Source, Scale: 1.3 }),
    strike("hit_ice", { Count: 3, TriggerInterval: 0.2, Shake: 5 }), wait(0.15),
  ),

  // Arrows come straight, or down from the sky.
  12010030: ranged("arrow", "hit", { Duration: 0.18 }),
  "12010031 12010036": fury(
    show("arrow", { At: At.SourceBody, Rotate: 70, Y: 60 }), sound("Battle_Bow"), wait(0.2),
    shoot("arrow", "hit_heavy", { Fall: 620, Duration: 0.26, Shake: 7 }), wait(0.2),
  ),

  // The guard pushes with his shield, and builds a wall.
  12010040: melee("hit_metal", { HitBack: 34 }),
  "12010041 12010046": fury(sound("Battle_Shield"), help("wall", { HitSound: "" }), wait(0.12), show("shield", { At: At.Target }), wait(0.5)),

  // A magician, and his fireworks.
  12010050: ranged("orb", "hit_magic", { Height: 60, Duration: 0.32 }),
  "12010051 12010056": fury(
    sound("Battle_Rocket"), shoot("rocket", "firework", { Height: 260, Duration: 0.62, HitSound: "Battle_Boom", Shake: 9 }), wait(0.3),
  ),

  // Knowledge hits hard; formulas freeze.
  12010060: ranged("book", "hit", { Height: 110, Duration: 0.38 }),
  "12010061 12010066": fury(
    sound("Battle_Ice"), show("ice_spikes", { At: At.Target }), wait(0.16), strike("hit_ice", { HitFly: 60, Shake: 6 }), wait(0.1),
  ),

  // Hearts hurt enemies and cure friends.
  12010070: ranged("heart", "hit_heart", { Height: 70, Duration: 0.36 }),
  "12010071 12010076": fury(help("hearts"), wait(0.5)),

  // The mechanic's wrench.
  12010080: melee("hit_metal"),
  "12010081 12010086": fury(sound("Battle_Shield"), help("repair"), wait(0.2), show("shield", { At: At.Source }), wait(0.4)),

  // The general rides on a wave.
  12010090: [go({ Distance: 130 }), act("gongji", 1.4), wait(0.2), strike("thrust", { HitBack: 20 }), wait(0.14)],
  "12010091 12010096": fury(
    sound("Battle_Water"),
    together(
      go({ Duration: 0.4, Height: 60, Distance: 110, Action: "gongji2" }),
      shoot("wave", "", { Duration: 0.4, Face: Face.Self, FromX: 30, FromY: 0, EffectOffset: { x: 0, y: 0 }, IsTriggerAffect: false }),
    ),
    strike("hit_water", { HitBack: 60, HitFly: 90, Shake: 10 }),
  ),

  // Each throw of the boomerang is shown by itself.
  12010100: ranged("boomerang", "hit", { Height: 50, Duration: 0.3 }),
  "12010101 12010106": [act("gongji", 2), wait(0.1), sound("Battle_Attack"), shoot("boomerang", "hit_heavy", { Height: 70, Duration: 0.26, HitScale: 0.8 })],

  // Out of the shadow.
  12010110: [go({ Duration: 0.1 }), act("gongji", 1.6), wait(0.16), strike("claws"), strike("slash_dark", { IsTriggerAffect: false }), wait(0.24)],
  12010111: fury(
    show("hit_dark", { At: At.SourceBody }), go({ Duration: 0.01, Distance: -80, Action: "" }), act("gongji2", 1.4),
    strike("slash_dark", { Count: 2, TriggerInterval: 0.2, Shake: 8, HitBack: -20 }), wait(0.14),
  ),

  // Stars fall on enemies and shine on friends.
  12010120: ranged("star", "hit_magic", { Fall: 420, Duration: 0.34 }),
  12010121: fury(show("starfall", { At: At.Targets }), wait(0.2), help("galaxy"), wait(0.5)),

  // The knight charges on short legs, and stands before his friends.
  12010130: melee("thrust"),
  "12010131 12010136": fury(
    go({ Duration: 0.3 }), act("gongji2", 1.5), sound("Battle_Shield"), strike("slash", { HitBack: 40, Shake: 6 }), wait(0.16), help("shield", { HitSound: "" }), wait(0.4),
  ),

  // Each blow of the champion is shown by itself.
  12010140: melee("punch", { HitBack: 18 }),
  "12010141 12010146": [go({ Duration: 0.12 }), act("gongji", 2), wait(0.12), sound("Battle_Hit"), strike("punch", { HitBack: 24, Shake: 6 }), wait(0.1)],

  // The diva sings; friends can't but join in.
  12010150: ranged("notes", "hit_heart", { Height: 60, Duration: 0.36 }),
  "12010151 12010156": fury(show("notes", { At: At.SourceBody }), wait(0.2), help("cheer"), wait(0.5)),

  // Nothing escapes the lens.
  12010160: ranged("spark", "hit_magic", { Duration: 0.22 }),
  "12010161 12010166": fury(show("hypnosis", { At: At.Target }), sound("Battle_Magic"), wait(0.34), strike("hit_heavy", { HitBack: 30, Shake: 9 }), wait(0.16)),

  // The rescuer digs out whoever is worst off.
  12010170: melee("hit_ice", { HitBack: 20 }),
  "12010171 12010176": fury(sound("Battle_Ice"), show("blizzard", { At: At.Source }), wait(0.2), help("heal"), wait(0.5)),

  // The smallest hero is everywhere at once.
  12010180: [leap(90), strike("thrust"), wait(0.24)],
  "12010181 12010186": fury(
    show("smoke", { At: At.Source }), go({ Duration: 0.01, Action: "" }), act("gongji2", 1.6), strike("slash", { Count: 3, TriggerInterval: 0.12, HitBack: 12, Shake: 6 }), wait(0.14),
  ),
} satisfies Skills;
