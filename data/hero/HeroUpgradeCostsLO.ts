import { levels } from "./species";

export default levels(100).map((level) => ({ level, costs: [[1, 2, Math.floor(10 * level ** 1.6) * 10], [3, 30000001, 5 * level]] }));
