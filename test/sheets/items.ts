import { BaseItem } from "@/component/ui/item/BaseItem";
import { PlayerVSAvatar } from "@/module/player/PlayerVSAvatar";
import { RewardItem } from "@/component/ui/item/RewardItem";
import { SelectFilterItemDataComponent } from "@/component/ui/item/SelectFilterItemDataComponent";
import { SimpleItem } from "@/component/ui/item/SimpleItem";
import { BaseItemType } from "@/core/constant/ClientEnum";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import type { Node } from "@/engine/Node";
import type { NodeData } from "@/engine/Prefab";
import { BaseItemRenderData } from "@/module/common/entites/BaseItemRenderData";
import { entityPorts } from "@/module/common/entites/entities";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { ActView417Comp, type RewardCell } from "@/module/activity/ActView417Comp";
import type { Sheet } from "../support/sheets";

const item: NodeData = { use: "resources/prefabs/common/item", size: [112, 112] };
const itemOf = (node: Node): BaseItem => node.getComponent(BaseItem)!;
const common = ResPathUtils.getCommonTexturePath;

const cell = (look: Partial<BaseItemRenderData>, color = 4, settings: Partial<BaseItem> = {}): [NodeData, (node: Node) => void] => [
  item,
  (node) => {
    const { frame, textColor } = entityPorts.quality(color, BaseItemType.Normal);
    const one = Object.assign(itemOf(node), settings);
    one.renderData = Object.assign(new BaseItemRenderData(), { frame, nameColor: textColor, icon: "shuzhi/item/bone" }, look);
  },
];
const dog: Partial<BaseItemRenderData> = {
  icon: "shuzhi/head_1001",
  level: 120,
  leftType: common("profession/bz_img_zhanshi"),
  iconScale: 1,
};

const player = (isRight: boolean): [NodeData, (node: Node) => void] => [
  { use: "resources/prefabs/common/vs_avatar" },
  (node) =>
    Object.assign(node.getComponent(PlayerVSAvatar)!, {
      isRight,
      data: { name: isRight ? "旺财大将军" : "Rex", level: 88, fightCap: 1_234_567, avatar: isRight ? "head_1004" : "" },
    }),
];

const reward = (state: Partial<RewardCell>): [NodeData, (node: Node) => void] => [
  { use: "activity/prefabs/ActView417Comp" },
  (node) => (node.getComponent(ActView417Comp)!.data = { rewards: [Entity.EEntityTypeItem, 30000302, 3], ...state }),
];

export default {
  ...Object.fromEntries(
    Array.from({ length: 9 }, (_, color) => [`quality ${color}`, cell({ num: 10 ** color, icon: "shuzhi/item/gift" }, color)]),
  ),
  "stars, level, kind": cell({ ...dog, starInfo: { starLevel: 4, gap: -6 } }, 5),
  "stars of its own": cell(
    {
      ...dog,
      starInfo: {
        starLevel: 10,
        gap: -6,
        customStarImg: [common("star/common_img_dxxlan")],
        customStarEffect: [{ path: "resources/spine/new_ui/ui_xingxing/ui_xingxing", action: "ui_xiaoxing" }],
      },
    },
    6,
  ),
  "special level": cell({ ...dog, level: -1, specialLevel: 7 }, 7),
  rune: [
    item,
    (node) => {
      const one = itemOf(node);
      const data = Object.assign(new BaseItemRenderData(), {
        ...entityPorts.quality(4, 0),
        icon: "shuzhi/item/crystal_purple",
        runeLevel: 3,
      });
      one.loader = { type: Entity.EEntityTypeRune, getItemRenderData: () => data } as never;
    },
  ],
  empty: cell({ icon: "", frame: common("item_frame/common_img_wpkuang07") }, 0),
  missing: cell({ icon: "shuzhi/item/nobody_made_it" }),
  "by its record": [item, (node) => (itemOf(node).data = { type: Entity.EEntityTypeItem, code: 30000302, num: 123456 })],
  greyed: [{ ...item, GrayEffect: {} }, cell({ ...dog, num: 5 }, 5)[1]],
  "with its name": [
    { ...item, size: [112, 160] },
    cell({ name: "高级招募券", icon: "shuzhi/item/ticket_gold", num: 3 }, 5, { isShowNameLabel: true })[1],
  ],
  RewardItem: [
    { use: "resources/prefabs/common/reward_item" },
    (node) => (node.getComponent(RewardItem)!.data = { type: Entity.EEntityTypeItem, code: 30000302, num: 3 }),
  ],
  taken: [
    { use: "resources/prefabs/common/marked_item" },
    (node) =>
      (node.getComponent(SelectFilterItemDataComponent)!.data = {
        vo: { type: Entity.EEntityTypeMoney, code: 1, num: 200 },
        choseSource: common("common/common_img_wancheng"),
        chosen: true,
        setBlack: true,
      }),
  ],
  "of an activity": reward({}),
  "to take": reward({ isEffect: true }),
  "was taken": reward({ isReceive: true, isGray: true }),
  SimpleItem: [
    { use: "resources/prefabs/common/simple_item" },
    (node) => (node.getComponent(SimpleItem)!.data = { type: Entity.EEntityTypeMoney, code: 2, num: 2_500_000 }),
  ],
  PlayerVSAvatar: player(false),
  "at the right": player(true),
} satisfies Sheet;
