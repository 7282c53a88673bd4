/** A text on a poster. */
export interface PosterText {
  /** The bone that it rides on, and its place from there. */
  name: string;
  x: number;
  y: number;
  string: string;
  color: string;
  outline: string;
  /** 0 for no outline. */
  outlineSize: number;
  fontSize: number;
  /** It shrinks to fit. */
  fixWidth?: number;
  /** Clockwise. */
  rotation?: number;
  gradualBeginColor?: string;
  gradualEndColor?: string;
  anchorX?: number;
}

/** The texts of posters, which so take the player's language; by the name of the animation. */
export const ActPLTLabelConfig: Readonly<Record<string, readonly PosterText[]>> = {
  ui_pailian_sea: [
    {
      name: "shouchong_zi", x: 0, y: -20, string: "缤纷乐园 限时狂欢", color: "#ffffff", outline: "#000000", outlineSize: 4, fontSize: 60,
      fixWidth: 500,
    },
    {
      name: "wjlsq_zi", x: 0, y: 0, string: "完成任务，好礼不停", color: "#fff3b0", outline: "#000000", outlineSize: 3, fontSize: 34,
      fixWidth: 480,
    },
  ],
  ui_pailiantu_05_di_en: [
    {
      name: "zimu_zs", x: 0, y: -50, string: "新英雄登场！", color: "#ffffff", outline: "#000000", outlineSize: 0, fontSize: 80, fixWidth: 560,
      gradualBeginColor: "#ffffff", gradualEndColor: "#eebf76",
    },
  ],
};
