import { beforeEach, expect, test, vi } from "vitest";
import "@/screens";
import { ActivityImgLO } from "@/config/activity";
import { ConstLO } from "@/config/preload";
import { EntranceTimeLO, UnlockLO } from "@/config/system";
import { AgentConfig } from "@/core/agent/AgentConfig";
import { AgentMgr } from "@/core/agent/AgentMgr";
import { ACTIVITY_ENTRANCE } from "@/core/constant/ClientEnum";
import { ModuleMgr } from "@/core/manager/ModuleMgr";
import { TimerManager } from "@/core/manager/TimerManager";
import { UIMgr } from "@/core/manager/UIMgr";
import { unlockPorts, UnlockMgr } from "@/core/manager/UnlockMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { UserCacheMgr } from "@/core/userCache/UserCacheMgr";
import { SDKMgr } from "@/core/utils/SDKMgr";
import type { Node } from "@/engine/Node";
import { Prefab } from "@/engine/Prefab";
import { Stage } from "@/engine/Stage";
import { List } from "@/extension/basecore/List";
import { resetAll } from "@/extension/basecore/state";
import { GameLabel } from "@/extension/game/GameLabel";
import { ActivityModule } from "@/module/activity/ActivityModule";
import { Offers } from "@/module/activity/Offers";
import { GuildModule } from "@/module/guild/GuildModule";
import { PveEntranceConfig } from "@/module/entrance/PveEntranceConfig";
import { HANDUP_BTN_GROUP_CONFIG } from "@/module/hangup/buttonGroups";
import { HangUpButtons, MainButtonPrefabs } from "@/module/hangup/HangUpButtons";
import { HangUpModule, HangUpModuleEventType } from "@/module/hangup/HangUpModule";
import { BTN_ID, MainBtnConfig } from "@/module/main/MainBtnConfig";
import { CommonModule, CommonModuleEventType } from "@/module/common/CommonModule";
import { NoticeImg } from "@/module/notice/NoticeImg";
import { NoticeMgr } from "@/module/notice/NoticeMgr";
import { PlayerModule } from "@/module/player/PlayerModule";
import { PlayerModuleEventType } from "@/module/player/PlayerModuleEventType";
import { MODULE_Common_Enum as Feature, UnlockType_Common_Enum as UnlockType } from "@/proxy/proto/CommonProto";
import { show, step, tap } from "../support/scene";
import { fillTable } from "../support/tables";

let now: number;
let section: number;

beforeEach(() => {
  now = 1_750_000_000;
  section = 9;
  UserCacheMgr.Ins.login(1);
  vi.spyOn(TimerManager.Ins, "getServerTime").mockImplementation(() => now);
  vi.spyOn(unlockPorts, "section").mockImplementation(() => section);
  vi.spyOn(Offers.prototype, "consider").mockReturnValue();
  fillTable(
    UnlockLO,
    [Feature.Mail, Feature.Friend, Feature.WonderfulActivity].map((id) => ({ id, lockType: UnlockType.HangUpSection, condition: "[5]" })),
  );
});

function run(code: number, data: object, config?: unknown, startDt = 0): void {
  ActivityModule.Ins.updateInfo({ code, config: JSON.stringify(config), startDt, endDt: now + 99 });
  ActivityModule.Ins.setData(code, data);
}

test.each<[BTN_ID, code: number, shown: object, hidden: object, config?: unknown]>([
  [BTN_ID.FIRST_RECHARGE, 3, { rewardTargeted: "[1]" }, { rewardTargeted: "[1,2]" }, [[], []]],
  [BTN_ID.Activity345, 345, { oneisget: 1, twoisget: 1 }, { oneisget: 1, twoisget: 1, threeisget: 1 }],
  [
    BTN_ID.Activity334,
    334,
    { timeLimit: { 1: { endDt: 0 }, 2: { endDt: 2e9 } }, targeted: [1] },
    { timeLimit: { 2: { endDt: 2e9 } }, targeted: [2] },
  ],
  [BTN_ID.Activity12, 12, { tasks: [{ code: 1, targeted: 1 }, { code: "2" }] }, { tasks: {} }, [0, [[1], [2]]]],
  [BTN_ID.Activity341, 341, { targeted: [1] }, { targeted: [1, 2] }, [[1], [2]]],
])("button %i shows while activity %i has something for the player", (id, code, shown, hidden, config) => {
  const row = MainBtnConfig.BTN_CONFIG[id]!;
  expect(row.isOpenFunc()).toBe(false);
  run(code, hidden, config);
  expect(row.isOpenFunc()).toBe(false);
  run(code, shown, config);
  expect(row.isOpenFunc()).toBe(true);
  now += 100;
  expect(row.isOpenFunc()).toBe(false);
});

test("no button and no card of a mode is a dead end", () => {
  fillTable(EntranceTimeLO, [{ id: Feature.AbyssMaze, timeConfig: "[[[0,0,0],[23,59,59],[1,2,3]]]" }]);
  const answers = [vi.spyOn(UIMgr.Ins, "open").mockReturnValue({} as never), vi.spyOn(PopMgr.Ins, "show").mockReturnValue()];
  ModuleMgr.Ins.enterGame({ playerInfo: { info: {} } });
  const buttons = Object.values(MainBtnConfig.BTN_CONFIG).map((row) => [row.name, row.clickFunc] as const);
  const cards = Object.values(PveEntranceConfig.ENTRANCE_CONFIG).map((mode) => [mode.playName, mode.clickFun] as const);
  const answered = (tapped: () => void): boolean => {
    for (const answer of answers) answer.mockClear();
    tapped();
    return answers.some((answer) => answer.mock.calls.length);
  };
  for (let day = 0; day < 7; day++, now += 86400) {
    expect([...buttons, ...cards].filter(([, tapped]) => !answered(tapped)).map(([name]) => name)).toEqual([]);
  }
});

test.each([[0, true], ["", false], [1, true]])("only an empty text hides the mini-games' button: %j", (MinGame, isShown) => {
  AgentConfig.Ins.gameConfig = { MinGame };
  expect(MainBtnConfig.BTN_CONFIG[BTN_ID.MinGame]!.isOpenFunc()).toBe(isShown);
});

test("the way to a new server shows while there is one without the player that has room", () => {
  run(428, { serverOpenDt: 50 });
  const { isOpenFunc } = MainBtnConfig.BTN_CONFIG[BTN_ID.Activity428]!;
  const server = { openTime: 60, s_healthStatus: 2 };
  const offer = (...list: object[]): boolean => {
    AgentMgr.Ins.allServerData = [{ list: [server] }, { list: [server] }, { list }] as never;
    return isOpenFunc();
  };
  expect([offer({ ...server, openTime: 40 }, { ...server, playerList: {} }, { ...server, s_healthStatus: 4 }), offer(server)]).toEqual([
    false,
    true,
  ]);
});

test("the survey's address carries the player's values encoded", () => {
  const opened = vi.spyOn(SDKMgr.Ins.sdk, "openURL").mockReturnValue(true);
  vi.spyOn(AgentConfig.Ins, "agent", "get").mockReturnValue({ pages: { questionnaire: "https://example.com" } });
  PlayerModule.Ins.questionnaireIds = List.of([7]);
  PlayerModule.Ins.questionnaireGameParam = "a&b=c";
  PlayerModule.Ins.playerInfo = { name: "旺 财&level=9", level: 3 } as never;
  MainBtnConfig.BTN_CONFIG[BTN_ID.Questionnaire]!.clickFunc();
  const [address] = opened.mock.calls[0]!;
  const values = new URLSearchParams(address.split("?")[1]);
  expect(["game", "roleName", "level", "questionnaireId"].map((key) => values.get(key))).toEqual(["a&b=c", "旺 财&level=9", "3", "7"]);
});

const PARTS = {
  CommonButtonComponent: { icon: { $: "icon.GameSprite" }, label: { $: "caption.GameLabel" } },
  children: {
    icon: { GameSprite: {} },
    caption: { GameLabel: {} },
    timer: { TimerComponent: { label: { $: "time.GameLabel" } }, children: { time: { GameLabel: {} } } },
  },
};

function hub(): { buttons: HangUpButtons; scene: Node } {
  const groups = Object.keys(HANDUP_BTN_GROUP_CONFIG.value).filter((name) => name !== "RIGHT_NEW");
  const places = { RIGHT3: {}, LEFT_BOTTOM_BG: {}, btn_left_bottom: { GameButton: {} }, more_list: {} };
  const more = {
    right3Btn: { size: [40, 40], GameButton: {}, children: { arrow: {} } }, more_shade: { size: [40, 40], at: [90, 0], GameButton: {} },
  };
  const scene = show({
    children: { prefabs: { MainButtonPrefabs: {} }, ...Object.fromEntries(groups.map((name) => [name, {}])), ...places, ...more },
  });
  const prefabs = Object.values(MainBtnConfig.BTN_PREFAB_BY_TYPE).map((path) => Object.assign(new Prefab(PARTS), { _uuid: path }));
  scene.getComponentInChildren(MainButtonPrefabs)!.prefabs = prefabs;
  const buttons = new HangUpButtons();
  buttons.init(scene);
  buttons.show();
  buttons.update();
  return { buttons, scene };
}

const captions = (scene: Node, group: string): string[] =>
  scene.find(group)!.children.map((node) => node.getComponentInChildren(GameLabel)!.string);

test("buttons come and go with their features", () => {
  section = 5;
  const { buttons, scene } = hub();
  expect(captions(scene, "LEFT")).toEqual(["排行榜", "任务", "家园"]);
  section = 6;
  buttons.update();
  expect(captions(scene, "LEFT")).toEqual(["好友", "排行榜", "邮件", "任务", "家园"]);
  section = 5;
  UnlockMgr.Ins._beforeRestart();
  buttons.update();
  expect(captions(scene, "LEFT")).toEqual(["排行榜", "任务", "家园"]);
});

const levelUp = (level: number): void => {
  vi.spyOn(unlockPorts, "level").mockReturnValue(level);
  PlayerModule.Ins.dispatchEvent(PlayerModuleEventType.LevelUp);
};
const trainerUp = (roleSecLevel: number): void => PlayerModule.Ins.onPlayerInfoPush({ roleSecLevel });
const guildUp = (level: number): void => GuildModule.Ins.guildUpdate({ playerGuildDetail: { guild: { level } } });

test.each([
  ["level", UnlockType.Level, [5], levelUp],
  ["guild's level", UnlockType.GuildLevel, [5], guildUp],
  ["trainer's section", UnlockType.ServerOpenDayAndRoleSectionLevel, [1, 5], trainerUp],
])("what waits for a %s opens with it, not with the next stage", (_what, lockType, condition, reach) => {
  fillTable(UnlockLO, [{ id: Feature.Mail, lockType, condition: JSON.stringify(condition) }]);
  reach(4);
  const askOpened = vi.spyOn(ModuleMgr.Ins, "askOpened");
  HangUpModule.Ins.onEnterGame();
  const { buttons, scene } = hub();
  HangUpModule.Ins.addListener(HangUpModuleEventType.UpdateBtns, () => buttons.update());
  const isShown = (): boolean => captions(scene, "LEFT").includes("邮件");
  expect(isShown()).toBe(false);
  reach(5);
  expect([isShown(), askOpened.mock.calls.length]).toEqual([true, 1]);
});

test("however many offers and events there are, five stand in the row: the others are behind a button that tells of what waits", () => {
  const always = [BTN_ID.Activity407, BTN_ID.Activity1407, BTN_ID.Activity341, BTN_ID.Activity415, BTN_ID.ActivityLantern];
  fillTable(ConstLO, always.map((id) => ({ name: `ActivityEntrance${id}`, constValue: `["","${id}",1,0]` })));
  for (const code of [407, 1407, 415, 1019]) run(code, {});
  run(341, { targeted: [1] }, [[1], [2]]);
  run(16, { giftL: [[2, now + 100], [1, now + 100]] }, [[2], [1]]);
  const waiting = MainBtnConfig.BTN_CONFIG[BTN_ID.Activity1407]!.noticeType!;
  NoticeMgr.Ins.registerCB(waiting, () => true);
  NoticeMgr.Ins.updateNotice(waiting);
  const { scene } = hub();
  const [more, card] = [scene.find("right3Btn")!, scene.find("more_list")!];
  const dot = (): boolean => more.children.some(({ name }) => name === NoticeImg.NodeName);
  expect([scene.find("RIGHT")!.children.length, captions(scene, "RIGHT3").length, card.children.length]).toEqual([1, 4, 2]);
  expect([card.active, dot()]).toEqual([false, true]);

  tap(more);
  expect([card.active, dot()]).toEqual([true, false]);
  tap(scene.find("more_shade")!);
  expect([card.active, dot()]).toEqual([false, true]);
  tap(more);
  CommonModule.Ins.dispatchEvent(CommonModuleEventType.SwitchMainViewSubView);
  expect(card.active).toBe(false);
  NoticeMgr.Ins.removeCB(waiting);
  expect(dot()).toBe(false);
});

test("the latest events stand in the row, in the same order as always", () => {
  const ids = [
    BTN_ID.Activity407, BTN_ID.Activity1407, BTN_ID.Activity341, BTN_ID.ActivityMidAutumn, BTN_ID.Activity415, BTN_ID.ActivityLantern,
  ];
  fillTable(ConstLO, ids.map((id) => ({ name: `ActivityEntrance${id}`, constValue: `["","${id}","row"]` })));
  for (const [code, start] of [[407, 40], [1407, 10], [19, 20], [415, 5], [1019, 15]] as const) run(code, {}, undefined, start);
  run(341, { targeted: [1] }, [[1], [2]], 30);
  // What has no countdown always has a place.
  const { Activity415, ActivityMidAutumn, Activity341, Activity407 } = BTN_ID;
  expect(captions(hub().scene, "RIGHT3")).toEqual([`${Activity415}`, `${ActivityMidAutumn}`, "清凉夏日", `${Activity341}`, `${Activity407}`]);
});

test("buttons of entrances and gifts come while the game runs, and the end of one countdown takes all away that are over", () => {
  fillTable(ActivityImgLO, [
    { id: 8, entrance: ACTIVITY_ENTRANCE.COMMON2 }, { id: 25, entrance: ACTIVITY_ENTRANCE.COMMON3 },
    { id: 28, entrance: ACTIVITY_ENTRANCE.QIANCHOU }, { id: 43, entrance: ACTIVITY_ENTRANCE.FIX },
  ]);
  fillTable(ConstLO, [{ name: `ActivityEntrance${BTN_ID.FIX_ACTIVITY}`, constValue: '["","周年福利"]' }]);
  ActivityModule.Ins.onEnterGame();
  run(8, { days: 0, targeted: [] }, []);
  // It has no page.
  run(25, { due: 0 }, [1]);
  run(43, {}, []);
  const { buttons, scene } = hub();
  expect(captions(scene, "RIGHT3")).toEqual(["周年福利", "节日庆典"]);
  run(16, { giftL: [[2, now + 100]] }, [[2]]);
  run(28, {}, []);
  buttons.updateActivities();
  expect(["RIGHT", "LEFT_FIX"].map((group) => scene.find(group)!.children.length)).toEqual([1, 1]);
  HangUpModule.Ins.addListener(HangUpModuleEventType.UpdateBtns, () => buttons.update());
  now += 100;
  step(1.1);
  expect([captions(scene, "RIGHT3"), captions(scene, "RIGHT")]).toEqual([[], []]);
});

test("an activity with settings of another shape costs its own button alone", () => {
  Stage.Ins.report = () => {};
  run(415, {});
  run(341, { targeted: 5 }, 7);
  expect(captions(hub().scene, "RIGHT3")).toEqual(["存钱罐"]);
});

test("what a run adds and changes is gone after a restart", () => {
  const { BTN_CONFIG } = MainBtnConfig;
  const rows = Object.keys(BTN_CONFIG).length;
  BTN_CONFIG[BTN_ID.MAIL]!.label = "信";
  run(16, { giftL: [[2, now + 50], [1, now + 50], [3, now + 50]], targeted: [3] }, [[1], [2], [3]]);
  expect(HANDUP_BTN_GROUP_CONFIG.value.RIGHT).toEqual([BTN_ID.Activity16 + 1, BTN_ID.Activity16 + 2]);
  resetAll();
  expect([
    Object.keys(MainBtnConfig.BTN_CONFIG).length,
    MainBtnConfig.BTN_CONFIG[BTN_ID.MAIL]!.label,
    HANDUP_BTN_GROUP_CONFIG.value.RIGHT,
  ]).toEqual([rows, "邮件", []]);
});
