import { transformRow } from "../heroTransform";
import type { HeroBonusRule } from "../heroBonus";

/** The attributes of a hero's transformation, and its talents. */
const transformation: HeroBonusRule = ({ code = 0, transformLevel = 0, transformBuffList = [] }, _owned, rows) =>
  transformLevel ? { attr: transformRow(code, transformLevel, rows)?.attr, skills: transformBuffList } : {};

export default transformation;
