import { CHEER } from "./sections";

const [ATK, LIFE] = [1, 2];

export default Array.from({ length: 10 }, (_, i) => i + 1).map((level) => ({
  level, costs: [[...CHEER, 30 * level]], attr: [ATK, LIFE].map((type) => [type, 1000 * level]),
}));
