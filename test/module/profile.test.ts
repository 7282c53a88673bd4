import { expect, test, vi } from "vitest";
import { DAY } from "@/rules/serverZone";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { FrameProxy } from "@/proxy/proxy/FrameProxy";
import { PlayerInfoProxy } from "@/proxy/proxy/PlayerInfoProxy";
import { GameMgr } from "@/core/manager/GameMgr";
import { AgentMgr } from "@/core/agent/AgentMgr";
import { UIMgr } from "@/core/manager/UIMgr";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { ZoneType } from "@/core/utils/ZoneConfig";
import { ZoneUtils } from "@/core/utils/ZoneUtils";
import { AudioMgr } from "@/extension/audio/AudioMgr";
import { UILayerType } from "@/extension/view/ViewEnums";
import { avatarChoices, frameChoices, photoChoices } from "@/module/player/avatars";
import { AgentConfig } from "@/core/agent/AgentConfig";
import { HostType } from "@/core/agent/AgentEventType";
import { askHost } from "@/core/agent/askHost";
import { Outcome } from "@/extension/socket/SentRequest";
import { CommonHeroInfoDetailView } from "@/module/hero/CommonHeroInfoDetailView";
import { HeroModule } from "@/module/hero/HeroModule";
import { HeroQuickTrainSubViewType } from "@/module/hero/HeroQuickTrainView";
import { HeroArtifactModule } from "@/module/heroArtifact/HeroArtifactModule";
import { ToySlot } from "@/module/heroArtifact/ToySlot";
import { ChatModule } from "@/module/chat/ChatModule";
import type { BindPhonePanel } from "@/module/player/BindPhonePanel";
import { ChangeRoleNamePanel } from "@/module/player/ChangeRoleNamePanel";
import { BagModule } from "@/module/bag/BagModule";
import { NoticeMgr } from "@/module/notice/NoticeMgr";
import { NoticeType } from "@/module/notice/NoticeType";
import { ModifyAvatarPanel } from "@/module/player/ModifyAvatarPanel";
import { PlayerFrameModule } from "@/module/player/PlayerFrameModule";
import { PlayerModule } from "@/module/player/PlayerModule";
import { askPlatformPicture } from "@/module/player/platformPicture";
import { changeHoldings } from "../../server/Player";
import { hasHome } from "../../server/home/homes";
import { sendCode } from "../../server/web/phones";
import { onScreen, until } from "../support/client";
import { answered, holdAnswers, outcome, startGame, triggerOn, waitAndTap } from "../support/game";
import { tap } from "../support/scene";
import { openScreen } from "../support/screens";

const own = () => PlayerModule.Ins.playerInfo!;

const game = startGame("demo");

test("a player wears the heads that he owns, and no others", async () => {
  const [mine] = avatarChoices().filter(({ isGet, isUsed }) => isGet && !isUsed);
  const locked = avatarChoices().find(({ isGet }) => !isGet)!;
  for (const avatar of [mine!.picture, locked.picture, "https://example.org/a.png", `${game.server.url}/photos/1.png?1`]) {
    const asked = PlayerInfoProxy.Ins.ChangeAvatarRequest({ type: Entity.EEntityTypeHero, avatar });
    await new Promise<void>((done) => asked.whenEnded(() => done()));
  }
  await until(() => own().avatar === mine!.picture);
  await new Promise<void>((done) => PlayerInfoProxy.Ins.GetPlayerInfoRequest([() => done()]));
  expect(own().avatar).toBe(mine!.picture);
});

test("the platform's picture takes the place of the first head and of its own last one, not of a chosen one", async () => {
  const faces = "https://faces.example/";
  game.server.world.platformHost = faces;
  AgentConfig.Ins.gameConfig.ForUseWxAvatar = 1;
  const [head] = avatarChoices().filter(({ isGet }) => isGet);
  const worn: (string | undefined)[] = [];
  for (const [before, offered] of [["", "1"], [`${faces}1`, "2"], [`${game.server.url}/photos/own.png`, "3"], [head!.picture, "4"]]) {
    own().avatar = before!;
    vi.spyOn(SDKMgr.Ins.sdk, "cmd").mockImplementation((_record, done) => done?.({ avatarUrl: faces + offered }));
    const asked = vi.spyOn(PlayerInfoProxy.Ins, "ChangeAvatarRequest");
    askPlatformPicture();
    worn.push(asked.mock.lastCall?.[0]?.avatar);
    asked.mockRestore();
  }
  expect(worn).toEqual([`${faces}1`, `${faces}2`, undefined, undefined]);
  await until(() => own().avatar === `${faces}2`);
});

test("a frame is paid for, worn and taken off; gifts can't be bought", async () => {
  const [frame] = frameChoices().filter(({ isCanAct }) => isCanAct);
  const gift = frameChoices().find(({ code }) => code === 8)!;
  expect(gift.isCanAct).toBe(false);
  UIMgr.Ins.open("ModifyAvatarPanel", UILayerType.View);
  await waitAndTap("头像框", "激 活", "更 换");
  await until(() => own().frame === String(frame!.code));
  UIMgr.Ins.open("ModifyAvatarPanel", UILayerType.View);
  await waitAndTap("头像框", "卸 下");
  await until(() => own().frame === "");
});

test("frames keep their places when one is activated", async () => {
  PlayerFrameModule.Ins.updateList([{ frameId: 4 }]);
  UIMgr.Ins.open("ModifyAvatarPanel", UILayerType.View);
  await waitAndTap("头像框");
  const places = (): number[] => UIMgr.Ins.getView(ModifyAvatarPanel)!["choices"].map(({ code }) => code);
  const placesBefore = places();
  PlayerFrameModule.Ins.updateFrameReward({ frameId: 1 });
  expect(places()).toEqual(placesBefore);
});

test("where players choose a flag, those without one are pointed to it until they have looked", async () => {
  ZoneUtils.Ins.area = ZoneType.EN;
  const isLit = (): boolean => NoticeMgr.Ins.isNoticeShow(NoticeType.NationalFlagPanel);
  PlayerModule.Ins.onPlayerInfoPush({ ...own(), nationalFlag: 0 } as never);
  await until(isLit);
  UIMgr.Ins.open("ModifyNationalFlagPanel", UILayerType.View);
  await until(() => !isLit());
  PlayerModule.Ins.onPlayerInfoPush({ ...own(), nationalFlag: 0 } as never);
  expect(isLit()).toBe(false);
});

test("an avatar among the items is worn by whoever holds it", async () => {
  const items = avatarChoices().filter(({ type }) => type === Entity.EEntityTypeItem);
  const held = items.filter(({ isGet }) => isGet);
  expect([items.length > 1, held.length]).toEqual([true, 1]);
  for (const { picture: avatar } of items) PlayerInfoProxy.Ins.ChangeAvatarRequest({ type: Entity.EEntityTypeItem, avatar });
  await until(() => own().avatar === held[0]!.picture);
  expect(game.notices).toHaveLength(items.length - 1);
});

test("a frame with an end goes at its time, also from the head", async () => {
  const SNOW = 3;
  FrameProxy.Ins.ActivateFrameRequest({ frameId: SNOW });
  const snow = () => frameChoices().find(({ code }) => code === SNOW)!;
  await until(() => snow().expiredDt);
  PlayerInfoProxy.Ins.ChangeFrameRequest({ code: SNOW });
  await until(() => own().frame === String(SNOW));
  game.server.world.skipTime(8 * DAY);
  FrameProxy.Ins.GetFrameInfoRequest();
  await until(() => !snow().isGet);
  expect(own().frame).toBe("");
});

test("who looks at a frame as its time ends sees what it takes to have it again", async () => {
  const SNOW = 3;
  const { demo, server: { world } } = game;
  changeHoldings(demo, { frames: [{ frameId: SNOW, expiredDt: world.now + 2 }] });
  await outcome(FrameProxy.Ins.GetFrameInfoRequest());
  await outcome(PlayerInfoProxy.Ins.ChangeFrameRequest({ code: SNOW }));
  UIMgr.Ins.open(ModifyAvatarPanel, UILayerType.View);
  await onScreen(ModifyAvatarPanel);
  const { ui } = UIMgr.Ins.getView(ModifyAvatarPanel)!;
  ui.tabbar.setIndex(1);
  // Nothing else tells of it.
  GameMgr.Ins.stopPingSche();
  await until(() => !ui.lb_time.node.active);
  expect(ui.btn_use.string).toBe("激 活");
});

test("another player's hero shows what it wears", async () => {
  const { playerId } = own();
  const hero = HeroModule.Ins.getOnPosHerosInfo().find(({ uuid }) => [...HeroArtifactModule.Ins.getHeroArtifactList(uuid!)].length);
  // As it comes with the player's public record.
  UIMgr.Ins.open("CommonHeroInfoDetailView", UILayerType.View, { hero: { ...hero }, playerId });
  await onScreen("CommonHeroInfoDetailView");
  const { root, ui } = UIMgr.Ins.getView(CommonHeroInfoDetailView)!;
  ui.tabBar.setIndex(HeroQuickTrainSubViewType.Equip);
  await until(() => root.find("equipItem4")?.active);
  expect(root.find("toySlot")!.getComponent(ToySlot)!.data.toyInfo).toMatchObject({ heroUuid: hero!.uuid });
});

test("another player isn't said to have no homeland before the server has told how far they are", async () => {
  const { playerId } = game.server.world.players.find((player) => player !== game.demo && hasHome(player, game.server.world))!;
  const letThrough = holdAnswers();
  UIMgr.Ins.open("OtherPlayerInfoPanel", UILayerType.View, { playerId });
  await onScreen("OtherPlayerInfoPanel");
  for (const button of ["btn_visit", "btn_pet"]) triggerOn("OtherPlayerInfoPanel", button);
  expect(game.notices).toEqual(["请稍候", "请稍候"]);
  letThrough();
  await answered();
  triggerOn("OtherPlayerInfoPanel", "btn_visit");
  await onScreen("FriendHomelandMainView");
});

test("the switches for music and sounds hold at once", async () => {
  UIMgr.Ins.open("SettingPanel", UILayerType.View);
  await onScreen("SettingPanel");
  const heard = () => [AudioMgr.Ins.bgmEnabled, AudioMgr.Ins.soundEnabled];
  const before = heard();
  for (const name of ["toggle_music", "toggle_sound"]) tap(UIMgr.Ins.getView("SettingPanel")!.getElm(name)!);
  expect([before, heard()]).toEqual([[true, true], [false, false]]);
});

test("the word service decides on new names, and is asked once for each", async () => {
  const said: string[] = [];
  vi.spyOn(ChatModule.Ins, "sensitiveCheck").mockImplementation((text, done, args) => {
    said.push(text);
    void Promise.resolve().then(() => done(null, text !== "坏蛋", text, args));
  });
  UIMgr.Ins.open(ChangeRoleNamePanel, UILayerType.View);
  await onScreen(ChangeRoleNamePanel);
  const panel = UIMgr.Ins.getView(ChangeRoleNamePanel)!;
  for (const name of ["坏蛋", "好狗狗"]) {
    panel.ui.input.string = name;
    for (let i = 0; i < 2; i++) triggerOn("ChangeRoleNamePanel", "btn_confirm");
    await until(() => game.notices.length);
  }
  await until(() => own().name === "好狗狗");
  expect([said, game.notices[0]]).toEqual([["坏蛋", "好狗狗"], "存在敏感词汇，修改失败"]);
});

test("a second name isn't paid for while its button says that the first is free", async () => {
  Object.assign(game.demo.records.PlayerInfo!, { named: false });
  AgentMgr.Ins.loginGameR!.isCreated = false;
  const rename = async (name: string): Promise<ChangeRoleNamePanel> => {
    UIMgr.Ins.open(ChangeRoleNamePanel, UILayerType.View);
    await onScreen(ChangeRoleNamePanel);
    const panel = UIMgr.Ins.getView(ChangeRoleNamePanel)!;
    panel.ui.input.string = name;
    triggerOn("ChangeRoleNamePanel", "btn_confirm");
    return panel;
  };
  vi.spyOn(ChatModule.Ins, "sensitiveCheck").mockImplementation((text, done, args) => done(null, true, text, args));
  const goOn = holdAnswers();
  await rename("第一个");
  const { ui } = await rename("第二个");
  const wasFree = ui.lb_free.active;
  goOn();
  await until(() => own().name === "第一个");
  expect([wasFree, ui.lb_free.active]).toEqual([true, false]);
  triggerOn("ChangeRoleNamePanel", "btn_confirm");
  await until(() => own().name === "第二个");
});

test("a phone is bound once, by whoever has the code that it got", async () => {
  const phone = "13800138000";
  const tickets = (): number => BagModule.Ins.getItemNumByID(30000102);
  const before = tickets();
  const bind = (): Promise<Outcome> =>
    new Promise((done) => PlayerInfoProxy.Ins.SureBindPhoneSuccessRequest({ phoneNum: phone }).whenEnded(done));
  const prove = (code: string): Promise<string> =>
    new Promise((done) => askHost(HostType.GameCenter, { action: "bind_phone", playerId: own().playerId, phone, code }, done));
  await until(() => PlayerModule.Ins.hasBindPhoneQualification);
  const code = sendCode(game.server.world, phone)!;
  expect(await prove("0")).toContain("fail");
  expect(await bind()).toBe(Outcome.Refused);
  expect(await prove(code)).toContain("ok");
  expect([await bind(), await bind()]).toEqual([Outcome.Reply, Outcome.Refused]);
  await until(() => PlayerModule.Ins.hasBindPhone && tickets() > before);
  expect(PlayerModule.Ins.hasBindPhoneQualification).toBe(false);
  expect(tickets() - before).toBe(5);
});

test("a phone's code that couldn't be sent for a check isn't called wrong", async () => {
  const { world } = game.server;
  await openScreen("BindPhonePanel", until);
  const { input_name, input_phone, input_code } = UIMgr.Ins.getView<BindPhonePanel>("BindPhonePanel")!.ui;
  for (const [input, text] of [[input_name, "Rex"], [input_phone, "13800138000"], [input_code, "0"]] as const) input.string = text;
  world.faults.cut = { after: 0, times: 1 };
  for (const notice of ["请求失败，请重试", "验证码错误"]) {
    await waitAndTap("btn_bind");
    await until(() => game.notices.at(-1) === notice);
  }
});

test("the reward for a new version is had once, and its notice and its dot end with it", async () => {
  const hasDot = (): boolean => NoticeMgr.Ins.isNoticeShow(NoticeType.VerUpgrade);
  await until(() => PlayerModule.Ins.verUpgradeInfoVersion === 1 && hasDot());
  const tickets = BagModule.Ins.getItemNumByID(30000102);
  for (let i = 0; i < 2; i++) {
    await new Promise<void>((done) => PlayerInfoProxy.Ins.GetUpdateVersionRwdRequest().whenEnded(() => done()));
    UIMgr.Ins.close("CommonRewardView", true);
  }
  expect(PlayerModule.Ins.verUpgradeInfoVersion).toBe(0);
  await until(() => BagModule.Ins.getItemNumByID(30000102) === tickets + 3 && !hasDot());
});

test("an uploaded picture is offered, worn, and replaced by the next one", async () => {
  const { demo, server: { url, world } } = game;
  const cookie = `logins${new URL(url).port}=${world.accountOf(demo)!.token}`;
  const address = `${url}/photo?player=${demo.playerId}`;
  const send = (body: BodyInit): Promise<Response> => fetch(address, { method: "POST", headers: { cookie }, body });
  let pictures = 0;
  const upload = async (): Promise<string> => {
    const reply = await send(Buffer.from([0x89, 0x50, 0x4e, 0x47, ++pictures]));
    const imageUrl = `${game.server.url}/${await reply.text()}`;
    SDKMgr.Ins.jscb("upLoadPhoto", { result: "success", data: { uploadDone: 1, imageUrl } });
    return imageUrl;
  };
  UIMgr.Ins.open("ModifyAvatarPanel", UILayerType.View);
  await onScreen("ModifyAvatarPanel");
  const first = await upload();
  expect(photoChoices().at(-1)).toMatchObject({ picture: first, isUsed: false });
  PlayerInfoProxy.Ins.ChangeAvatarRequest({ avatar: first });
  await until(() => own().avatar === first);
  const { head, list } = UIMgr.Ins.getView(ModifyAvatarPanel)!.ui;
  tap(list.getItemByIndex(0)!);
  SDKMgr.Ins.jscb("upLoadPhoto", { result: "success", data: { uploading: 1 } });
  const { source: onItsWay } = head.ui.img_avatar;
  const second = await upload();
  expect([onItsWay, head.ui.img_avatar.source]).toEqual(["friend/new_ui/jy_img_jianying", second]);
  await until(() => own().avatar === second);
  UIMgr.Ins.close("ModifyAvatarPanel", true);
  // One that is ready only after the player has left takes its place when they come back.
  const third = await upload();
  UIMgr.Ins.open("ModifyAvatarPanel", UILayerType.View);
  await until(() => own().avatar === third);
  await new Promise<void>((done) => PlayerInfoProxy.Ins.GetPlayerInfoRequest([() => done()]));
  expect(own().avatar).toBe(third);
  expect([(await send(Buffer.from("no picture"))).status, (await fetch(third)).status]).toEqual([400, 200]);
  // One that is taken away leaves the choice on a head, not on the camera.
  await onScreen("ModifyAvatarPanel");
  expect(own().avatar).toBe(third);
  PlayerModule.Ins["_updatePlayerInfo"]({ ...own(), deleteAvatar: true });
  expect(UIMgr.Ins.getView(ModifyAvatarPanel)!["chosen"]!.photo).toBeUndefined();
});
