// What the login and the main screen show comes soon: its pictures have pages, its small files come together.
import { existsSync, readFileSync } from "node:fs";
import { list } from "./files";

const SHOWN = {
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

/** The paths of prefabs and all else that they name, as do the ones that they're made of; what two screens share is the first one's. */
export function firstScreens(): [screen: string, paths: string[]][] {
  const seen = new Set<string>();
  const parts = (path: string): string[] => {
    if (seen.has(path)) return [];
    seen.add(path);
    const file = `assets/${path}.json`;
    const text = existsSync(file) ? readFileSync(file, "utf8") : "";
    return [path, ...[...text.matchAll(/"(\w+\/[^"]+)"/g)].flatMap(([, named]) => parts(named!))];
  };
  return Object.entries(SHOWN).map(([screen, paths]) => [screen, paths.flatMap(parts)]);
}
