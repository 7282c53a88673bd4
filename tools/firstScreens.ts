// Assets of the login and the main screen. Their pictures have separate pages, and their small files are packed together.
import { existsSync, readFileSync } from "node:fs";
import { list } from "./files";

const START_PREFABS = {
  login: [
    ...list("assets/login/prefabs").map((file) => file.slice("assets/".length, -".json".length)), "resources/prefabs/view/pop/popMsgView",
  ],
  main: [
    "main/prefabs/mainView", "main/prefabs/powerSavePanel", "main/prefabs/netRecontentView", "guide/prefabs/open/guide_open_view",
    "hangup/prefabs/hangUpView", "hangup/prefabs/view/mainButton", "hangup/prefabs/view/mainButton2",
    "chat/prefabs/view/guildChatView", "battle/prefabs/view/battle_view", "battle/prefabs/view/battle_controls",
    "battle/prefabs/battle_hud", "battle/prefabs/battle_entity_model", "shuzhi/item/gold", "shuzhi/item/diamond", "shuzhi/head_1001",
  ],
};

/** Returns the asset paths that each screen's prefabs refer to, directly or through others. The first screen has what both share. */
export function firstScreens(): { screen: string; paths: string[] }[] {
  const visited = new Set<string>();
  const withReferences = (path: string): string[] => {
    if (visited.has(path)) return [];
    visited.add(path);
    const file = `assets/${path}.json`;
    const text = existsSync(file) ? readFileSync(file, "utf8") : "";
    const references = Array.from(text.matchAll(/"(?<path>\w+\/[^"]+)"/g), ({ groups }) => groups!.path!);
    return [path, ...references.flatMap(withReferences)];
  };
  return Object.entries(START_PREFABS).map(([screen, prefabs]) => ({ screen, paths: prefabs.flatMap(withReferences) }));
}
