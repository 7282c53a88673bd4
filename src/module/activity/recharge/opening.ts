import { ZoneType } from "@/core/utils/ZoneConfig";
import { ZoneUtils } from "@/core/utils/ZoneUtils";
import type { Node } from "@/engine/Node";
import { tween } from "@/engine/Tween";
import type { GameSpine } from "@/extension/game/GameSpine";
import { LanguageType as L } from "@/extension/language/LanguageType";
import { playerLanguage } from "@/extension/language/playerLanguage";

/** Parts of the opening animation: two models, then two lights. */
export interface OpeningParts {
  topSpine1: GameSpine;
  topSpine2: GameSpine;
  topSpine3: Node;
  topSpine4: Node;
}

const UI = "activity/new_ui/345/spine/";
/** Seconds until the lights appear, where no animation triggers them. */
const LIGHT_DELAY = 0.5;

const languages: Partial<Record<ZoneType, Partial<Record<L, string>>>> = {
  [ZoneType.SEA]: {
    [L.Chinese]: "CN", [L.English]: "EN", [L.Indonesian]: "ID", [L.Thai]: "TH", [L.ChineseTraditional]: "TW", [L.Vietnam]: "VN",
  },
  [ZoneType.EN]: {
    [L.Chinese]: "CN", [L.Germany]: "DE", [L.English_EN]: "EN", [L.Spanish]: "ES", [L.French]: "FR", [L.Portugal]: "PT", [L.Russian]: "RU",
    [L.Türkiye]: "TR",
  },
};

const skins: Partial<Record<ZoneType, string>> = { [ZoneType.KR]: "kr", [ZoneType.JA]: "ja", [ZoneType.SEA]: "sea", [ZoneType.EN]: "en" };

export const skinOfZone = (): string => skins[ZoneUtils.Ins.area] ?? "tw";

/** Plays an animation that loops from its event "xunhuan" on. */
function playLoop(spine: GameSpine, name: string): void {
  spine.setEventListener((entry, { data }) => {
    if (data.name === "xunhuan" && !entry.loop) Object.assign(entry, { animationStart: entry.trackTime, loop: true });
  });
  spine.restart(name);
}

function showLight(light: Node, delay = 0): void {
  tween(light).delay(delay).to(0.2, { opacity: 255 }).start();
}

/** Plays the region's opening animation. */
export function playOpening({ topSpine1, topSpine2, topSpine3, topSpine4 }: OpeningParts): void {
  const { area } = ZoneUtils.Ins;
  const areaLanguages = languages[area];
  if (areaLanguages) {
    const language = areaLanguages[playerLanguage()] ?? "EN";
    const name = `ui_${area}_${language}`;
    topSpine2.source = `${UI}${area.toLowerCase()}/${name}`;
    playLoop(topSpine1, area === ZoneType.SEA ? "ui_SEA_CN" : "ui_di");
    playLoop(topSpine2, name);
    return;
  }
  topSpine3.opacity = topSpine4.opacity = 0;
  if (area === ZoneType.KR || area === ZoneType.JA) {
    topSpine1.restart("ui_chuxian_02");
    topSpine2.restart("ui_chuxian_01");
    for (const light of [topSpine3, topSpine4]) showLight(light, LIGHT_DELAY);
    return;
  }
  topSpine1.setCompleteListener(() => showLight(topSpine3));
  topSpine1.restart("ui_shouchong");
}
