import { PopMgr } from "@/core/popMessage/PopMgr";
import { i18n } from "@/extension/language/i18n";
import { BattleFormationModule } from "@/module/battleFormation/BattleFormationModule";
import { BattleFormationProxyCallEnum } from "@/module/battleFormation/BattleFormationTypes";
import * as BattleFormationProto from "../proto/BattleFormationProto";
import { proxy } from "../proxy";

export class BattleFormationProxy extends proxy("BattleFormation", BattleFormationProto, {
  GetBattleFormationInfoRResponse({ teamList, moduleList }) {
    BattleFormationModule.Ins.updateAll(teamList, moduleList);
  },

  BattleFormationInfoPPush({ teamList }) {
    BattleFormationModule.Ins.updateAll(teamList);
  },

  ModifyBattleFormationTeamRResponse({ battleFormationInfo }, [options]) {
    BattleFormationModule.Ins.updateTeamFormationInfo(battleFormationInfo);
    if (options?.source === BattleFormationProxyCallEnum.MapPutOn) PopMgr.Ins.show(i18n("等级共享成功"));
  },

  PutHeroOnByOneKeyRResponse: ({ battleFormationInfo }) => BattleFormationModule.Ins.updateTeamFormationInfo(battleFormationInfo),

  ChooseBattleFormationTeamRResponse({ moduleInfo }) {
    if (moduleInfo) BattleFormationModule.Ins.updateAll([], [moduleInfo]);
  },

  ModuleInfoPPush({ moduleList }) {
    BattleFormationModule.Ins.updateAll([], moduleList);
  },
}) {}
