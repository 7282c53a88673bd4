/** A text on a poster. */
export interface PosterText {
  /** The bone that the text follows, and its offset from there. */
  name: string;
  x: number;
  y: number;
  string: string;
  color: string;
  outline: string;
  /** 0 for no outline. */
  outlineSize: number;
  fontSize: number;
  /** Maximum width in pixels; longer texts shrink. */
  fixWidth?: number;
  /** In degrees, clockwise. */
  rotation?: number;
  gradualBeginColor?: string;
  gradualEndColor?: string;
  anchorX?: number;
}

/** Returns the texts of a festival's poster: its title and a line below. */
const festival = (title: string, line: string): PosterText[] => [
  { name: "shouchong_zi", x: 0, y: -20, string: title, color: "#ffffff", outline: "#000000", outlineSize: 4, fontSize: 60, fixWidth: 500 },
  { name: "wjlsq_zi", x: 0, y: 0, string: line, color: "#fff3b0", outline: "#000000", outlineSize: 3, fontSize: 34, fixWidth: 480 },
];

/** Texts of posters by animation name, kept apart from the pictures so that they can be translated. */
export const ActPLTLabelConfig: Readonly<Record<string, readonly PosterText[]>> = {
  ui_pailian_sea: festival("缤纷乐园 限时狂欢", "完成任务，好礼不停"),
  ui_pailiantu_03_sea: festival("月圆人团圆", "天天登录，佳节有礼"),
  ui_pailiantu_04_sea: festival("春日花会", "送花赢大奖，花开好运来"),
  ui_pailiantu_05_di_en: [
    {
      name: "zimu_zs", x: 0, y: -50, string: "新英雄登场！", color: "#ffffff", outline: "#000000", outlineSize: 0, fontSize: 80, fixWidth: 560,
      gradualBeginColor: "#ffffff", gradualEndColor: "#eebf76",
    },
  ],
};
