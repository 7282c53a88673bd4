import { creepsOf, sections } from "./sections";

export default sections.flatMap(({ id }) => creepsOf(id));
