import type { HeroBonusRule } from "../heroBonus";

/** Attributes added by a developers' command. */
const added: HeroBonusRule = (_hero, { added: attributes = {} }) => ({
  attr: Object.entries(attributes).map(([type, value]) => [Number(type), value]),
});

export default added;
