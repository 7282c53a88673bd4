import { ActCodeEnum } from "@/core/constant/ClientEnum";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";

interface Tier {
  floor: string;
  normalImg: string;
  /** Empty if broken cans are darkened instead. */
  breakImg: string;
  openAnim: string;
}

interface Look {
  /** Seconds between two cans of a run. */
  tapSpeed: number;
  /** Animations that point at the prize still to be chosen, and behind the special prize. */
  choose: string;
  tip: string;
  tiers: readonly [low: Tier, middle: Tier, high: Tier];
}

const tier = (floor: string, normalImg: string, breakImg: string, openAnim: string): Tier => ({ floor, normalImg, breakImg, openAnim });

/** How the cans of each activity look, floor by floor. */
export const CAN_LOOKS: Readonly<Record<number, Look>> = {
  [ActCodeEnum.Act2340]: {
    tapSpeed: 0.15, choose: "ui_dianji", tip: "ui_tsjl",
    tiers: [
      tier("寻春山", "activity/new_ui/340/auto/zdpd_img_dl1", "activity/new_ui/340/auto/zdpd_img_dl2", "ui_zadan_lan"),
      tier("长春园", "activity/new_ui/340/auto/zdpd_img_dc1", "activity/new_ui/340/auto/zdpd_img_dc2", "ui_zadan_cheng"),
      tier("寒衣林", "activity/new_ui/340/auto/zdpd_img_dj1", "activity/new_ui/340/auto/zdpd_img_dj2", "ui_zadan_jin"),
    ],
  },
  [Act.NanGuaDeng]: {
    tapSpeed: 0.3, choose: "ui_wsj_dianji", tip: "ui_wsj_tsjl",
    tiers: [
      tier("古宅探灵", "activity/new_ui/340/auto1/wsjh_img_lgz1", "activity/new_ui/340/auto1/wsjh_img_lgz2", "ui_zanangua_lv"),
      tier("幽灵古堡", "activity/new_ui/340/auto1/wsjh_img_cgz1", "activity/new_ui/340/auto1/wsjh_img_cgz2", "ui_zanangua_jin"),
      tier("恶魔城堡", "activity/new_ui/340/auto1/wsjh_img_hgz1", "activity/new_ui/340/auto1/wsjh_img_hgz2", "ui_zanangua_hong"),
    ],
  },
  [Act.LanternKnockCan]: {
    tapSpeed: 0.3, choose: "ui_dianji", tip: "ui_tsjl",
    tiers: [
      tier("财神灵庙", "activity/ui/1340/auto/cjhd_icon_dllan2", "", "deng2"),
      tier("福星金殿", "activity/ui/1340/auto/cjhd_icon_dlhong2", "", "deng1"),
      tier("玉皇天宫", "activity/ui/1340/auto/cjhd_icon_dljin2", "", "deng3"),
    ],
  },
  [ActCodeEnum.Act3340]: {
    tapSpeed: 0.3, choose: "ui_dianji", tip: "ui_tsjl",
    tiers: [
      tier("蓝星派对", "activity/new_ui/3340/auto/qwpd_img_xz1", "activity/new_ui/3340/auto/qwpd_img_xz2", "ui_baoxiang_lan"),
      tier("紫星派对", "activity/new_ui/3340/auto/qwpd_img_xz3", "activity/new_ui/3340/auto/qwpd_img_xz4", "ui_baoxiang_zi"),
      tier("金星派对", "activity/new_ui/3340/auto/qwpd_img_xz5", "activity/new_ui/3340/auto/qwpd_img_xz6", "ui_baoxiang_jin"),
    ],
  },
};
