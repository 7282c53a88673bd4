import { allVehicles, chips, grown, MAX_STAR, PLACES, skillOf } from "./vehicles";

export default allVehicles.flatMap(({ index, code, chip, color }) =>
  Array.from({ length: MAX_STAR + 1 }, (_, star) => ({
    code, id: star, costs: star < MAX_STAR ? chips(chip, 10 + 5 * star) : [], attr: grown(0.01 * color, star / MAX_STAR),
    skill: PLACES.flatMap(({ stars }, place) => (star < stars[0] ? [] : skillOf(index, place + 1, star < stars[1] ? 1 : 2))),
  })),
);
