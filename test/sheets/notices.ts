import { PopMgr } from "@/core/popMessage/PopMgr";
import { TooltipMgr } from "@/core/tooltip/TooltipMgr";
import type { NodeData } from "@/engine/Prefab";
import type { Sheet } from "../support/sheets";

const backdrop = (child: NodeData): NodeData => ({
  size: [330, 300],
  children: {
    shade: {
      size: [330, 300],
      color: "#000000",
      opacity: 178,
      GameSprite: { fit: true, source: "resources/ui/common_unpack/bg/white_rect" },
    },
    dialog: { scale: 0.5, ...child },
  },
});

export default {
  "notices, a reward, and one in the middle": [
    { size: [680, 690] },
    () => {
      PopMgr.Ins.addRewardMsg({ name: "肉骨头", icon: "shuzhi/item/bone", num: 20 });
      PopMgr.Ins.show("挑战次数不足");
      PopMgr.Ins.show("服务器繁忙，请稍后再试");
      PopMgr.Ins.addMidMsg("登录成功，欢迎回来");
    },
  ],
  "a dialog on its backdrop": backdrop({
    use: "resources/prefabs/view/common/commonTipsDialog",
    set: {
      lb_title: { GameLabel: { string: "提 示" } },
      lb_text: { GameLabel: { string: "检测到客户端更新" } },
      btn_cancle: { CommonButtonComponent: { string: "取 消", style: "BLUE" } },
      btn_confirm: { CommonButtonComponent: { string: "确 定" } },
    },
  }),
  "a tip": [
    { size: [300, 150], children: { bone: { at: [0, -30], size: [90, 90], GameSprite: { fit: true, source: "shuzhi/item/bone" } } } },
    (node) => TooltipMgr.Ins.show({ title: "肉骨头", text: "狗狗最爱的点心，吃了会长经验。", target: node.find("bone")! }),
  ],
} satisfies Sheet;
