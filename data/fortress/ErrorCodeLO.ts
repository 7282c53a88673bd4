import { FAULT_TEXTS } from "@/rules/guildFortress/orders";

const texts = { 11612: "当前建筑已被您的联盟占领，无法攻击", ...FAULT_TEXTS, 402325: "您所在的联盟已经报名" };

export default Object.entries(texts).map(([code, errorStr]) => ({ code: Number(code), errorStr, showServerMsg: 1 }));
