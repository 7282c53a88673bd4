import { EAttrType_Battle_Enum as Attr } from "@/proxy/proto/BattleProto";
import type { Battle } from "./Battle";
import { BattleEntityType } from "./BattleClientDef";
import type { Fighter, SkillEffect } from "./Fighter";
import type { BattleRes, BattleUserCmdResVo, IBattleAgency } from "./IBattleAgency";
import { getHelper } from "./skillEffects";

/** The player's torch. It has no turns: it fires while the others act. */
export class Torch {
  /** Shots that are still to be fired. */
  private readonly commands: BattleUserCmdResVo[] = [];
  private lastTorchCmd: { result: BattleRes; command: BattleUserCmdResVo } | undefined;

  /** If `isSham`, its hits are only shown. */
  constructor(private readonly battle: Battle, private readonly agency: IBattleAgency, private readonly isSham: boolean) {}

  /** Fires with the battle's next step: the first skill at the tapped position, the second without one. */
  attack(command: BattleUserCmdResVo): void {
    if (this.battle.isEnd) this.torchFakeAttack(command);
    else this.commands.push(command);
  }

  /** Shows the last hit again at another position, without any effect. */
  torchFakeAttack(command: BattleUserCmdResVo): void {
    if (!this.lastTorchCmd) return;
    const touchPos = command.touchPos ?? this.lastTorchCmd.command.touchPos;
    this.agency.pushBattleCmdRes(this.lastTorchCmd.result, { ...command, touchPos }, true);
  }

  procressCmd(): void {
    if (!this.commands.length) return;
    const commands = this.commands.splice(0);
    const torch = [...this.battle.entites.values()].find(({ entityType, isAlive }) => entityType === BattleEntityType.TORCH && isAlive);
    if (!torch) return;
    for (const command of commands) {
      const skill = torch.skillLst[command.touchPos ? 0 : 1];
      for (const effect of skill?.effectLst ?? []) this.fire(torch, effect, command);
    }
  }

  private fire(torch: Fighter, effect: SkillEffect, command: BattleUserCmdResVo): void {
    const { battle, isSham } = this;
    const targets = battle.findTargets(torch, effect);
    if (!targets.length) return this.torchFakeAttack(command);
    if (isSham) {
      for (const target of targets) battle.postRes({ ...battle.newRes(target, torch, effect), value: -torch.getAttr(Attr.Atk) }, target);
    } else {
      getHelper(effect.type)?.execute(torch, effect, targets, battle);
    }
    for (const result of battle.takeResults()) {
      this.lastTorchCmd = { result, command };
      this.agency.pushBattleCmdRes(result, command, isSham);
    }
  }
}
