import { festivals } from "./festivals";
import { runs } from "./runs";

/** The entrances that `ConstLO.csv` names. */
const NAMED = ["灯会广场", "常驻活动"];
const found = new Set([...festivals.map(({ title }) => title), ...NAMED]);
// Each text of the settings is its own key.
JSON.stringify(runs.map(({ config }) => config), (_, value: unknown) => {
  if (typeof value === "string" && /\p{Script=Han}/u.test(value)) found.add(value);
  return value;
});

export default [...found].map((text) => ({ key: text, value: text }));
