import { allToys, grown, MAX_STAR, SCREW } from "./toys";

const stars = Array.from({ length: MAX_STAR }, (_, i) => i + 1);

export default allToys.flatMap(({ code, subType, name, desc, color, base, exType = 0, exAttr, exSkill, exSkillDesc }) =>
  stars.map((star) => ({
    code: code(star), name, subType, sectionLevel: star, sectionMax: MAX_STAR, icon: `toy/${subType}`, iconBig: `toy/${subType}_big`, desc, color,
    nextCode: star < MAX_STAR ? code(star + 1) : 0,
    costs: star < MAX_STAR ? [[9, code(1), Math.ceil(star / 3)], [3, SCREW, 2 * star]] : [],
    baseAttr: grown({ color }, base, star), exType, exAttr: grown({ color }, exAttr, star), exSkill: exSkill ? [exSkill] : [], exSkillDesc, starPoint: 1, step: color,
  })),
);
