import { BaseModule } from "@/core/manager/BaseModule";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { UIMgr } from "@/core/manager/UIMgr";
import { ins } from "@/extension/basecore/state";
import { i18n } from "@/extension/language/i18n";
import { EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import { BattleProxy } from "@/proxy/proxy/BattleProxy";
import { requestOnce } from "../common/once";
import { openScreen, stillHere } from "../common/openScreen";
import { battleKind } from "./battleKind";
import { BattleMgr } from "./BattleMgr";
import { BattleModule } from "./BattleModule";
import { BattleReplayView } from "./view/BattleReplayView";

const REPLAY = BattleType.EBattleTypeBattleBack;

/** Plays recorded battles. */
@MVCRegister
export class BattleReplays extends BaseModule {
  static get Ins(): BattleReplays {
    return ins(BattleReplays);
  }

  /** Tells for each battle whether the player is still where its replay was last requested. */
  private readonly awaited = new Map<string, () => boolean>();

  override onEnterGame(): void {
    battleKind(REPLAY, {
      name: i18n("战斗录像"),
      openView: () => openScreen(BattleReplayView, { battleType: REPLAY }),
      closeView: () => UIMgr.Ins.close(BattleReplayView),
      startsItself: true,
    });
    BattleMgr.Ins.addListener(REPLAY, this.battleStar, this);
  }

  /** Requests a recorded battle. `battleType` is its original type. */
  play(uuid: string, battleType: BattleType): void {
    this.awaited.set(uuid, stillHere());
    // A second answer would end the replay that the first one has begun.
    requestOnce(`replay ${uuid}`, () => {
      const clientKey = BattleModule.Ins.cacheCustomParams({ battleType, isAwaited: () => this.awaited.get(uuid)!() });
      return BattleProxy.Ins.BattlePlayBackRequest({ uuids: [uuid], clientKey });
    });
  }

  /** Shows it on the original battle's background. */
  battleStar(_type: number, [uuid]: [string]): void {
    const { battleType: originalType, isAwaited } = BattleModule.Ins.getCustomParamsByBattleUUID(uuid) ?? {};
    if (isAwaited?.() === false) return BattleMgr.Ins.endBattle(uuid);
    const battle = BattleModule.Ins.getBattleByUUID(uuid);
    const config = originalType === undefined ? undefined : BattleModule.Ins.getConfig(originalType);
    if (battle && config) battle.bgPath = config.bgPath;
    BattleMgr.Ins.startBattle(REPLAY);
  }
}
