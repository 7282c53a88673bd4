import { copiesOf, POSITIONS, starAttr, STARS } from "./treasures";

export default Array.from({ length: POSITIONS }, (_, i) => i + 1).flatMap((position) =>
  Array.from({ length: STARS + 1 }, (_, star) => ({ position, level: star, entityCost: copiesOf(star), attr: [starAttr(position, star)] })),
);
