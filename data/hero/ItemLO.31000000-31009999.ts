import { allSpecies, COLOURS, FOSTER_ITEM, TRANSFORM_ITEM, universalChip } from "./species";

const shared = { maxNum: 9999999, showInPropWarehouse: 1 };

/** As many call a hero as a hero gives who is held already. */
const NEEDED = 30;

const chips = allSpecies.map(({ subType, name, color, isVoid, code, chip }) => ({
  ...shared, id: chip, name: `${name}碎片`, icon: `item/chip_${subType}`, type: 12, useType: 2, color,
  effect: { pool: [[4, code(isVoid ? 0 : 1), 1]], compoundNum: NEEDED },
  desc: isVoid ? `集齐${NEEDED}个可召唤${name}。` : `集齐${NEEDED}个可召唤${name}，也可用于升星。`,
}));

/** Stand in for any chip of their colour. */
const universal = Object.entries(COLOURS).map(([color, name]) => ({
  ...shared, id: universalChip(Number(color)), name: `${name}万能碎片`, icon: `item/chip_any_${color}`, type: 9, useType: 1, color,
  effect: [
    ...allSpecies.filter((one) => one.color === Number(color)).map(({ chip }) => [3, chip, 1]),
    ...(color === "6" ? [[3, FOSTER_ITEM, 1], [3, TRANSFORM_ITEM, 1]] : []),
  ],
  desc: `可换成任意一种${name}狗将的碎片。`,
}));

export default [
  ...chips,
  ...universal,
  { ...shared, id: FOSTER_ITEM, name: "潜能饼干", icon: "item/cookie", color: 6, desc: "唤醒满星狗将的潜能，用于潜能培养。" },
  { ...shared, id: TRANSFORM_ITEM, name: "改造齿轮", icon: "item/cog", color: 6, desc: "改造满星狗将的精密零件。" },
];
