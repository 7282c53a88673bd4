import { codeOf, EXPERIENCE, grounds, HOOK, LINE, LUCK, SIZE, VIGOUR } from "./waters";

/** Entries by ground: their names, and what they give. */
const entries: readonly (readonly [name: string, type: number, value: number])[][] = [
  [["溪边常客", EXPERIENCE, 300], ["溪中珍宝", LUCK, 300]],
  [["湖畔晨光", LINE, 200], ["月下灯火", HOOK, 200], ["湖心双月", LUCK, 400]],
  [["浅滩嬉戏", SIZE, 300], ["深湾宝藏", VIGOUR, 500]],
  [["冰下来客", EXPERIENCE, 500], ["极昼极夜", SIZE, 500], ["海的尽头", LUCK, 600]],
];

export default entries.flatMap((chapter, ground) =>
  chapter.map(([name, type, value], i) => {
    const { fish, name: chapterName } = grounds[ground]!;
    const each = fish.length / chapter.length;
    return {
      code: 10 * (ground + 1) + i + 1, name, chapterId: ground + 1, chapterName, chapterPic: `fishing/ground/${ground + 1}`,
      rewardAttr: [[type, value]],
      fishCfg: Array.from({ length: each }, (_, place) => codeOf(ground, i * each + place)),
    };
  }),
);
