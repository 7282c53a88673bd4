import { shoot, type Skills } from "./kit";

export default {
  1000: [shoot("fireball", "hit_fire", { Duration: 0.18, HitScale: 0.6, Scale: 0.8, Shake: 0 })],
  1001: [shoot("spark", "hit", { Duration: 0.25, HitScale: 0.3, HitSound: "", Spread: 40, Shake: 0 })],
} satisfies Skills;
