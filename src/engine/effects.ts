/**
 * How materials draw, by name: the parameters, and what happens to `c`, the tinted colour of the picture (with its
 * opacity multiplied in). `at` is the place on the node, from 0 at the upper left to 1, `pixel` the step in the
 * picture for one pixel, and `picture(uv)` reads the picture without leaving its frame.
 */
export interface Effect {
  params: Record<string, "float" | "vec2" | "vec4" | "sampler2D">;
  /** The parameter that holds its speed, multiplied by `uTime` in seconds. */
  speedParam?: string;
  /** Whether texts are painted with black letters and white outlines, so that `code` can tell them apart. */
  splitsTexts?: boolean;
  /** How far it draws beyond the picture, in pixels. */
  reach?(values: Record<string, unknown>): number;
  code: string;
}

/** Draws the picture unchanged. */
const plain: Effect = { params: {}, code: "" };
const grey: Effect = { params: {}, code: "c.rgb = vec3(dot(c.rgb, vec3(0.299, 0.587, 0.114)));" };
const black: Effect = { params: { factor: "float" }, code: "c.rgb *= 1.0 - factor;" };

export const effects: Record<string, Effect> = {
  "2d-sprite": plain,
  "2d-spine": plain,
  "2d-gray-sprite": grey,
  "gray-spine": grey,
  "2d-black-sprite": black,
  "black-spine": black,

  "color-offset": {
    params: { colorFactor: "float" },
    code: "c.rgb = clamp(c.rgb + colorFactor * c.a, 0.0, c.a);",
  },

  // What is darker than the threshold keeps its colour.
  hero_quality_rect: {
    params: { threshold_color: "float", brightness: "float" },
    code: `
      float bright = max(c.r, max(c.g, c.b)) / max(c.a, 0.001);
      if (bright >= threshold_color) c.rgb = min(c.rgb * (1.0 + brightness), c.a);`,
  },

  // Dark outlines stay dark.
  light_move: {
    params: {
      lightColor: "vec4",
      showLightRange: "vec4",
      uvMoveSpeed: "vec2",
      lightHeight: "float",
      lightSpace: "float",
      rotate: "float",
      nodeSize: "vec2",
    },
    speedParam: "uvMoveSpeed",
    code: `
      vec2 p = (at + uvMoveSpeed * uTime - 0.5) * nodeSize;
      float turn = radians(rotate);
      float y = (p.y * cos(turn) - p.x * sin(turn)) / nodeSize.y;
      bool inside = at.x >= showLightRange.x && at.x <= showLightRange.y && at.y >= showLightRange.z && at.y <= showLightRange.w;
      float band = mod(y, lightSpace) / lightHeight;
      if (inside && band < 1.0) {
        float light = lightColor.a * sin(3.1416 * band) * max(c.r, max(c.g, c.b));
        c.rgb = min(c.rgb + lightColor.rgb * light, c.a);
      }`,
  },

  uv_repeat: {
    params: {
      detailTexture: "sampler2D",
      uvRange: "vec2",
      showUvRange: "vec2",
      rowUvOffset: "vec2",
      uvMoveSpeed: "vec2",
      brightness: "float",
      showTextureRange: "vec4",
    },
    speedParam: "uvMoveSpeed",
    code: `
      vec2 p = at + uvMoveSpeed * uTime;
      p.x += mod(floor(p.y / uvRange.y), 2.0) < 0.5 ? rowUvOffset.x : rowUvOffset.y;
      vec2 cell = mod(p, uvRange) / showUvRange;
      bool inside = at.x >= showTextureRange.x && at.x <= showTextureRange.y && at.y >= showTextureRange.z && at.y <= showTextureRange.w;
      if (inside && cell.x <= 1.0 && cell.y <= 1.0) {
        // Its neighbours in the atlas stay out.
        vec4 detail = textureLod(detailTexture, detailTextureFrame.xy + clamp(cell, 0.02, 0.98) * detailTextureFrame.zw, 0.0);
        c.rgb = c.rgb * (1.0 - detail.a) + min(detail.rgb * brightness, detail.a) * c.a;
      }`,
  },

  uv_offset: {
    params: { uvOffset: "vec2" },
    code: "c = texture(uTexture, uFrame.xy + fract((vUV - uFrame.xy) / uFrame.zw + uvOffset) * uFrame.zw) * vColor;",
  },

  // A band of light across the picture; `place` goes from 0 to 1.
  "filter-light-mat": {
    params: { color: "vec4", angle: "float", size: "float", place: "float" },
    code: `
      float turn = radians(angle);
      float x = dot(at - 0.5, vec2(cos(turn), sin(turn))) + 0.5;
      float light = max(0.0, 1.0 - abs(x - mix(-size, 1.0 + size, place)) / max(size, 0.001));
      c.rgb = min(c.rgb + color.rgb * color.a * light * c.a, c.a);`,
  },

  "label-color-gradual": {
    splitsTexts: true,
    params: { beginColor: "vec4", endColor: "vec4", useVertical: "float", outLineColor: "vec4" },
    code: `
      vec4 letter = mix(beginColor, endColor, clamp(useVertical > 0.5 ? at.y : at.x, 0.0, 1.0));
      vec4 paint = mix(letter, outLineColor, c.g / max(c.a, 0.001));
      c = vec4(paint.rgb, 1.0) * paint.a * c.a;`,
  },

  "custom-2d-shadow": {
    params: { shadowColor: "vec4", shadowOffset: "vec2", shadowBlur: "float" },
    reach: ({ shadowOffset = [0, 0], shadowBlur = 0 }) => Math.max(...(shadowOffset as number[]).map(Math.abs)) + (shadowBlur as number),
    code: `
      c = picture(vUV) * vColor;
      vec2 from = vUV - vec2(shadowOffset.x, -shadowOffset.y) * pixel;
      float shadow = 0.0;
      for (int i = -2; i <= 2; i++) for (int j = -2; j <= 2; j++) shadow += picture(from + vec2(i, j) * 0.5 * shadowBlur * pixel).a;
      c += vec4(shadowColor.rgb, 1.0) * shadowColor.a * shadow / 25.0 * vColor.a * (1.0 - c.a);`,
  },

  // Lengths are fractions of the height, 0 for the full size. Types: 1 circle, 2 rectangle, 3 rhombus, 4 ellipse.
  custom_scissor: {
    params: { roundedRadius: "float", scissorRadiusH: "float", scissorRadiusV: "float", scissorType: "float", uvRatio: "float" },
    code: `
      vec2 p = abs(at - 0.5) * vec2(uvRatio, 1.0);
      vec2 whole = vec2(scissorType < 1.5 ? min(uvRatio, 1.0) : uvRatio, 1.0) * 0.5;
      vec2 r = vec2(scissorRadiusH > 0.0 ? scissorRadiusH : whole.x, scissorRadiusV > 0.0 ? scissorRadiusV : whole.y);
      float round = min(roundedRadius, min(r.x, r.y));
      float outside;
      if (scissorType < 1.5) outside = length(p) - r.x;
      else if (scissorType < 2.5) outside = length(max(p - r + round, 0.0)) - round;
      else if (scissorType < 3.5) {
        vec2 q = r - round;
        vec2 side = vec2(-q.x, q.y);
        vec2 way = p - vec2(q.x, 0.0);
        float along = clamp(dot(way, side) / dot(side, side), 0.0, 1.0);
        float beyond = p.x / q.x + p.y / q.y - 1.0;
        outside = length(way - side * along) * sign(beyond) - round;
      } else outside = (length(p / r) - 1.0) * min(r.x, r.y);
      c *= 1.0 - smoothstep(-0.5, 0.5, outside / max(fwidth(outside), 0.0001));`,
  },
};
