import { effects } from "./skills";

export default effects.flatMap(({ buffs }) => buffs);
