import { UIMgr } from "@/core/manager/UIMgr";
import { UILayerType } from "@/extension/view/ViewEnums";
import { RuneProxy } from "@/proxy/proxy/RuneProxy";
import { BagModule, BagModuleEventType } from "../bag/BagModule";
import { BAG_ITEM_TYPE, bagSelecter } from "../bag/bagSelecters";
import { RuneDataLoader } from "./RuneEntity";
import { RuneModule } from "./RuneModule";

const isWorn = (info: unknown): boolean => !!(info as RuneDataLoader).originData?.heroUuid;

bagSelecter({
  type: BAG_ITEM_TYPE.RUNE,
  desc: "符文",
  icon: "tab/common_btn_fuwen",
  getAllInfo: () =>
    Array.from(RuneModule.Ins.runeList, (rune) => RuneDataLoader.of(rune)).sort((a, b) => b.color - a.color || a.code - b.code),
  useText: (info) => (isWorn(info) ? "拆 卸" : "分 解"),
  onUseBtnClick(info) {
    const { uuid = "", originData: rune } = info as RuneDataLoader;
    if (!isWorn(info)) return void UIMgr.Ins.open("RuneReSolveView", UILayerType.View, { rune });
    RuneProxy.Ins.PutDownRuneRequest({ uuids: [uuid] }).ended(() => BagModule.Ins.dispatchEvent(BagModuleEventType.Update));
  },
  all: { text: "批量分解", run: () => void UIMgr.Ins.open("RuneAllReSolveView", UILayerType.View) },
});
