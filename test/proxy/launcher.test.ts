import { createHash } from "node:crypto";
import { expect, test } from "vitest";
import type { MessageClass } from "@/extension/socket/fields";
import { BufferUtils } from "@/extension/socket/BufferUtils";
import { SocketMgr } from "@/extension/socket/SocketMgr";
import { type Family, ModuleIds } from "@/proxy/ModuleIds";
import { ProxyLauncher } from "@/proxy/ProxyLauncher";
import { allMessages } from "../support/registered";

test("after the start every family is known, and so is every structure that a message nests", () => {
  new ProxyLauncher().init();
  new ProxyLauncher().init();
  for (const [family, module] of Object.entries(ModuleIds)) expect(SocketMgr.Ins.getModuleName(module)).toBe(`${family}Proxy`);

  const all = [...allMessages()];
  const declared = new Set<MessageClass>(all.map(({ cls }) => cls));
  const nested = all.flatMap(({ name, classInfo }) =>
    [...(classInfo.descriptor ?? [])].flatMap(([, { n, refCls }]) => (refCls ? [{ field: `${name}.${n}`, refCls }] : [])),
  );
  expect(nested.length).toBeGreaterThan(100);
  expect(nested.filter(({ refCls }) => !declared.has(refCls)).map(({ field }) => field)).toEqual([]);
});

test.each([
  ["PlayerInfo", 32, "OnNewDayP", undefined],
  ["PlayerInfo", 72, "GetUpdateVersionRwdR", { 1: "err", 2: "version", 3: "clientReward" }],
  ["PlayerInfo", 45, "PublicPlayerDetailInfo", { 2: "equipList", 4: "heroArtifactList", 8: "runeList", 11: "vehicleInfo" }],
  ["GameDef", 28, "BaseInfo", { 5: "avatar", 7: "level", 23: "nationalFlag" }],
  ["GameDef", 77, "Vehicle", { 3: "starLv" }],
  ["BattleDef", 12, "SBattleHorse", { 1: "entityId" }],
  ["Bag", 25, "SyncItemMoneyP", { 1: "itemList" }],
  ["Magical", 32, "UpstarReformMagicalR", { 1: "err" }],
  ["Canyon", 32, "ChooseBuffByOneKeyR", { 1: "err" }],
  ["Champion", 16, "GetPassStageInfoR", { 1: "err" }],
  ["Qualifying", 20, "ThumbsUpPlayerR", { 2: "rankThumbsUpRecordMap", 4: "clientReward" }],
  ["Friend", 88, "GetByPlayerIdInfoR", { 2: "friendList" }],
  ["Coordinate", 9, "GetRandomPlayersR", { 1: "err" }],
  ["SeasonArena", 12, "GetBattleRecordR", { 1: "err" }],
  ["Arena", 21, "GetChallengeRewardR", { 1: "err" }],
  ["Arena", 2, "ArenaPlayerInfo", { 6: "rank", 8: "avatar" }],
  ["Risk", 62, "HangUpRewardP", undefined],
  ["Wchess", 74, "AchieveLevelP", undefined],
  ["EliteArena", 37, "CoinRewardP", undefined],
  ["CanyonHero", 11, "PutHeroDownR", { 1: "err" }],
  ["Activity", 25, "GetCommonDetailInfoR", { 1: "err", 2: "info" }],
  ["Altar", 10, "AltarInfoP", undefined],
  ["Altar", 17, "ModifyColorR", { 1: "err" }],
  ["Smithy", 5, "SmithyForgeIronR", { 1: "err" }],
  ["Test", 13, "UpdateTimeByBackStageP", { 1: "serverTime" }],
  ["Test", 116, "ClearHeroBag", undefined],
  ["Test", 155, "AddAttrR", { 1: "err" }],
  ["Test", 174, "MakeTestOper", { 1: "cmd", 2: "extra" }],
  ["Test", 191, "FishingDebugFishingR", { 1: "err" }],
] as const)("%s %i is %s", (family, command, name, fields) => {
  new ProxyLauncher().init();
  const info = SocketMgr.Ins.getProtoInfo(ModuleIds[family], command)!;
  expect(info.name).toBe(name);
  expect(!!info.classInfo.descriptor).toBe(!!fields);
  for (const [tag, field] of Object.entries(fields ?? {})) expect(info.classInfo.descriptor!.getValue(Number(tag))?.n).toBe(field);
});

test("a tag that a structure leaves out is skipped", () => {
  new ProxyLauncher().init();
  const { classInfo } = SocketMgr.Ins.getProtoInfo(ModuleIds.GameDef, 28)!;
  // Field 6 (text "dog"), then field 7 (5).
  expect({ ...BufferUtils.decode(classInfo, Uint8Array.of(0x32, 3, 100, 111, 103, 0x38, 5)) }).toEqual({ level: 5 });
});

/**
 * What servers and released clients know of each family: how many messages, and a digest of their numbers, names, tags and types. The local
 * server shares the client's declarations, so nothing else tells that one has moved.
 */
const RELEASED: Partial<Record<Family, readonly [messages: number, digest: string]>> = {
  Login: [3, "4e2f0736"], LoginGame: [19, "cf4f72b3"], Activity: [25, "6a81817f"], Task: [38, "b0f34913"], PlayerInfo: [72, "44adf2a6"],
  Friend: [88, "31331470"], Hero: [51, "15af132e"], Risk: [62, "aaf38798"], GuildTranscript: [10, "6361fde2"], Chat: [21, "42467b0c"],
  Mail: [18, "9eaea697"], HangUpSystem: [33, "831347b1"], Ranking: [5, "1106b7f1"], Magical: [32, "3f783311"],
  AbyssMaze: [14, "b47b859e"], GameDef: [77, "27cdd2a3"], BattleDef: [12, "37535c1e"], Guild: [48, "09031817"], Rune: [9, "c9375030"],
  Shop: [19, "d1c7ecda"], Battle: [8, "07339182"], Canyon: [32, "20c71a75"], Fishing: [45, "b64d061e"], ServerArena: [14, "0249be4f"],
  HeroArtifact: [30, "4cbd9284"], Smithy: [5, "ef4fd46e"], GuildWar: [38, "8b0b38b4"], Test: [191, "ea82fa37"], Equip: [17, "012a2f4a"],
  AbyssLair: [10, "7cb734c4"], DailyFortress: [10, "37545dea"], ToyMaker: [7, "af657621"], Champion: [16, "009638dc"],
  TrialBoss: [7, "1db21dd5"], Qualifying: [20, "1069d94e"], Arena: [21, "750ed2c3"], Gashapon: [18, "68654c89"],
  HeroDerma: [14, "7988443e"], FishTank: [11, "3f15399d"], Decompose: [10, "e2deaec8"], SummonerDerma: [10, "a7196cbe"],
  FriendPet: [49, "965dc1ff"], Coordinate: [9, "b5a592c8"], Replacement: [9, "d896be0f"], ModuleTeam: [13, "83d08d63"],
  SeasonArena: [13, "afa89627"], HeroChallenge: [13, "2c716b30"], TeamExpedition: [76, "b7105da3"], GuildSkill: [6, "8dc21c8a"],
  Altar: [17, "2fb31c95"], Summoner: [10, "ad7126aa"], AbyssMazeHero: [14, "75877f83"], TouchGoldHand: [6, "e3d21c2b"],
  Team: [9, "0b4defc9"], Bag: [25, "44fc1259"], Unlock: [2, "b1868eab"], Wchess: [74, "dca8ae96"], ServerBoss: [9, "7a02fb08"],
  CanyonHero: [11, "965f9adf"], EliteArena: [37, "924f25e7"], CrystalTower: [5, "af93301d"], HangUpSubscriber: [4, "d0fd621e"],
  BattleFormation: [17, "85d0d665"], Nihility: [4, "540a30cb"], TransformHero: [19, "476c177f"], MiniGame: [10, "08277ee4"],
  SummonerTitle: [9, "93fe00fd"], GuildFortress: [58, "52bb477e"], EliminationArena: [40, "411df8de"], Frame: [6, "ddd1701b"],
  SubscribeMsg: [6, "6bcb4b3f"], HangUpCompetition: [30, "180efafe"], Vehicle: [15, "96e7ae90"], EndlessTower: [11, "d8d6827b"],
};

function digestOf(family: Family, messages: number): string {
  const hash = createHash("sha1");
  for (let command = 1; command <= messages; command++) {
    const { name, classInfo } = SocketMgr.Ins.getProtoInfo(ModuleIds[family], command)!;
    const fields = Array.from(classInfo.descriptor ?? [], ([tag, { ft, bt, vbt, refCls }]) => [tag, ft, bt, vbt, refCls?.name]);
    hash.update(JSON.stringify([name, fields]));
  }
  return hash.digest("hex").slice(0, 8);
}

test("no message that others know changes its number, or a field its tag or type", () => {
  new ProxyLauncher().init();
  const entries = Object.entries(RELEASED) as [Family, readonly [number, string]][];
  expect(Object.fromEntries(entries.map(([family, [messages]]) => [family, [messages, digestOf(family, messages)]]))).toEqual(RELEASED);
});
