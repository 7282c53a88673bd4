/** The skins that show their hero's skills in their own way, by `data/skill/skins.ts`. */
const SKINS = [1101, 1103, 1105, 1107, 1109];
/** The plain attack, and the anger skill before and after its awakening. */
const KINDS = [[0, 0], [1, 1], [6, 1]] as const;

const looks = SKINS.flatMap((skin) => KINDS.map(([n, look]) => [12010000 + (skin - 1100) * 10 + n, [[skin, 10 * skin + look]]] as const));

/** By skill, the skin and whose look it has with it. */
export const skinLooks = new Map(looks);
