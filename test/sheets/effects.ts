import type { NodeData } from "@/engine/Prefab";
import type { Sheet } from "../support/sheets";

const sprite = (source: string, size: [number, number], effects: object = {}): NodeData => ({
  size,
  GameSprite: { fit: true, source },
  ...effects,
});
const dog = (effects: object): NodeData => sprite("shuzhi/head_1001", [150, 150], effects);
const frame = (effects: object): NodeData => sprite("resources/new_ui/common/item_frame/common_img_wpkuang04", [120, 120], effects);
const banner = (effects: object): NodeData => sprite("resources/new_ui/common/btn/common_bth_daanlan", [220, 90], effects);
const label = (effects: object, rest: object = {}): NodeData => ({
  color: "#ffd24d",
  GameLabel: { string: "忠犬英雄", fontSize: 44, bold: true, ...rest },
  ...effects,
});
const button = (effects: object): NodeData => ({
  use: "resources/prefabs/common/button",
  set: { caption: { GameLabel: { string: "开始" } } },
  ...effects,
});
const outline = { outlineColor: "#2c2452", outlineWidth: 3 };
const colors = { beginColor: "#fff27a", endColor: "#ff5a36" };
const shadow = { color: "#000000a0", offset: [4, -4], blur: 3 };

export default {
  button: button({}),
  GrayEffect: button({ GrayEffect: {} }),
  BlackEffect: button({ BlackEffect: {} }),
  "BlackEffect 0.8": dog({ BlackEffect: { blackFactor: 0.8 } }),
  "ColorOffsetEffect, brightest": dog({ ColorOffsetEffect: { minFactor: 0.3, maxFactor: 0.5, cycleTime: 0.1 } }),
  "ColorOffsetEffect, darkest": dog({ ColorOffsetEffect: { minFactor: -0.5, maxFactor: -0.3, cycleTime: 0.1 } }),
  frame: frame({}),
  "HeroQualityRectEffect 1.5": frame({ HeroQualityRectEffect: { brightness: 1.5, thresholdColor: 0.6 } }),
  LightMoveEffect: banner({
    LightMoveEffect: { lightColor: "#ffffff80", rotate: 30, uvMoveSpeed: [0, 20], showLightRange: [20, 20, 10, 10] },
  }),
  UvRepeatEffect: banner({
    UvRepeatEffect: {
      detailImg: { $picture: "resources/new_ui/common/star/common_img_xingxing" },
      detailImgGap: [8, 4],
      detailImgScale: [0.6, 0.6],
      detailImgOffset: [0, 16],
      detailImgMoveSpeed: [10, 0],
      showTextureRange: [14, 14, 10, 14],
    },
  }),
  UvOffsetEffect: banner({ UvOffsetEffect: { speed: 50 } }),
  FilterLightShaderEffect: banner({ FilterLightShaderEffect: { speed: 0.01, startDelay: -50 } }),
  AnimationColorLoop: label({ AnimationColorLoop: { toColor: "#ff5a36" } }),
  "LabelColorGradualEffect, down": label({ LabelColorGradualEffect: colors }),
  "right, with an outline": label({ LabelColorGradualEffect: { ...colors, fillType: 1 } }, outline),
  CustomShadowEffect: label({ CustomShadowEffect: shadow }),
  "on a picture": dog({ CustomShadowEffect: shadow }),
  "on a button": banner({ CustomShadowEffect: { color: "#000000a0", offset: [6, -6], blur: 4 } }),
  "CustomScissorEffect, circle": frame({ CustomScissorEffect: {} }),
  rectangle: frame({ CustomScissorEffect: { scissorType: 2, scissorRadiusV: 40, roundedRadius: 20 } }),
  rhombus: frame({ CustomScissorEffect: { scissorType: 3, roundedRadius: 10 } }),
  ellipse: frame({ CustomScissorEffect: { scissorType: 4, scissorRadiusV: 40 } }),
} satisfies Sheet;
