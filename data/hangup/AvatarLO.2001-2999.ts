import { castOf, CHEST, enemies } from "./enemies";
import { crystalOf } from "./stages";

/** The crystals of the bosses, who come back in the same order. */
const crystals = new Map(Array.from({ length: 24 }, (_, i) => [castOf(i + 1)[2], crystalOf(5 * i + 5)]));

export default enemies.map(({ avatar, name, model, size }) => {
  const head = `head_${model}`;
  const type = Number(avatar === CHEST);
  return { code: avatar, name, avatar: head, avatar2: head, avatar3: head, model, size, type, subtype: crystals.get(avatar) ?? 0 };
});
