import { HostState } from "@/extension/basecore/state";

/** What the host page or app shell tells the client before it starts. */
export interface LaunchRecord {
  /** The game's switches. `checkConfig` comes before `gameConfig`. */
  checkConfig?: Record<string, unknown>;
  gameConfig?: Record<string, unknown>;
  useThirdSystem?: boolean;
  clientType?: number;
  loginChannelType?: number;
  project?: string;
  /** The account server's address, which ends with "game_api". */
  HttpSerever?: string;
  /** The publisher's name for the release. Developers' tools are open to all players if it's "test", or has "master" or "stable" in it. */
  AgentCode?: string;
  /** Version of the native package. Older packages only have `version`. */
  baoNum?: string;
  version?: string;
  /** Version of code and resources. `JSVer` comes before `numR`. */
  numR?: string;
  JSVer?: string;
  /** Address of the resources in Base64. Without it, `RemoteResHost` has the plain one. */
  ResHost?: string;
  RemoteResHost?: string;
  /** The region: a `ZoneType`, in capitals. It's GAT for all other values. */
  zone?: string;
  zoneSelect?: boolean;
  /** Whether the package lacks some bundles, which load from the resources' address. */
  isSmallPkg?: boolean;
  skipSdk?: unknown;
  /** Settings of the build: the request-signing key and the client password. */
  signKey?: string;
  clientPasswd?: string;
  /** The publisher's game id where the platform login gives none. */
  defaultGameId?: string;
  /** URLs of the region's external pages. Buttons for missing ones are hidden. */
  pages?: { readonly [K in Page]?: string };
  /** Key that signs requests to the community site. */
  communityKey?: string;
  /** The publisher's game ids on the old forum. */
  forumIds?: { readonly android?: string; readonly other?: string };
}

type Page =
  | "facebook" | "line" | "lounge" | "twitter" | "vk" | "forum" | "oldForum" | "community"
  | "questionnaire" | "store" | "appStore" | "payment" | "help"
  | "kakao" | "youtube" | "fansVietnam" | "live" | "shared";

/** A record that the platform SDK takes or returns. */
// eslint-disable-next-line @typescript-eslint/no-explicit-any
export type SdkRecord = Record<string, any>;
export type SdkCallback = (answer: SdkRecord) => void;

/** The publisher's SDK on a web page. Most answers have a `result`: "success", "fail" or "cancel". */
export interface PlatformSdk {
  /** Answers with `code` 1 once the platform is ready. After another code it's called again. */
  init(options: SdkRecord, done: SdkCallback): void;
  /** Answers with the player's `openid` and a `token` for the account server, or with `err` and `errMsg`. */
  login(done: SdkCallback): void;
  loginOut?(): void;
  /** Lets the player choose another account. Answers as `login` does, without an `openid` if it's still the same. */
  goSwitchUser(done: SdkCallback): void;
  /** Takes the money for an order (`PurchaseVO`). The account server has to hear of it from the platform, not from the page. */
  purchase(order: SdkRecord, done: SdkCallback): void;
  gameReport(report: SdkRecord, done: SdkCallback): void;
  share(data: SdkRecord, done: SdkCallback): void;
  /** Does what `type` says. Unknown ones need no answer. */
  cmd(record: SdkRecord, done: SdkCallback): void;
  /** Shows an ad. A failure with `code` -1 means that the player has closed it early. */
  loadAd(request: SdkRecord, done: SdkCallback): void;
  /** Answers with `data.uploading`, then with `data.uploadDone` and the picture's `imageUrl`. */
  upLoadPhoto(done: SdkCallback): void;
  /** Answers with `result` "0" and `contentTranslated`. */
  translateContent(request: SdkRecord, done: SdkCallback): void;
  /** Set by the game, for the page to call. */
  callJS?(name: string, args: SdkRecord[]): void;
}

export interface Host {
  agent?: LaunchRecord;
  platformSdk?: PlatformSdk;
  /** The remote game configuration, where the page has fetched it already. */
  remoAgent?: { data?: Record<string, unknown> };
  /** Query parameters of the page's URL. */
  urlKV?: Record<string, string>;
  /** Loads the game's code and calls back. */
  loadMain?: (done: () => void) => void;
  /** The same for the screens that open from the main one. */
  loadScreens?: (done: () => void) => void;
  /** The same for the map editor. */
  loadMapEditor?: (done: () => void) => void;
  /**
   * Set by the page: loads it anew once its server is back. Before, it replaces error pages that the browser has kept in the code's place;
   * with `isDamaged`, also what has changed.
   */
  loadAnew?: (isDamaged?: boolean) => void;
  /** Set by the game, for browser tests: the screens that are open, and "start" while the start button shows. */
  shownScreens?: () => string[];
  /** "https:" and the like; none outside a page. */
  protocol?: string;
  /** The system's language code. */
  language?: string;
  userAgent?: string;
}

const page = (): Host => {
  const {
    agent, platformSdk, remoAgent, urlKV, loadMain, loadScreens, loadMapEditor, location, navigator,
  } = globalThis as unknown as Host & Partial<Window>;
  return {
    agent,
    platformSdk,
    remoAgent,
    urlKV: urlKV ?? Object.fromEntries(new URLSearchParams(location?.search)),
    loadMain,
    loadScreens,
    loadMapEditor,
    protocol: location?.protocol,
    language: navigator?.language,
    userAgent: navigator?.userAgent,
  };
};

const current = new HostState<Host>(page);

export const host = {
  get now(): Host {
    return current.value;
  },
  use: (value: Host): void => void (current.value = value),
  /** Whether the page's address has a parameter, also one without a value. */
  urlHas: (parameter: string): boolean => parameter in (current.value.urlKV ?? {}),
};
