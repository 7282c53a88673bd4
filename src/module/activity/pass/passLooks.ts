import type { ScreenName } from "../../common/openScreen";

interface PassLook {
  /** Background of a level with nothing to claim. */
  row: string;
  /** Background of the level shown below the list. */
  end: string;
  badge: string;
  /** Colour of the columns' names, if they share one. The levels have a name only then. */
  color?: string;
  /** The screens that sell the paid track and further levels. */
  offer: ScreenName;
  levels: ScreenName;
  /** Background of the offer. */
  back: string;
  /** Backgrounds of the panel and of the strip with the level, if they aren't the usual ones. */
  panel?: string;
  strip?: string;
  /** Hero who presents the pass, in place of the one in the settings. */
  host?: number;
}

const UI = "activity/new_ui";
const usual = {
  end: `${UI}/33/auto/zhanling_img_zldiban02`,
  badge: `${UI}/123/auto/zhanling_icon_dengji`,
  offer: "ActView123RewardView",
  levels: "ActView123BuyLevelView",
  back: `${UI}/33/auto/zhanling_img_zlgoumaidi1`,
} satisfies Partial<PassLook>;
const night = { ...usual, row: `${UI}/50125/hhzl_img_lbzssc`, back: `${UI}/50125/zssc_img_zsscgm` };
const ofStages = { ...usual, row: `${UI}/5/zhanling_img_lansexuanxiang`, end: `${UI}/26/auto/zhanling_img_zldiban06`, host: 41000406 };
const ofModes = { ...usual, offer: "ActView33RewardView", levels: "ActView33BuyLevelView" } satisfies Partial<PassLook>;
const ofTasks = { ...usual, offer: "ActView386RewView", levels: "ActView386BuyLevelView" } satisfies Partial<PassLook>;

const looks: Record<number, PassLook> = {
  5: { ...ofStages, offer: "ActView5Reward" },
  26: { ...ofStages, offer: "ActView26RewardView" },
  33: {
    ...ofModes, row: `${UI}/33/auto/zhanling_img_lvsexuanxiang`, end: `${UI}/33/auto/zhanling_img_zldiban04`,
    badge: `${UI}/33/auto/zhanling_icon_zneglihuizhang`,
    panel: `${UI}/33/auto/zhanling_img_zldiban03`, strip: `${UI}/5/zhanling_img_shenlandi`,
  },
  123: { ...usual, row: `${UI}/123/auto/zhanling_img_hongsexuanxiang` },
  125: { ...usual, row: `${UI}/125/auto/rybd_img_chengsesexuanxiang` },
  303: { ...usual, row: `${UI}/125/auto/rybd_img_chengsesexuanxiang`, offer: "ActView303Reward" },
  386: {
    ...ofTasks, row: `${UI}/386/hhzl_img_lbyxsc`, back: `${UI}/386/back`, badge: `${UI}/386/auto/hhzl_icon_hzyxsc`, color: "#d2fbff",
  },
  426: { ...usual, row: `${UI}/426/hhzl_img_lbgsbd`, end: `${UI}/426/auto/hhzl_img_lb2`, offer: "ActView426RewardView" },
  431: {
    ...usual, row: `${UI}/refluxActivity/hgzl_img_lb`, back: `${UI}/refluxActivity/auto/hgzl_bg_di1`,
    badge: `${UI}/refluxActivity/auto/hgzl_icon_hgzlhz`, color: "#ffebc8", offer: "ActView431RewardView",
  },
  1386: {
    ...ofTasks, row: `${UI}/1386/hhzl_img_lbxysc`, back: `${UI}/1386/back`, badge: `${UI}/1386/auto/hhzl_icon_hzxysc`, color: "#ffeac2",
  },
  1033: {
    ...ofModes, row: `${UI}/33/auto/zhanling_img_hongsexuanxiang`, badge: `${UI}/33/auto/zhanling_icon_lilianhuizhang`,
    panel: `${UI}/33/auto/zhanling_img_zldiban01`, strip: `${UI}/33/auto/zhanling_img_shenhongdi`,
  },
  2033: { ...ofModes, row: `${UI}/2033/hhzl_img_lbygyz`, end: `${UI}/2033/auto/hhzl_img_lb1` },
  50125: night,
  51125: { ...usual, row: `${UI}/51125/hhzl_img_lblyxl`, back: `${UI}/51125/auto/rklyxl` },
  54125: night,
};

export const passLook = (code: number): PassLook => looks[code] ?? looks[123]!;
