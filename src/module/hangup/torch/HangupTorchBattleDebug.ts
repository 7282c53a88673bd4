import { RefClass } from "@/extension/basecore/ClassUtils";
import { List } from "@/extension/basecore/List";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import { BattleCampPosType as Camp, BattleEntityType } from "@/rules/battle/BattleClientDef";
import type { BattleScene } from "../../battle/BattleScene";
import { BattleUtils } from "../../battle/utils/BattleUtils";
import { BattleData } from "../../battle/vos/BattleData";
import { BattleEntityData } from "../../battle/vos/BattleEntityData";
import { BattleResTypes, BattleResVo } from "../../battle/vos/BattleResVo";
import { PlayerModule } from "../../player/PlayerModule";
import { SummonerModule } from "../../summoner/SummonerModule";
import { SummonerUtils } from "../../summoner/SummonerUtils";
import { HangUpModule } from "../HangUpModule";

const BATTLE = "debug";
const IDS = { torch: 1101, dummy: 2101 };
/** Code of the dummy, which never dies. */
const DUMMY_CODE = 41000989;
const SHOT = 1000;

/** Small stage where the torch attacks a dummy, as a preview of its face. */
@RefClass
export class HangupTorchBattleDebug extends BaseComponent {
  scene: BattleScene | null = null;
  private torch = new BattleEntityData();
  private resID = 0;

  procressBattle(): void {
    this.torch = this.createCamp1();
    const entities = List.of([this.torch, ...this.createEnemy()]);
    this.scene?.setData(undefined, Object.assign(new BattleData(), { uuid: BATTLE }), new List(), entities);
  }

  /** Gives the torch a face; 0 for none. */
  wear(emoji: number): void {
    this.torch.emoji = emoji;
    // Draws the torch anew.
    this.scene?.setEntityEnable(IDS.torch, this.torch.enable);
  }

  /** Plays an attack with the named effects. Empty names stand for the plain ones. */
  attack(bulletEffect: string, hitEffect: string): void {
    const res = new BattleResVo({ entityId: IDS.dummy, sourceId: IDS.torch, skillId: SHOT, effectId: SHOT, life: 100 }, this.resID++);
    const shot = { resType: BattleResTypes.Cmd, battleUUID: BATTLE, isSham: true, cmdVo: { bulletEffect, hitEffect } };
    this.scene?.playCommand(Object.assign(res, shot));
  }

  clear(): void {
    this.scene?.clear();
  }

  private createCamp1(): BattleEntityData {
    return fighter(IDS.torch, Camp.Left, {
      entityType: BattleEntityType.TORCH,
      playerId: PlayerModule.Ins.playerId,
      code: HangUpModule.Ins.torochEnableCode,
      dermaCode: SummonerModule.Ins.info?.dermaCode ?? 0,
      emoji: HangUpModule.Ins.hangupInfo?.emoji ?? 0,
      model: SummonerUtils.getSummonerModel(),
      modelScale: SummonerUtils.getSummonerScale(),
      isModelMulTex: true,
    });
  }

  private createEnemy(): BattleEntityData[] {
    const hero = BattleUtils.getHeroCfg(DUMMY_CODE);
    if (!hero) return [];
    const looks = BattleUtils.getAvatarCfg(DUMMY_CODE, BattleType.EBattleTypeTest);
    return [
      fighter(IDS.dummy, Camp.Right, {
        playerId: 101,
        code: DUMMY_CODE,
        angerMax: hero.maxEnergy,
        heroRace: hero.race,
        model: looks?.model ?? "",
        modelScale: (looks?.size ?? 100) / 100,
        isModelMulTex: looks?.isMulTex === 1,
      }),
    ];
  }
}

function fighter(entityId: number, campPosType: Camp, more: Partial<BattleEntityData>): BattleEntityData {
  const x = campPosType === Camp.Left ? -130 : 130;
  return Object.assign(new BattleEntityData(), {
    entityId, campPosType,
    camp: BattleUtils.GetCampByID(entityId),
    direction: BattleUtils.getDirectionByID(campPosType),
    life: 100, lifeMax: 100, angerMax: 100,
    pos: { x, y: -120, z: 0 },
    initPos: { x, y: -120, z: 0 },
    ...more,
  });
}
