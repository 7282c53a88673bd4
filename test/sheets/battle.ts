import { BuffResLO } from "@/config/battle";
import type { Node } from "@/engine/Node";
import type { NodeData } from "@/engine/Prefab";
import { BattleEntityModel } from "@/module/battle/component/BattleEntityModel";
import { BattleExpressionDyingType as Exit } from "@/module/battle/expression/BattleExpressionDyingType";
import { BattleEntityData } from "@/module/battle/vos/BattleEntityData";
import { BattleEntityType_Battle_Enum as Kind, EBuffType_Battle_Enum as Buff } from "@/proxy/proto/BattleProto";
import { BATTLE_BOSS_SCALE, BattleCampPosType, DirectionType } from "@/rules/battle/BattleClientDef";
import type { Sheet } from "../support/sheets";

const record = (settings: Partial<BattleEntityData>): BattleEntityData =>
  Object.assign(new BattleEntityData(), {
    level: 35, life: 100, lifeMax: 100, angerMax: 100, anger: 40, model: "1001", modelScale: 0.62, campPosType: BattleCampPosType.Left,
  }, settings);
const enemy = { camp: 2, campPosType: BattleCampPosType.Right, direction: DirectionType.Back, angerMax: 0 };
const buffs = (...types: Buff[]) => types.map((type, xId) => ({ xId, type, value: 0, config: BuffResLO.get(type) ?? undefined }));

const fighter = (settings: Partial<BattleEntityData>, then?: (model: BattleEntityModel) => void): [NodeData, (node: Node) => void] => [
  { size: [150, 214], children: { model: { use: "battle/prefabs/battle_entity_model", at: [0, -100] }, ui: {} } },
  (node) => {
    const model = node.find("model")!.getComponent(BattleEntityModel)!;
    model.initWithUILayer(node.find("ui")!);
    model.onEnter();
    model.setData(record({ pos: { x: 0, y: -100, z: 0 }, ...settings }));
    then?.(model);
  },
];

export default {
  stands: fighter({}),
  "hurt, full rage": fighter({ life: 30, anger: 100 }),
  shield: fighter({ life: 70, shield: 45, model: "1002" }),
  buffs: fighter({ model: "1003", buffs: buffs(Buff.AttackAdd, Buff.DefenceReducce, Buff.Shield, Buff.Benumb, Buff.Benumb) }),
  enemy: fighter({ ...enemy, model: "2003", life: 60 }),
  boss: fighter({ ...enemy, model: "2008", type: Kind.Boss, scale: BATTLE_BOSS_SCALE, life: 80 }),
  frozen: fighter({ ...enemy, model: "2002", buffs: buffs(Buff.Frozen) }),
  stealthy: fighter({ model: "1006", buffs: buffs(Buff.Stealth) }),
  ...Object.fromEntries(
    [Buff.Firing, Buff.Posioned, Buff.BloodResume, Buff.Silence, Buff.Taunt, Buff.Charm, Buff.Benumb2].map((type, i) => [
      BuffResLO.get(type)!.name,
      fighter({ model: String(1002 + i), buffs: buffs(type) }),
    ]),
  ),
  attacks: fighter({ model: "1004" }, (model) => model.playAction("gongji")),
  flashes: fighter({ model: "1005" }, (model) => model.schedule(() => model.hurt())),
  "knocked out": fighter({ ...enemy, model: "2001", life: 0, isDead: true, exitWay: Exit.FlyExit }),
  fallen: fighter({ model: "1007", life: 0, isDead: true }),
} satisfies Sheet;
