import { effects } from "./skills";

export default effects.map(({ buffs, ...effect }) => ({ ...effect, buff: buffs.map(({ id }) => id) }));
