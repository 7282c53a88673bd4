interface PassLook {
  /** A level with nothing to claim. */
  row: string;
  badge: string;
  /** The screens that sell the paid track and further levels. */
  offer: string;
  levels: string;
  /** Behind the offer. */
  back: string;
}

const usual = {
  badge: "activity/new_ui/123/auto/zhanling_icon_dengji",
  offer: "ActView123RewardView",
  levels: "ActView123BuyLevelView",
  back: "activity/new_ui/33/auto/zhanling_img_zlgoumaidi1",
};

const night = { ...usual, row: "activity/new_ui/50125/hhzl_img_lbzssc", back: "activity/new_ui/50125/zssc_img_zsscgm" };

const looks: Record<number, PassLook> = {
  123: { ...usual, row: "activity/new_ui/123/auto/zhanling_img_hongsexuanxiang" },
  125: { ...usual, row: "activity/new_ui/125/auto/rybd_img_chengsesexuanxiang" },
  50125: night,
  51125: { ...usual, row: "activity/new_ui/51125/hhzl_img_lblyxl", back: "activity/new_ui/51125/auto/rklyxl" },
  54125: night,
};

/** How the pass of a code looks. */
export const passLooks = (code: number): PassLook => looks[code] ?? looks[123]!;
