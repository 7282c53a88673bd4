import { BTN_COLOR } from "@/core/constant/ClientEnum";
import type { Rune_GameDef_S2C as Rune } from "@/proxy/proto/GameDefProto";
import type { PutDownRune_Rune_C2S } from "@/proxy/proto/RuneProto";
import { isReplyAbout } from "@/proxy/proxy";
import { RuneProxy } from "@/proxy/proxy/RuneProxy";
import { BAG_ITEM_TYPE, bagSelecter } from "../bag/bagSelecters";
import { openScreen } from "../common/openScreen";
import { HeroRuneDataLoader } from "./RuneEntity";
import { RuneModule, RuneModuleEventType } from "./RuneModule";

const isWorn = (info: unknown): boolean => !!(info as HeroRuneDataLoader).originData?.heroUuid;

/** The stack that a rune has joined, if it has just been removed. */
const joinedStack = (changed: Iterable<Rune>, uuid: string): Rune | undefined =>
  isReplyAbout<PutDownRune_Rune_C2S>({ uuids: [uuid] }) ? [...changed].find(({ num }) => num) : undefined;

bagSelecter({
  type: BAG_ITEM_TYPE.RUNE,
  desc: "符文",
  icon: "tab/common_btn_fuwen",
  getAllInfo: () =>
    Array.from(RuneModule.Ins.runeList, (rune) => HeroRuneDataLoader.of(rune)).sort((a, b) => b.color - a.color || a.code - b.code),
  listChanges: () => [
    [RuneModule.Ins, RuneModuleEventType.RuneListUpdate],
    [RuneModule.Ins, RuneModuleEventType.RunePutDownEvent, ([changed], uuid) => joinedStack(changed, uuid)?.uuid],
  ],
  useText: (info) => (isWorn(info) ? "拆 卸" : "分 解"),
  useColor: (info) => (isWorn(info) ? BTN_COLOR.SMALL_BLUE : BTN_COLOR.SMALL_YELLOW),
  onUseBtnClick(info) {
    const { uuid = "", originData: rune } = info as HeroRuneDataLoader;
    if (!isWorn(info)) return openScreen("RuneReSolveView", { rune: rune! });
    RuneProxy.Ins.PutDownRuneRequest({ uuids: [uuid] });
  },
  allAction: { text: "批量分解", run: () => openScreen("RuneAllReSolveView") },
});
