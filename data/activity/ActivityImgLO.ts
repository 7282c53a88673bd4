import { runs } from "./runs";

export default runs.map(({ code, title, banner, entrance = 0, look }, i) => ({
  id: code,
  img_icon: [`act${code}`],
  img_title: [`act${code}`],
  img_bg: [look[1]],
  priority: i + 1,
  inList: 1,
  entrance,
  des: title,
  des_title: title,
  des_banner: banner,
}));
