export enum DogMotion {
  Jump = 0,
  Line = 1,
}

interface Model {
  source: string;
  action: string;
}

export interface FlowersLook {
  background: string;
  /** Above the board: a model, or a picture without an action. */
  figure: { source: string; action?: string };
  /** Labels of the buttons for one and ten strokes. */
  once: string;
  ten: string;
  /** Runs along a full line. */
  dog: Model;
  motion: DogMotion;
  /** Flies to the cell of a single stroke. */
  flying: Model;
  /** Picture of a cell that has been turned up. */
  light: string;
}

export const Act356DefaultCode = 356;

const UI = "activity/new_ui/356";

const LOOKS: Readonly<Record<number, FlowersLook>> = {
  356: {
    background: "activity/ui/356/nsj_img_andi2",
    figure: { source: "activity/ui/356/auto/nsj_im_goutou" },
    once: "栽培一次",
    ten: "栽培十次",
    dog: { source: "activity/ui/356/spine/common_tou/common_tou", action: "daiji" },
    motion: DogMotion.Jump,
    flying: { source: `${UI}/spine/ui_shui/ui_shui`, action: "ui_shui" },
    light: `${UI}/light_356`,
  },
  1356: {
    background: `${UI}/lmqy_bg_zhcq.jpg`,
    figure: { source: `${UI}/spine/ui_zhcq/ui_zhdx`, action: "ui_zhdx" },
    once: "吹风一次",
    ten: "吹风十次",
    dog: { source: `${UI}/spine/ui_zhcq/ui_zhdx`, action: "ui_zhdx2" },
    motion: DogMotion.Line,
    flying: { source: `${UI}/spine/ui_feng/ui_feng`, action: "ui_feng" },
    light: `${UI}/light_1356`,
  },
  2356: {
    background: "activity/ui/355/stpd_bg_ghmy",
    figure: { source: "activity/ui/356/auto/stpd_img_zz" },
    once: "赶海一次",
    ten: "赶海十次",
    dog: { source: "activity/ui/356/spine/ui_htpt/ui_htpd", action: "ui_htpd" },
    motion: DogMotion.Line,
    flying: { source: `${UI}/spine/ui_lang/ui_lang`, action: "ui_lang" },
    light: `${UI}/light_2356`,
  },
};

export const lookOf = (code: number): FlowersLook => LOOKS[code] ?? LOOKS[Act356DefaultCode]!;
