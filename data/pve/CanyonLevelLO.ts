import { blessingId, blessings } from "../battle/skills";

export default blessings.flatMap((levels, i) =>
  levels.map((_skill, at) => ({ subType: i + 1, level: at + 1, skill: blessingId(i, at + 1), weight: 10 })),
);
