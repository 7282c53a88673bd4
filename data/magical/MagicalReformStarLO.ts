import { dust, STARS } from "./treasures";

export default Array.from({ length: STARS + 1 }, (_, id) => ({ id, costs: id ? dust(500 * id) : [], attr: 4 * id, section: 2 * id, color: 6 }));
