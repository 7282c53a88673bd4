import { skills, within } from "./skills";
import { skinLooks } from "./skinLooks";

export default skills.map(({ id, name, desc, iconName, level, action = 0, killRecover, attr, tiggerCondition, effects }) => ({
  id, name, desc, iconName, level, action, killRecover, tiggerCondition,
  angerCost: action === 2 ? 100 : 0,
  derma: skinLooks.get(id),
  attr: attr?.map(([type, percent]) => [type, percent * 100]),
  skillEffect: effects?.map((_effect, i) => within(id, i)),
}));
