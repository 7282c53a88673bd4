import { BattleModule } from "@/module/battle/BattleModule";
import * as BattleProto from "../proto/BattleProto";
import { proxy } from "../proxy";

export class BattleProxy extends proxy("Battle", BattleProto, {
  SBattleInfoPPush(battle) {
    BattleModule.Ins.receiveBattle(battle);
  },

  BattlePlayBackRResponse({ battles, clientKey }) {
    battles?.forEach((battle) => BattleModule.Ins.receiveBattle({ ...battle, clientKey }));
  },
}) {}
