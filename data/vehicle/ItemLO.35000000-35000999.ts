import { COLOURS } from "../hero/species";
import { allVehicles, box, NEEDED, OIL, WHEEL } from "./vehicles";

const shared = { maxNum: 9999999, showInPropWarehouse: 1, ways: [3001] };

export default [
  { ...shared, id: OIL, name: "机油", icon: "vehicle/oil", color: 3, desc: "给所有载具加满，升级时使用。" },
  { ...shared, id: WHEEL, name: "备用轮胎", icon: "vehicle/wheel", color: 4, desc: "换上新轮胎，用来精炼载具。" },
  ...allVehicles.map(({ index, code, name, color, chip }) => ({
    ...shared, id: chip, name: `${name}零件`, icon: `vehicle/${index}_chip`, type: 12, useType: 2, color,
    effect: { pool: [[17, code, 1]], compoundNum: NEEDED }, desc: `集齐${NEEDED}个可组装${name}，也可用于升星。`,
  })),
  ...Object.entries(COLOURS).map(([color, name]) => ({
    ...shared, id: box(Number(color)), name: `${name}零件箱`, icon: "vehicle/box", type: 9, useType: 1, color,
    effect: allVehicles.filter((vehicle) => vehicle.color === Number(color)).map(({ chip }) => [3, chip, 1]),
    desc: `可换成任意一种${name}载具的零件。`,
  })),
];
