// The trainer's looks, from the one that everybody begins with.
const looks = [
  { name: "狗狗训练师", desc: "背包里永远有骨头的训练师。", color: 3 },
  { name: "冬日送礼人", desc: "每只乖狗狗都有一份礼物。", color: 4, hangers: 2 },
  { name: "七海船长", desc: "船上的水手全都长着尾巴。", color: 5, hangers: 4 },
  { name: "星夜法师", desc: "挥一挥手，星星就变成小饼干。", color: 5, hangers: 6 },
  { name: "太空领航员", desc: "第一个在月亮上遛狗的人。", color: 6, hangers: 10 },
];

export const skins = looks.map((look, i) => ({ ...look, place: i, code: 100001 + i, model: `ZZX_skin_0${i + 1}` }));
