import { ResPathUtils } from "@/core/utils/ResPathUtils";
import type { StarInfo } from "./entites/BaseItemRenderData";

/** Returns a special look for the first `count` stars of a line. */
export function customStars(count: number, picture: string, action: string): Pick<StarInfo, "customStarImg" | "customStarEffect"> {
  const stars = Array.from({ length: count });
  const image = ResPathUtils.getCommonTexturePath(`star/${picture}`);
  const effect = { path: "resources/spine/new_ui/ui_xingxing/ui_xingxing", action };
  return { customStarImg: stars.map(() => image), customStarEffect: stars.map(() => effect) };
}
