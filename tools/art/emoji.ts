import { readFileSync } from "node:fs";
import { Advice } from "../Advice";

interface Icons {
  icons: Record<string, { body: string; width?: number; height?: number }>;
  aliases: Record<string, { parent: string }>;
}

const { icons, aliases } = JSON.parse(readFileSync("node_modules/@iconify-json/fluent-emoji-flat/icons.json", "utf8")) as Icons;

function namesLike(name: string): string {
  const starts = name.split("-").filter((word) => word.length > 3).map((word) => word.slice(0, 4));
  const names = Object.keys({ ...icons, ...aliases }).filter((known) => starts.some((start) => known.includes(start)));
  return names.slice(0, 12).join(", ") || "none";
}

/** A square of night sky that some emoji contain. */
const SKY = /<path fill="#533566" d="M26[^>]*\/>/;

/** Returns the drawing of an emoji, 32 × 32. */
export function emoji(name: string): string {
  const icon = icons[name] ?? icons[aliases[name]?.parent ?? ""];
  if (!icon) throw new Advice(`there is no emoji "${name}"; like it: ${namesLike(name)}`);
  return icon.body.replace(SKY, "");
}
