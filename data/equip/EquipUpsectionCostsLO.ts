import { EQUIP_STONE, pieces, tiers } from "./pieces";

export default pieces.flatMap(({ code, name }) =>
  tiers.map((tier, section) => ({
    code,
    section,
    name: tier.name + name,
    color: tier.color,
    equipLevel: tier.level,
    costs: section ? [[3, EQUIP_STONE, 5 * section]] : [],
  })),
);
