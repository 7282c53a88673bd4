import { entries, grown, STARS } from "./treasures";

export default entries.flatMap(({ id, attr, skill }) =>
  Array.from({ length: STARS + 1 }, (_, star) => ({ code: id, level: star, attr: attr ? [grown(attr, star)] : [], skill: skill?.(star + 1) ?? 0 })),
);
