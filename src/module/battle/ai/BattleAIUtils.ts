import { HeroLO } from "@/config/hero";
import type { Dictionary } from "@/extension/basecore/Dictionary";
import { LogMgr } from "@/extension/log/LogMgr";
import { EAttrType_Battle_Enum as Attr, type EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import { type BattleCampPosType, BattleEntityType, type BattlePosConfigType } from "@/rules/battle/BattleClientDef";
import { BattleUtils } from "../utils/BattleUtils";
import { BattleEntityData } from "../vos/BattleEntityData";

export const BattleAIUtils = {
  /** Creates an entity that the client adds, such as the torch, from plain attributes. Returns undefined for an unknown hero. */
  createEntity(
    battleType: BattleType, layout: BattlePosConfigType, campPosType: BattleCampPosType, code: number, playerId: number, entityId: number,
    entityType: BattleEntityType, attr: Dictionary<Attr, number>,
  ): BattleEntityData | undefined {
    const hero = entityType === BattleEntityType.HERO ? HeroLO.get(code) : null;
    if (entityType === BattleEntityType.HERO && !hero) {
      LogMgr.log(`单位id有误:${code},请检查配置`);
      return undefined;
    }
    const life = attr.getValue(Attr.Life) || 100;
    const pos = BattleUtils.GetPosByID(entityId, layout, campPosType, { x: 0, y: 0, z: 0 });
    const entity = Object.assign(new BattleEntityData(), {
      battleType, campPosType, code, playerId, entityId, entityType, attr, life, pos,
      initPos: { ...pos },
      lifeMax: life,
      anger: attr.getValue(Attr.Anger) || 50,
      angerMax: hero?.maxEnergy ?? 100,
      camp: BattleUtils.GetCampByID(entityId),
      isFake: true,
    });
    if (!hero) return entity;
    const avatar = BattleUtils.getAvatarCfg(code, battleType);
    if (!avatar) LogMgr.logWarning("未配置外观", code, battleType);
    return Object.assign(entity, {
      heroRace: hero.race,
      model: avatar?.model ?? "",
      skinType: avatar?.type ?? 0,
      isModelMulTex: avatar?.isMulTex === 1,
      modelScale: (avatar?.size ?? 100) / 100,
    });
  },
};
