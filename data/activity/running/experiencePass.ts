import { EExpType_Exp_Enum as Exp } from "@/proxy/proto/ExpProto";
import { universalChip } from "../../hero/species";
import { passRun } from "../passRun";

const [DIAMOND, FINE_TICKET] = [[1, 1], [3, 30000102]] as const;
const rewards = {
  exp: Exp.EExpTypeExperienceWarOrder,
  help: "<@title>战令经验\n完成每日任务，获得战令经验并升级。\n<@title>奖励\n每一级都有免费奖励。解锁进阶奖励后，立即提升5级，并可补领已达到等级的全部进阶奖励。\n<@title>兑换等级\n解锁后可用钻石兑换等级。",
  free: [3, universalChip(4), 9],
  paid: {
    usual: [[[...DIAMOND, 60]], [[3, 30000201, 6]], [[...DIAMOND, 60]], [[3, 33000002, 1]]],
    fifth: [[...FINE_TICKET, 2], [3, universalChip(5), 5]],
  },
} as const;

export default [
  passRun({ ...rewards, code: 123, entrance: 2, days: 14, after: 24, price: 68, title: "冒险战令", banner: "每日任务让你步步高升", look: ["trophy", "red"], model: "1004" }),
  passRun({ ...rewards, code: 125, entrance: 2, days: 14, after: 24, price: 68, title: "热力战令", banner: "越玩越火热", look: ["fire", "orange"], model: "1006" }),
  passRun({ ...rewards, code: 50125, entrance: 13, days: 14, after: 24, price: 68, title: "月夜战令", banner: "夜里也有惊喜", look: ["crescent-moon", "purple"], model: "1005" }),
  passRun({ ...rewards, code: 51125, entrance: 15, days: 14, after: 24, price: 68, title: "海岛战令", banner: "把阳光装进口袋", look: ["palm-tree", "teal"], model: "1003" }),
  passRun({ ...rewards, code: 54125, entrance: 17, days: 14, after: 24, price: 68, title: "星空战令", banner: "摘下最亮的星", look: ["glowing-star", "purple"], model: "1007" }),
  passRun({
    ...rewards, code: 431, entrance: 5, place: 3, isWelcome: true, days: 7, after: 11, price: 68, title: "回归战令", banner: "一周追上大家的脚步",
    help: "<@title>战令经验\n完成每日任务，获得战令经验并升级。\n<@title>奖励\n每一级都有免费奖励。解锁进阶奖励后，立即提升5级，并可补领已达到等级的全部进阶奖励。\n<@title>兑换等级\n解锁后，最后一天可用钻石兑换等级。",
    look: ["rocket", "orange"], model: "1002",
  }),
];
