import { fillings, groups } from "./toys";

export default [
  ...groups.map(({ code, toys }) => ({ code, icon: JSON.stringify(toys) })),
  { code: 5, icon: JSON.stringify(fillings) },
];
