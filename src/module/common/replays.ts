import { UIMgr } from "@/core/manager/UIMgr";
import type { EventArgs } from "@/extension/eventListener/Listener";
import { i18n } from "@/extension/language/i18n";
import { EBattleType_Battle_Enum as BattleType } from "@/proxy/proto/BattleProto";
import { BattleMgr } from "../battle/BattleMgr";
import { BattleModule } from "../battle/BattleModule";
import { BattleModuleConfig } from "../battle/vos/BattleModuleConfig";
import { openScreen } from "./openScreen";

const REPLAY = BattleType.EBattleTypeBattleBack;

export function registerReplays(): void {
  const config = new BattleModuleConfig();
  Object.assign(config, {
    name: i18n("战斗录像"),
    isModal: true,
    openView: () => openScreen("BattleReplayView"),
    closeView: () => UIMgr.Ins.close("BattleReplayView"),
  });
  BattleModule.Ins.setConfig(REPLAY, config);
}

/** A recorded battle is there: it is shown before the background of the mode that it was fought in. */
export function startReplay([uuid]: EventArgs): void {
  const battle = BattleModule.Ins.getBattleByUUID(uuid as string);
  const params = BattleModule.Ins.getCustomParamsByBattleUUID(uuid as string);
  const config = params?.battleType !== undefined && BattleModule.Ins.getConfig(params.battleType);
  if (battle && config) battle.bgPath = config.bgPath;
  BattleMgr.Ins.startBattle(REPLAY);
}
