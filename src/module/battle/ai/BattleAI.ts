import { SkillBaseLO } from "@/config/battle";
import { SummonerEmojiLO } from "@/config/summoner";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import type { Vec3 } from "@/extension/utils/PosUtils";
import type { EAttrType_Battle_Enum } from "@/proxy/proto/BattleProto";
import { Battle } from "@/rules/battle/Battle";
import { BattleAIMode } from "@/rules/battle/BattleClientDef";
import { makeSkill, plainAttr } from "@/rules/battle/Fighter";
import type { BattleUserCmdResVo, IBattleAgency, IBattleAIListener } from "@/rules/battle/IBattleAgency";
import { seedOf } from "@/rules/random";
import { ownRows } from "@/rules/rows";
import type { BattleEntityData } from "../vos/BattleEntityData";

/** Runs a battle that the client simulates, in time with the scene, and fires the player's torch. */
@RefClass
export class BattleAI extends BaseComponent implements IBattleAIListener {
  world: Battle | undefined;
  private entities: BattleEntityData[] = [];
  /** Entities of a battle that the server decides: only the scene knows who has died. */
  private shownEntities: BattleEntityData[] = [];
  private _runing = false;
  private _auto = false;
  private _timeScale = 1;
  /** Seconds between two shots of the torch. */
  private _torchInterval = 0.1;
  /** Seconds since the last tap that fired it. */
  private _torchDt = 0;
  /** Seconds since it last fired by itself. */
  private autoDt = 0;
  private _emoji = 0;
  private _bulletEffect = "";
  private _hitEffect = "";

  /** Turns automatic fire on or off. */
  autoAttack(auto: boolean): void {
    this._auto = auto;
  }

  /** Adds an entity for the next `init`. */
  addEntity(entity: BattleEntityData): void {
    this.entities.push(entity);
  }

  setTorchInterval(seconds: number): void {
    this._torchInterval = seconds;
  }

  /** Sets the torch's second skill, which it fires by itself. A torch that is fed during a battle had none before. */
  setTorchSkill(entityId: number, skillId: number): void {
    const torch = this.world?.entites.get(entityId);
    const row = SkillBaseLO.get(skillId);
    if (torch && row) torch.skillLst[1] = makeSkill(row, ownRows);
  }

  /** Gives the torch's shots the look of its emoji. */
  setEmoji(code: number): void {
    if (code === this._emoji) return;
    this._emoji = code;
    const row = code ? SummonerEmojiLO.get(code) : null;
    this._bulletEffect = row?.Bullet_effect ?? "";
    this._hitEffect = row?.Strike_effect ?? "";
  }

  init(agency: IBattleAgency, mode: BattleAIMode, uuid: string, maxRound: number): void {
    this.world = new Battle({ agency, mode, maxRound, seed: seedOf(uuid), rows: ownRows });
    const entities = this.entities.splice(0);
    this.shownEntities = mode === BattleAIMode.ONLY_TORCH ? entities : [];
    for (const entity of entities) {
      const { attr, skillLst: skills, isFake } = entity;
      // Entities that the client has made have plain attributes already.
      const plainAttrs = [...(attr ?? [])].map(([type, value]) => [type, isFake ? value : plainAttr(type, value)] as const);
      this.world.addEntity({ ...entity, attr: plainAttrs, skills });
    }
  }

  play(): void {
    this._runing = true;
  }

  stop(): void {
    this._runing = false;
  }

  /** Fires the torch where the player taps. */
  attack(touchPos: Vec3): void {
    if (this._torchDt <= this._torchInterval) return;
    this._torchDt = 0;
    const shot = this.shot({ ...touchPos });
    if (this._runing) this.world?.torch.attack(shot);
    else this.world?.torch.torchFakeAttack(shot);
  }

  resetEntityInitAttr(entityId: number, type: EAttrType_Battle_Enum, value: number): void {
    this.world?.entites.get(entityId)?.resetInitAttr(type, value);
  }

  setTimeScale(scale: number): void {
    this._timeScale = scale;
  }

  getTimeScale(): number {
    return this._timeScale;
  }

  /** Multiplies an entity's damage by a factor. */
  onSetMulDamageInfo(entityId: number, factor: number): void {
    this.world?.mulDamageConfig.set(entityId, factor);
  }

  onSkillDone(entityId: number, skillId: number): void {
    this.world?.onSkillDone(entityId, skillId);
  }

  override update(dt: number): void {
    this._torchDt += dt;
    if (!this._runing || !this.world || this.world.isEnd) return;
    for (const { isDead, entityId } of this.shownEntities) if (isDead) this.world.entites.get(entityId)!.life = 0;
    if (this._auto) this.autoDt += dt;
    while (this.autoDt >= this._torchInterval) {
      this.world.torch.attack(this.shot());
      this.autoDt -= this._torchInterval;
    }
    this.world.procress(dt * this._timeScale);
  }

  private shot(touchPos?: Vec3): BattleUserCmdResVo {
    return { touchPos, bulletEffect: this._bulletEffect, hitEffect: this._hitEffect };
  }
}
