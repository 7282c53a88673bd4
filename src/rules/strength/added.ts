import type { ShareOf } from "../share";

/** Attributes added by a developers' command. */
const added: ShareOf = (_hero, { added: attributes = {} }) => ({
  attr: Object.entries(attributes).map(([type, value]) => [Number(type), value]),
});

export default added;
