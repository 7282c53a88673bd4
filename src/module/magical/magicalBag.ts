import { ownRows } from "@/rules/rows";
import { isWearable } from "@/rules/treasures";
import { BAG_ITEM_TYPE, bagSelecter } from "../bag/bagSelecters";
import { openScreen } from "../common/openScreen";
import { MagicalDetailPanel } from "./MagicalDetailPanel";
import { MagicalDataLoader } from "./MagicalEntity";
import { MagicalModule, MagicalModuleEventType } from "./MagicalModule";

bagSelecter({
  type: BAG_ITEM_TYPE.MAGICAL,
  desc: "神器",
  icon: "tab/common_btn_shenqi",
  getAllInfo() {
    const loaders = MagicalModule.Ins.treasures.map(MagicalDataLoader.of);
    return loaders.sort((a, b) => b.color - a.color || b.starLevel - a.starLevel || b.level - a.level || a.code - b.code);
  },
  listChanges: () => [[MagicalModule.Ins, MagicalModuleEventType.MagicalListUpdate]],
  capacity: () => MagicalModule.Ins.capacity,
  useText: (info) => (isWearable((info as MagicalDataLoader).originData!, ownRows) ? "查看详情" : undefined),
  onUseBtnClick(info) {
    const { uuid: myMagicalUuid } = info as MagicalDataLoader;
    openScreen(MagicalDetailPanel, { myMagicalUuid, showGoWearBtn: true });
  },
});
