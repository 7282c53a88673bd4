import { runs } from "./runs";

/** After all that have a place. */
const LAST = 1000;

export default runs.map(({ code, title, banner, entrance = 0, place, look }, i) => ({
  id: code,
  img_icon: [`act${code}`],
  img_title: [`act${code}`],
  img_bg: [look[1]],
  priority: place ?? LAST + i,
  inList: 1,
  entrance,
  des: title,
  des_title: title,
  des_banner: banner,
}));
