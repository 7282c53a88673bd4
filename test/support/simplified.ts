import { Converter } from "opencc-js/cn2t";
import { UIMgr } from "@/core/manager/UIMgr";
import { TextDrawable } from "@/engine/components/Label";
import type { Node } from "@/engine/Node";
import { Stage } from "@/engine/Stage";

const convert = Converter({ from: "cn", to: "tw" });

/** The common characters of Taiwan: the first half of Big5. Some are also the simplified form of others, such as 后. */
const pairs = Array.from({ length: 35 * 191 }, (_, i) => [0xa4 + Math.floor(i / 191), 0x40 + (i % 191)]);
const common = new Set(new TextDecoder("big5").decode(Uint8Array.from(pairs.flat())));

/** Returns the characters of a text that only exist in simplified Chinese. */
export const simplifiedSigns = (text: string): string =>
  [...text].filter((sign) => !common.has(sign) && convert(sign) !== sign).join("");

const SPLASH = "SplashScreenView";

/** Whether players can read a node. Excludes developers' screens, and everything behind the splash screen. */
function isForPlayers(node: Node): boolean {
  const { name } = UIMgr.Ins.boxOf(node);
  return !name.startsWith("GM") && (name === SPLASH || !UIMgr.Ins.isOpen(SPLASH));
}

/** Returns the visible texts with simplified characters. */
export const simplifiedTexts = (): string[] =>
  Stage.Ins.scene!.getComponentsInChildren(TextDrawable)
    .filter(({ string, node }) => node.activeInHierarchy && simplifiedSigns(string) && isForPlayers(node))
    .map(({ string }) => string);
