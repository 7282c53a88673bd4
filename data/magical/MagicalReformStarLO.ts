import { dust, STAR_SECTIONS, STARS } from "./treasures";

export default Array.from({ length: STARS + 1 }, (_, id) => ({ id, costs: id ? dust(500 * id) : [], attr: 4 * id, section: STAR_SECTIONS * id, color: 6 }));
