// The sun behind the towers of glory.
import type { Model } from "../../tools/art/skeleton";
import { circle, picture, rays } from "../kit";

const sun: Model = {
  parts: {
    rays: { shows: picture(360, 360, rays(360, "#ffe7a0", "#ffffff")) },
    disc: { shows: picture(130, 130, circle(65, 65, 62, "#ffd27a") + circle(65, 65, 48, "#ffe9b0")) },
  },
  motions: { daiji: { seconds: 24, even: true, turn: { rays: [0, -120, -240, -360] }, fade: { rays: [0.5, 0.9, 0.5, 0.9, 0.5, 0.9, 0.5] } } },
};

export default { "champion/spine/sun": sun } satisfies Record<string, Model>;
