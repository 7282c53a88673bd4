import { md5 } from "js-md5";
import { beforeEach, expect, test, vi } from "vitest";
import { UIMgr } from "@/core/manager/UIMgr";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { ZoneType } from "@/core/utils/ZoneConfig";
import { ZoneUtils } from "@/core/utils/ZoneUtils";
import { UILayerType } from "@/extension/view/ViewEnums";
import { LanguageType } from "@/extension/language/LanguageType";
import { type FriendZoneData, FriendZonePanel } from "@/module/common/FriendZonePanel";
import { PlayerModule } from "@/module/player/PlayerModule";
import { SettingModule } from "@/module/setting/SettingModule";
import { host } from "@/platform/host";
import { type WebPageOptions, webPages } from "@/platform/webPages";
import { PlayerInfoProxy } from "@/proxy/proxy/PlayerInfoProxy";
import { onScreen, until } from "../support/client";
import { startViews } from "../support/views";

const [ME, FRIEND] = [7, 9];
const NOW = 1_700_000_000;
let shown: WebPageOptions | undefined;

beforeEach(() => {
  startViews();
  shown = undefined;
  webPages.use((options) => {
    shown = options;
    return () => (shown = undefined);
  });
  host.use({ agent: { pages: { community: "https://community.test/dogs/" }, communityKey: "salt" } });
  PlayerModule.Ins.playerInfo = { playerId: ME } as never;
  vi.spyOn(Date, "now").mockReturnValue(NOW * 1000 + 999);
  vi.spyOn(PlayerInfoProxy.Ins, "GetPublicPlayerRequest").mockReturnValue(undefined as never);
});

const answer = (baseInfo: object): void => PlayerModule.Ins.onPublicPlayerInfoR({ baseInfo } as never, [0]);
const me = { playerId: ME, name: "旺 & 财=1", serverId: 3, originalServerId: 0 };
const friend = { playerId: FRIEND, name: "friend", serverId: 3, originalServerId: 2 };

async function open(data?: FriendZoneData): Promise<void> {
  UIMgr.Ins.open(FriendZonePanel, UILayerType.Post, data);
  await onScreen(FriendZonePanel);
}

test.each<[zone: ZoneType, LanguageType, FriendZoneData | undefined, platform: string, language: string, end: string]>([
  [ZoneType.GAT, LanguageType.English, undefined, "mix_tw", "tc", "&native=0&pg=community"],
  [ZoneType.EN, LanguageType.Germany, { mainPlayerId: ME }, "mix_us", "de", "&native=0&pg=user"],
  [ZoneType.EN, LanguageType.Thai, { otherPlayerId: FRIEND }, "mix_us", "en", "&o=9&os=S2&native=0&pg=otherUser"],
])("%s, language %i, %j: the page knows who visits it", async (zone, language, data, platform, code, end) => {
  vi.spyOn(ZoneUtils.Ins, "area", "get").mockReturnValue(zone);
  vi.spyOn(SettingModule.Ins, "language", "get").mockReturnValue(language);
  await open(data);
  answer({ ...friend, playerId: 1000 });
  if (data?.otherPlayerId) answer(friend);
  expect(shown).toBeUndefined();
  answer(me);
  const signature = md5(`${platform}S37${NOW}salt`).toUpperCase();
  const name = "%E6%97%BA%20%26%20%E8%B4%A2%3D1";
  const query = `p=${platform}&s=S3&r=7&n=${name}&l=${code}&t=${NOW}&f=${signature}${end}`;
  expect(shown!.address).toBe(`https://community.test/dogs/?${query}`);
});

test("the page can close the panel, and goes with it", async () => {
  vi.spyOn(ZoneUtils.Ins, "area", "get").mockReturnValue(ZoneType.JA);
  await open();
  answer(me);
  for (const message of [{ type: "close" }, "kembpyq://type=open", "kembpyq://a=1&b"]) shown!.onMessage(message);
  expect(UIMgr.Ins.isOpen(FriendZonePanel)).toBe(true);
  shown!.onMessage("kembpyq://a=1&type=close");
  expect([UIMgr.Ins.isOpen(FriendZonePanel), shown]).toEqual([false, undefined]);
});

test("a region without a community says so", async () => {
  vi.spyOn(ZoneUtils.Ins, "area", "get").mockReturnValue(ZoneType.KR);
  await open();
  answer(me);
  expect([shown, UIMgr.Ins.getView<FriendZonePanel>(FriendZonePanel)!.ui.lb_soon.active]).toEqual([undefined, true]);
});

test("the way back leaves the community also under a note", async () => {
  await open();
  UIMgr.Ins.open("TaskPopMsgView", UILayerType.Post);
  SDKMgr.Ins.androidBackBtn();
  await until(() => !UIMgr.Ins.isOpen(FriendZonePanel));
  expect(UIMgr.Ins.isOpen("TaskPopMsgView")).toBe(true);
});
