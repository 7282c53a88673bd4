import { enemies, heroCode, skillsOf } from "./enemies";

export default enemies.map((enemy) => {
  const { avatar, name, color } = enemy;
  const [normalSkill, actSkill] = skillsOf(enemy);
  return {
    code: heroCode(avatar), subType: avatar, name, race: 0, profession: 0, initStar: 1, maxLevel: 100, color, quality: color, avatarCode: avatar,
    baseAttr: normalSkill ? [[1, 9000], [2, 30000], [3, 3000], [4, 9500]] : [[1, 0], [2, 30000], [3, 3000], [4, 100]],
    normalSkill, actSkill, skillUnlock: [0, 0], maxEnergy: 100,
  };
});
