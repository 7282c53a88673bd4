/** Rows of `ConstLO`: numbers, and JSON for all else. */
export const constantRows = (constants: Readonly<Record<string, unknown>>): object[] =>
  Object.entries(constants).map(([name, value]) => ({ name, valueType: Number(typeof value === "object"), constValue: JSON.stringify(value) }));
