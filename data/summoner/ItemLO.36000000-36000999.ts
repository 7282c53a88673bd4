import { HANGER, invitation, MEDAL } from "./items";

const shared = { maxNum: 9999999, showInPropWarehouse: 1 };

export default [
  { ...shared, id: MEDAL, name: "荣誉奖章", icon: "item/medal_gold", color: 5, ways: [10830, 3001], desc: "首领的敬意，用来激活训练师的称号。" },
  { ...shared, id: HANGER, name: "时装衣架", icon: "item/hanger", color: 5, ways: [3001], desc: "挂上它，衣柜里就多一套新装。" },
  { ...shared, id: invitation(4), name: "擂台请柬", icon: "item/tower_badge", color: 4, ways: [3001], effect: [12, 4], desc: "凭它可获得称号“擂台常客”7天。" },
  { ...shared, id: invitation(6), name: "新星请柬", icon: "item/boss_badge", color: 5, ways: [3001], effect: [12, 6], desc: "凭它可获得称号“火热新星”15天。" },
];
