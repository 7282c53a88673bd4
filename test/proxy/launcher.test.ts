import { expect, test } from "vitest";
import { type MessageClass, PBType, PFType } from "@/extension/socket/fields";
import { BufferUtils } from "@/extension/socket/BufferUtils";
import type { ProtoInfo } from "@/extension/socket/ProtoInfo";
import { SocketMgr } from "@/extension/socket/SocketMgr";
import { ModuleIds } from "@/proxy/ModuleIds";
import { ProxyLauncher } from "@/proxy/ProxyLauncher";
import { expectKept } from "../support/kept";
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

function lineOf({ module, command, name, classInfo }: ProtoInfo): string {
  const fields = Array.from(classInfo.descriptor ?? [], ([tag, { n, ft, bt, vbt, refCls }]) => {
    const [type, valueType] = [bt, vbt].map((kind) => (kind === PBType.object ? refCls!.name : PBType[kind!]));
    if (ft === PFType.Map) return ` ${tag} ${n} map(${type}, ${valueType});`;
    return ` ${tag} ${n} ${ft === PFType.Repeated ? `list(${type})` : type};`;
  });
  return `${module}.${command} ${name}:${fields.join("")}`;
}

// The local server shares the client's declarations, so nothing else tells that one has moved.
test("messages that released clients know only get new fields, after the known ones", async () => {
  new ProxyLauncher().init();
  await expectKept("test/proxy/messages.txt", Array.from(allMessages(), lineOf), "released clients misread these messages");
});
