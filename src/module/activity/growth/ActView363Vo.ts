import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";

/** An edition's pictures and texts. `cares` names the fertiliser and the three kinds of care. */
export interface Skin {
  folder: string;
  title: string;
  cares: readonly [string, string, string, string];
  surplus: string;
  score: string;
  /** Shown to players without a guild. */
  refusal: string;
  /** Chapter whose drifting petals, leaves or snow are shown. */
  air?: number;
  /** Whether the sun's light plays. */
  hasSunshine?: boolean;
  /** Whether light shines around the score. */
  hasShine?: boolean;
}

const TREE: Skin = {
  folder: "tree", title: "联盟成员每日均可对世界树增加一定次数的打理，亦可使用肥料不限次数的进行施肥。",
  cares: ["施肥", "修剪", "浇水", "除虫"], surplus: "打理次数：", score: "当前肥力", refusal: "需加入联盟后才能进行植树",
  air: 2, hasSunshine: true, hasShine: true,
};

const Act363DataByCode: Readonly<Record<number, Skin>> = {
  [Act.GuildCultivate]: TREE,
  1363: {
    folder: "cake", title: "联盟成员每日均可对庆典蛋糕增加一定制作次数，亦可使用面粉不限次数的进行制作。",
    cares: ["面粉", "水果", "鸡蛋", "奶油"], surplus: "打理次数：", score: "当前进度", refusal: "需加入联盟后才能进行制作蛋糕", air: 3,
    hasSunshine: true, hasShine: true,
  },
  2363: {
    folder: "roast", title: "联盟成员每日均可对感恩节烤鸡进行一定次数的搭配，亦可使用胡椒粉不限次数的进行调味。",
    cares: ["胡椒粉", "芹菜", "洋葱", "胡萝卜"], surplus: "搭配次数：", score: "当前进度", refusal: "需加入联盟后才能进行调味搭配", air: 5,
  },
  3363: { ...TREE, folder: "blossom", refusal: "需加入联盟后才能进行植树打理", air: 1, hasSunshine: false },
  4363: {
    folder: "dumplings", title: "联盟成员每日拥有一定次数进行制作元宵，亦可使用面粉不限次数进行制作。",
    cares: ["面粉", "鸡蛋", "红豆", "豆沙"], surplus: "打理次数：", score: "当前进度", refusal: "需加入联盟后才能进行制作元宵",
    hasShine: true,
  },
};

export const getDataByCode = (code: number): Skin => Act363DataByCode[code] ?? TREE;

/** Positions of the four care buttons at each growth stage. */
export const SPOTS: readonly (readonly (readonly [x: number, y: number])[])[] = [
  [[190, -130], [-210, -60], [210, 60], [-130, 110]],
  [[190, -130], [-220, -40], [220, 70], [-150, 130]],
  [[220, -130], [-250, -40], [250, 70], [-200, 150]],
];
export const SIZES: readonly number[] = [0.5, 0.75, 1];
