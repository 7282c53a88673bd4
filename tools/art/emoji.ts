import { readFileSync } from "node:fs";

interface Icons {
  icons: Record<string, { body: string; width?: number; height?: number }>;
  aliases: Record<string, { parent: string }>;
}

const { icons, aliases } = JSON.parse(readFileSync("node_modules/@iconify-json/fluent-emoji-flat/icons.json", "utf8")) as Icons;

/** The drawing of an emoji, 32 × 32. */
export function emoji(name: string): string {
  const icon = icons[name] ?? icons[aliases[name]?.parent ?? ""];
  if (!icon) throw new Error(`no emoji ${name}`);
  return icon.body;
}
