import { HostState } from "@/extension/basecore/state";

/** What the host page or app shell tells the client before it starts. */
export interface LaunchRecord {
  checkConfig?: Record<string, unknown>;
  gameConfig?: Record<string, unknown>;
  useThirdSystem?: boolean;
  clientType?: number;
  loginChannelType?: number;
  project?: string;
  HttpSerever?: string;
  AgentCode?: string;
  baoNum?: string;
  version?: string;
  numR?: string;
  JSVer?: string;
  /** Base64. */
  ResHost?: string;
  RemoteResHost?: string;
  zone?: string;
  zoneSelect?: boolean;
  isSmallPkg?: boolean;
  skipSdk?: unknown;
  /** Settings of the build: the request-signing key and the client password. */
  signKey?: string;
  clientPasswd?: string;
  /** The publisher's game id where the platform login gives none. */
  defaultGameId?: string;
}

export interface Host {
  agent?: LaunchRecord;
  /** The remote game configuration, where the page has fetched it already. */
  remoAgent?: { data?: Record<string, unknown> };
  /** Values of the page's address. */
  urlKV?: Record<string, string>;
  /** Loads the game's code and calls back. */
  loadMain?: (done: () => void) => void;
  /** "https:" and the like; none outside a page. */
  protocol?: string;
  /** The system's language code. */
  language?: string;
  /** What the browser calls itself and its device. */
  userAgent?: string;
}

const page = (): Host => {
  const { agent, remoAgent, urlKV, loadMain, location, navigator } = globalThis as unknown as Host & Partial<Window>;
  return { agent, remoAgent, urlKV, loadMain, protocol: location?.protocol, language: navigator?.language, userAgent: navigator?.userAgent };
};

const current = new HostState<Host>(page);

export const host = {
  get now(): Host {
    return current.value;
  },
  use: (value: Host): void => void (current.value = value),
};
