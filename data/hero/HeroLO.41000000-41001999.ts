import { allSpecies, starFactor, stars } from "./species";

/** The share of its first level's attributes that each further level adds. */
const PER_LEVEL = 0.06;

/** A void hero has stars only from its partner: it is claimed once. */
const VOID_POINTS = 20;

/** Whoever tries out a face throws at it. */
const dummy = { code: 41000989, subType: 989, name: "陪练鼠", initStar: 1, color: 2, quality: 2, avatarCode: 2101, maxEnergy: 100 };

const heroes = allSpecies.flatMap(({ subType, name, race, profession, color, base, isVoid, code, skill, chip }) =>
  stars(isVoid ? 0 : 1).map((star) => {
    const factor = starFactor(star);
    const [attack, life, defence] = base.map((value) => Math.round((value * factor) / 100) * 100);
    const speed = Math.round((base[3] * (1 + Math.min(star, 15) / 100)) / 100) * 100;
    const growth = [attack, life, defence].map((value, i) => [i + 1, Math.round(value! * PER_LEVEL)]);
    return {
      code: code(star), subType, name, race, profession, initStar: star, color, quality: color, avatarCode: subType,
      baseAttr: [[1, attack], [2, life], [3, defence], [4, speed]], upAttr: growth,
      normalSkill: skill(0), actSkill: skill(1), posSkill1: skill(2), posSkill2: skill(3), posSkill3: skill(4), skillUnlock: [0, 0, 1, 2, 3, 0],
      maxEnergy: 100, isShow: 1, isStar: 1, tier: 7 - color, starPoint: isVoid ? (star ? 0 : VOID_POINTS) : star * (color - 2), isVoidHero: isVoid ? 1 : 0,
      chipRewards: [[3, chip, 1]],
    };
  }),
);

export default [...heroes, dummy];
