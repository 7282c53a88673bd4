import { act, At, fury, help, shoot, show, type Skills, sound, strike, wait } from "./kit";

/** What the trainer casts from behind his heroes. */
export default {
  14010010: fury(act("gongji", 1.5), wait(0.2), shoot("torch", "hit_fire", { Height: 40, Duration: 0.42, HitSound: "Battle_Fire", Shake: 6 }), wait(0.15)),
  14010020: fury(show("pot", { At: At.Source, X: 90 }), wait(0.25), help("meal"), wait(0.5)),
  14010030: fury(sound("Battle_Bow"), show("notes", { At: At.SourceBody, X: 30 }), wait(0.2), help("whistle"), wait(0.4)),
  14010040: fury(act("gongji", 1.5), wait(0.2), sound("Battle_Bow"), shoot("disc", "hit_heavy", { Height: 40, Duration: 0.34, HitBack: 26, Shake: 6 }), wait(0.15)),
  14010050: fury(sound("Battle_Shield"), help("kennel", { HitSound: "" }), wait(0.5)),
  14010060: fury(sound("Battle_Shield"), show("leash", { At: At.TargetBody }), wait(0.4), strike("hit_metal", { HitBack: -46, Shake: 8 }), wait(0.2)),
  14010070: fury(sound("Battle_Rocket"), show("notes", { At: At.SourceBody, X: 30 }), help("cheer"), wait(0.5)),
  14010080: fury(show("bonefall", { At: At.Foes }), wait(0.36), strike("hit_heavy", { Count: 2, TriggerInterval: 0.2, Shake: 10, HitSound: "Battle_Boom" }), wait(0.2)),
} satisfies Skills;
