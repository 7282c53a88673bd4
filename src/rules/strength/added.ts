import type { ShareOf } from "../share";

/** What developers have added. */
const added: ShareOf = (_hero, { added: attributes = {} }) => ({
  attr: Object.entries(attributes).map(([type, value]) => [Number(type), value]),
});

export default added;
