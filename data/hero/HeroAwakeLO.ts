import { growing, levels, starFactor } from "./species";

/** The stars that open the awakenings: see HeroAwakenStars in ConstLO.csv. */
const STARS = [5, 8, 11, 14];
const SKILLS = ["actSkill", "posSkill1", "posSkill2", "posSkill3"];

/** Each awakening replaces one skill more, and adds a tenth of what its star has. */
export default growing.flatMap(({ subType, base, skill, awakened }) =>
  levels(STARS.length).map((awakeLevel) => {
    const factor = STARS.slice(0, awakeLevel).reduce((sum, star) => sum + starFactor(star) / 10, 0);
    return {
      subType, star: STARS[awakeLevel - 1], awakeLevel,
      cost: [[3, 30000002, 100 * awakeLevel]],
      attr: base.slice(0, 3).map((value, i) => [i + 1, Math.round((value * factor) / 100) * 100]),
      ...Object.fromEntries(SKILLS.map((name, i) => [name, i < awakeLevel ? awakened(i + 1) : skill(i + 1)])),
    };
  }),
);
