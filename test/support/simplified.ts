import { Converter } from "opencc-js/cn2t";
import { UIMgr } from "@/core/manager/UIMgr";
import { TextDrawable } from "@/engine/components/Label";
import type { Node } from "@/engine/Node";
import { Stage } from "@/engine/Stage";

const convert = Converter({ from: "cn", to: "tw" });

/** The common signs of Taiwan, which the first half of its character set holds. Some of them simplify others, too, such as 后. */
const pairs = Array.from({ length: 35 * 191 }, (_, i) => [0xa4 + Math.floor(i / 191), 0x40 + (i % 191)]);
const common = new Set(new TextDecoder("big5").decode(Uint8Array.from(pairs.flat())));

/** The signs of a text that only simplified Chinese has. */
export const simplifiedSigns = (text: string): string =>
  [...text].filter((sign) => !common.has(sign) && convert(sign) !== sign).join("");

const SPLASH = "SplashScreenView";

/** Developers read both, and nobody reads what stands behind the first picture. */
function isForPlayers(node: Node): boolean {
  const { name } = UIMgr.Ins.boxOf(node);
  return !name.startsWith("GM") && (name === SPLASH || !UIMgr.Ins.isOpen(SPLASH));
}

/** The texts on the screen that have such signs. */
export const simplifiedTexts = (): string[] =>
  Stage.Ins.scene!.getComponentsInChildren(TextDrawable)
    .filter(({ string, node }) => node.activeInHierarchy && simplifiedSigns(string) && isForPlayers(node))
    .map(({ string }) => string);
