import { MAX_LEVEL } from "../player/levels";
import { pieces } from "./pieces";

export default pieces.flatMap(({ code, attr, base }) =>
  Array.from({ length: MAX_LEVEL }, (_, i) => i + 1).map((level) => ({
    code,
    level,
    attr: [[attr, Math.round(base * (1 + 0.06 * (level - 1)) * 1.13 ** (level / 10))]],
    costs: [[1, 2, 10 * Math.ceil(level ** 1.6)]],
  })),
);
