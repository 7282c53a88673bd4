export enum DogMotion {
  Jump = 0,
  Line = 1,
}

export interface FlowersLook {
  background: string;
  /** Above the board: a model with its action, or a picture without one. */
  figure: readonly [source: string, action?: string];
  once: string;
  ten: string;
  /** Who runs along a line. */
  dog: readonly [source: string, action: string];
  motion: DogMotion;
  /** What flies to a cell. */
  flying: readonly [source: string, action: string];
  /** What a cell shows once it has been turned up. */
  light: string;
}

export const Act356DefaultCode = 356;

const UI = "activity/new_ui/356";

const LOOKS: Readonly<Record<number, FlowersLook>> = {
  356: {
    background: "activity/ui/356/nsj_img_andi2", figure: ["activity/ui/356/auto/nsj_im_goutou"], once: "栽培一次", ten: "栽培十次",
    dog: ["activity/ui/356/spine/common_tou/common_tou", "daiji"], motion: DogMotion.Jump,
    flying: [`${UI}/spine/ui_shui/ui_shui`, "ui_shui"], light: `${UI}/light_356`,
  },
  1356: {
    background: `${UI}/lmqy_bg_zhcq.jpg`, figure: [`${UI}/spine/ui_zhcq/ui_zhdx`, "ui_zhdx"], once: "吹风一次", ten: "吹风十次",
    dog: [`${UI}/spine/ui_zhcq/ui_zhdx`, "ui_zhdx2"], motion: DogMotion.Line,
    flying: [`${UI}/spine/ui_feng/ui_feng`, "ui_feng"], light: `${UI}/light_1356`,
  },
  2356: {
    background: "activity/ui/355/stpd_bg_ghmy", figure: ["activity/ui/356/auto/stpd_img_zz"], once: "赶海一次", ten: "赶海十次",
    dog: ["activity/ui/356/spine/ui_htpt/ui_htpd", "ui_htpd"], motion: DogMotion.Line,
    flying: [`${UI}/spine/ui_lang/ui_lang`, "ui_lang"], light: `${UI}/light_2356`,
  },
};

export const lookOf = (code: number): FlowersLook => LOOKS[code] ?? LOOKS[Act356DefaultCode]!;
