import { growing, MAX_STAR, stars } from "./species";

export default growing.flatMap(({ code, chip }) =>
  stars(1).map((star) => ({
    code: code(star),
    ...(star < MAX_STAR && { nextCode: code(star + 1), costs: [[3, chip, 10 * star], [1, 2, 5000 * star ** 2]], playerLevel: star }),
  })),
);
