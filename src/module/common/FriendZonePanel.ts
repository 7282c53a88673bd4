import { md5 } from "js-md5";
import { AgentConfig } from "@/core/agent/AgentConfig";
import { ZoneType } from "@/core/utils/ZoneConfig";
import { ZoneUtils } from "@/core/utils/ZoneUtils";
import { BasePanel } from "@/core/view/BasePanel";
import { WebView } from "@/engine/components/WebView";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { LanguageType as L } from "@/extension/language/LanguageType";
import { bind } from "@/extension/view/ResBase";
import { shell } from "@/platform/shell";
import type { BaseInfo_GameDef_S2C as BaseInfo } from "@/proxy/proto/GameDefProto";
import type { PublicPlayerInfo_PlayerInfo_S2C } from "@/proxy/proto/PlayerInfoProto";
import { PlayerModule } from "../player/PlayerModule";
import { PlayerModuleEventType } from "../player/PlayerModuleEventType";
import { SettingModule } from "../setting/SettingModule";

interface Site {
  platform: string;
  languages: { readonly [language: number]: string };
  /** Used for all other languages. */
  language: string;
}

const SITES: { readonly [K in ZoneType]?: Site } = {
  [ZoneType.GAT]: { platform: "mix_tw", languages: {}, language: "tc" },
  [ZoneType.JA]: { platform: "mix_jp", languages: {}, language: "jp" },
  [ZoneType.EN]: {
    platform: "mix_us",
    languages: {
      [L.Chinese]: "cn", [L.Germany]: "de", [L.Spanish]: "es", [L.French]: "fr", [L.Portugal]: "pt", [L.Russian]: "ru",
      [L.Türkiye]: "tk",
    },
    language: "en",
  },
};

const SCHEME = "kembpyq://";

export interface FriendZoneData {
  /** The player whose page is shown; with `otherPlayerId`, who visits that page. By default the player of this client. */
  mainPlayerId?: number;
  /** The player whose page is visited. */
  otherPlayerId?: number;
}

const serverTag = ({ originalServerId, serverId }: BaseInfo): string => `S${originalServerId || serverId}`;

function pageName({ mainPlayerId, otherPlayerId }: FriendZoneData): string {
  if (otherPlayerId) return "otherUser";
  return mainPlayerId ? "user" : "community";
}

/** Returns the address of a page on the region's community site. The signature identifies the visitor. */
function pageAddress({ mainPlayerId, otherPlayerId }: FriendZoneData, main: BaseInfo, other?: BaseInfo): string | undefined {
  const { pages, communityKey = "" } = AgentConfig.Ins.agent ?? {};
  const site = SITES[ZoneUtils.Ins.area];
  if (!site || !pages?.community) return undefined;
  const server = serverTag(main);
  const time = Math.floor(Date.now() / 1000);
  const query = {
    p: site.platform,
    s: server,
    r: main.playerId,
    n: encodeURIComponent(main.name ?? ""),
    l: site.languages[SettingModule.Ins.language] ?? site.language,
    t: time,
    f: md5(`${site.platform}${server}${main.playerId}${time}${communityKey}`).toUpperCase(),
    ...(other && { o: other.playerId, os: serverTag(other) }),
    native: shell.now ? 1 : 0,
    pg: pageName({ mainPlayerId, otherPlayerId }),
  };
  return `${pages.community}?${Object.entries(query).map(([key, value]) => `${key}=${value}`).join("&")}`;
}

/** The players' community: all of it, or the page of one player. */
@RefClass
export class FriendZonePanel extends bind(BasePanel, { frame: WebView, lb_soon: Node }) {
  override skinName = "resources/prefabs/view/friendZone/friendZoneView";
  override useDefaultAnimation = false;
  private shown: FriendZoneData = {};
  private readonly players = new Map<number, BaseInfo>();

  private get playerIds(): number[] {
    const { mainPlayerId = PlayerModule.Ins.playerId, otherPlayerId } = this.shown;
    return otherPlayerId ? [mainPlayerId, otherPlayerId] : [mainPlayerId];
  }

  override addEvents(): void {
    this.listen(PlayerModule.Ins, PlayerModuleEventType.onPublicPlayerInfoR, (_event, [player]) => this.onPlayer(player));
  }

  override updateView(data: FriendZoneData = {}): void {
    this.shown = data;
    this.players.clear();
    this.ui.lb_soon.active = false;
    this.ui.frame.close();
    for (const id of this.playerIds) PlayerModule.Ins.getPublicPlayerData(id);
  }

  override perClose(): void {
    this.ui.frame.close();
  }

  private onPlayer({ baseInfo }: PublicPlayerInfo_PlayerInfo_S2C): void {
    const { frame, lb_soon } = this.ui;
    if (!baseInfo || frame.isOpen) return;
    this.players.set(baseInfo.playerId!, baseInfo);
    const [main, other] = this.playerIds.map((id) => this.players.get(id));
    if (!main || (this.shown.otherPlayerId && !other)) return;
    const address = pageAddress(this.shown, main, other);
    lb_soon.active = !address;
    if (address) frame.open(address, (message) => this.onMessage(message));
  }

  private onMessage(message: unknown): void {
    if (typeof message !== "string") return;
    const parameters = message.replace(SCHEME, "").split("&");
    if (parameters.includes("type=close")) this.close();
  }
}
