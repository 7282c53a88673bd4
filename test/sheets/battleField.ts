import type { Node } from "@/engine/Node";
import { List } from "@/extension/basecore/List";
import { BattleHUD } from "@/module/battle/component/BattleHUD";
import { BattleUtils } from "@/module/battle/utils/BattleUtils";
import { BattleData } from "@/module/battle/vos/BattleData";
import { BattleEntityData } from "@/module/battle/vos/BattleEntityData";
import { EBuffType_Battle_Enum as Buff, EEffectStatus_Battle_Enum as Status } from "@/proxy/proto/BattleProto";
import { AI_TORCH_ENTITY_ID, BattleCampPosType, BattlePosConfigType } from "@/rules/battle/BattleClientDef";
import type { Sheet } from "../support/sheets";

/** Five against five, in the slots of the idle battle. */
function team(camp: 1 | 2, models: string[]): BattleEntityData[] {
  const campPosType = camp === 1 ? BattleCampPosType.Left : BattleCampPosType.Right;
  return models.map((model, i) => {
    const entityId = camp * 1000 + 101 + i;
    const pos = BattleUtils.GetPosByID(entityId, BattlePosConfigType.Hangup, campPosType);
    return Object.assign(new BattleEntityData(), {
      entityId, camp, campPosType, model, pos, initPos: pos, modelScale: 0.62, level: 30 + i, life: 100 - i * 17, lifeMax: 100,
      angerMax: camp === 1 ? 100 : 0, anger: i * 25, direction: BattleUtils.getDirectionByID(campPosType),
    });
  });
}

export default {
  "five against five": [
    { size: [700, 1180], clips: true, children: { hud: { use: "battle/prefabs/battle_hud" } } },
    (node: Node) => {
      const hud = node.find("hud")!.getComponent(BattleHUD)!;
      hud.updateData(Object.assign(new BattleData(), { uuid: "sheet", bgPath: "shuzhi/background/chapter_1" }));
      const [heroes, enemies] = [["1004", "1001", "1003", "1007", "1005"], ["2003", "2001", "2002", "XG_01", "2004"]];
      hud.updateEntities(List.of([...team(1, heroes), ...team(2, enemies)]));
      const [effectId, skillId] = [1, 7];
      hud.startRecordHit(1101, skillId);
      let key = 0;
      const hit = (target: number, source: number, value: number, status = 0, buff = 0): void =>
        hud.addDamage(key++, source, target, effectId, skillId, value, status, buff);
      const crit = 1 << Status.Crit;
      hud.schedule(() => {
        hit(2101, 1101, -1234);
        hit(2102, 1101, -3456, crit);
        hit(2103, AI_TORCH_ENTITY_ID, -45);
        hit(2104, 1101, -99, 0, Buff.Posioned);
        hit(2105, 1101, 0, 1 << Status.Miss);
        hit(1101, 2101, -780);
        hit(1102, 2101, 460);
        hit(1103, 2101, 0, 0, Buff.AttackAdd);
        hit(1104, 2101, 0, 0, Buff.Benumb);
        hit(1105, 2101, -1580, crit);
      }, 0.35);
    },
  ],
} satisfies Sheet;
