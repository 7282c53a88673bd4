/** The torch's faces, and what it throws with them. */
const faces: [name: string, bullet?: string, hit?: string][] = [
  ["不戴表情"], ["笑脸", "leaf", "hit_poison"], ["眨眼", "seed", "hit"], ["墨镜", "disc", "hit_metal"], ["爱心眼", "heart", "hit_heart"],
  ["贪吃", "cleaver", "hit"], ["星星眼", "star", "hit_magic"], ["搞怪", "boomerang", "hit_heavy"], ["派对", "rocket", "firework"],
  ["气呼呼", "torch", "hit_fire"], ["脑袋开花", "book", "hit_magic"], ["小恶魔", "orb", "hit_dark"], ["牛仔", "arrow", "hit_heavy"],
];

/** A face for each boss, from the first; 0 takes the worn one off. */
export default faces.map(([jumpName, Bullet_effect = "", Strike_effect = ""], code) => ({
  code,
  jumpName,
  icon: `emoji/${code}`,
  Bullet_effect,
  Strike_effect,
  Click_damage: code && 5,
  buff: code ? [[1, 500 * code], [2, 4000 * code]] : [],
  unlockLevel: 5 * code,
}));
