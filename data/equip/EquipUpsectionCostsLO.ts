import { EQUIP_STONE, pieces, SECTION_LEVELS, sections } from "./pieces";

export default pieces.flatMap(({ code, name }) =>
  sections.map((tier, section) => ({
    code,
    section,
    name: tier + name,
    color: 2 + section,
    equipLevel: section * SECTION_LEVELS,
    costs: section ? [[3, EQUIP_STONE, 5 * section]] : [],
  })),
);
