import { AgentConfig } from "@/core/agent/AgentConfig";
import { HostType } from "@/core/agent/AgentEventType";
import { AgentMgr } from "@/core/agent/AgentMgr";
import { PerformType } from "@/core/constant/ClientEnum";
import { GameHttp } from "@/core/http/GameHttp";
import { UIMgr } from "@/core/manager/UIMgr";
import { UnlockMgr } from "@/core/manager/UnlockMgr";
import { UserCacheMgr } from "@/core/userCache/UserCacheMgr";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { ZoneUtils } from "@/core/utils/ZoneUtils";
import { State } from "@/extension/basecore/state";
import { httpParams } from "@/extension/http/HttpMgr";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { UILayerType } from "@/extension/view/ViewEnums";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import type { LoginView } from "../login/LoginView";
import { isPopUpRecent, PopUp, secondsToCalm, whenHome } from "./homecoming";
import { openScreen } from "./openScreen";

export enum AnnouncementPanelType {
  /** The publishing channel's announcements. */
  Channel = 0,
  /** The announcements of the client's version. */
  Game = 1,
}

/** An announcement. Titles, pictures and texts belong together by index. */
export interface Announcement {
  editTime: number;
  titles: string[];
  imgs: string[];
  contents: string[];
  /** When it was fetched, in milliseconds. */
  cacheTime: number;
}

const FRESH_MILLISECONDS = 600_000;

export const isFresh = (announcement: Announcement | undefined): announcement is Announcement =>
  !!announcement && Date.now() - announcement.cacheTime < FRESH_MILLISECONDS;

/** `done` gets undefined if there is no announcement or no reply. */
export function fetchAnnouncement(type: AnnouncementPanelType, done: (announcement: Announcement | undefined) => void): void {
  const isGame = type === AnnouncementPanelType.Game;
  const edition = isGame ? { action: "get_gameVerNoticeApi", code: AgentConfig.Ins.numC } : { action: "get_yyNoticeApi" };
  const params = httpParams({ ...edition, language: ZoneUtils.Ins.languageForServers });
  GameHttp.get(HostType.GameCenter, params, (error, text) => done(error ? undefined : read(text)));
}

interface Reply {
  code?: number;
  data?: { editTime?: number; title?: string[]; img?: string[]; content?: string[] };
}

function read(text: string): Announcement | undefined {
  try {
    const { code, data } = JSON.parse(text) as Reply;
    if (code !== 200 || !data?.title?.length) return undefined;
    const { editTime, title: titles, img, content } = data;
    return { editTime: editTime ?? 0, titles, imgs: img ?? [], contents: content ?? [], cacheTime: Date.now() };
  } catch {
    return undefined;
  }
}

// What the player has seen or silenced. For the channel's announcement that is kept by account, as it comes before the player is known.

/** Keys of the edition that the player has seen, by type. */
const SEEN_KEYS = ["ChannelAnnouncement", "GameAnnouncement"] as const;

function save(type: AnnouncementPanelType, key: string, value: number): void {
  if (type === AnnouncementPanelType.Channel) UserCacheMgr.Ins.saveGlobalData(`${key}_${AgentMgr.Ins.account}`, value);
  else UserCacheMgr.Ins.saveBaseTypeData(key, value);
}

function load(type: AnnouncementPanelType, key: string): number {
  if (type === AnnouncementPanelType.Channel) return UserCacheMgr.Ins.getGlobalData<number>(`${key}_${AgentMgr.Ins.account}`) ?? 0;
  return UserCacheMgr.Ins.getBaseTypeData<number>(key) ?? 0;
}

export const isStopped = (type: AnnouncementPanelType): boolean => !!load(type, `StopAutoAnnouncement${type}`);
export const setStopped = (type: AnnouncementPanelType, value: boolean): void => save(type, `StopAutoAnnouncement${type}`, Number(value));

export const isSeen = (type: AnnouncementPanelType, { editTime }: Announcement): boolean => editTime === load(type, SEEN_KEYS[type]);
const markSeen = (type: AnnouncementPanelType, { editTime }: Announcement): void => save(type, SEEN_KEYS[type], editTime);

// Opening

/** `editTime` of the announcements opened since the login. */
const openedEditions = new State((): Partial<Record<AnnouncementPanelType, number>> => ({}));

/** Milliseconds for which an announcement that the player has seen may still open by itself. */
const REOPENING_MILLISECONDS = 60_000;

export function openAnnouncement(type: AnnouncementPanelType, announcement: Announcement): void {
  markSeen(type, announcement);
  openedEditions.value[type] = announcement.editTime;
  openScreen("AnnouncementPanel", { type });
}

/** Opens an announcement by itself, if it's due: the channel's on the login screen, others on the main screen. */
export function offerAnnouncement(type: AnnouncementPanelType, announcement: Announcement): void {
  const open = (): void => openAnnouncement(type, announcement);
  // An announcement that the player has seen opens promptly or not at all.
  const reopensUntil = isPopUpRecent() ? 0 : Date.now() + REOPENING_MILLISECONDS;
  const isWanted = (): boolean => {
    if (openedEditions.value[type] === announcement.editTime) return false;
    return Date.now() < reopensUntil || !isSeen(type, announcement);
  };
  if (!opensByItself(type, announcement) || !isWanted()) return;
  // The first minutes belong to the tutorial.
  const mayOpenAtHome = (): boolean => UnlockMgr.Ins.checkPass(Feature.Notice).allow && isWanted();
  const openAtHome = (): void => whenHome("AnnouncementPanel", () => mayOpenAtHome() && open(), PopUp.News);
  if (type === AnnouncementPanelType.Channel) openOnLoginScreen(() => isWanted() && open(), openAtHome);
  else openAtHome();
}

/** Whether an announcement opens by itself. A new edition does, even if the player has silenced the last one. */
function opensByItself(type: AnnouncementPanelType, announcement: Announcement): boolean {
  if (isStopped(type)) {
    if (isSeen(type, announcement)) return false;
    setStopped(type, false);
  }
  const isOpen = type === AnnouncementPanelType.Channel || UnlockMgr.Ins.checkPass(Feature.Notice).allow;
  // Despite its name, the switch is 1 while announcements open.
  return isOpen && SDKMgr.Ins.getPerformConfig<number>(PerformType.CloseAnnouncement, 1) === 1;
}

/** Seconds between two checks of the login screen. */
const CHECK_SECONDS = 0.3;

/** Calls `open` on the login screen once nothing covers the start button, or `later` once that screen has closed. */
function openOnLoginScreen(open: () => void, later: () => void): void {
  const login = UIMgr.Ins.getView<LoginView>("LoginView");
  if (!login) return later();
  if (login.showsStart && UIMgr.Ins.getTopView(UILayerType.View) === login && !secondsToCalm()) return open();
  TimeMgr.Ins.callLater(CHECK_SECONDS, () => openOnLoginScreen(open, later));
}
