import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { EExpType_Exp_Enum } from "@/proxy/proto/ExpProto";
import { BaseEntityParser } from "../common/entites/BaseEntityParser";
import { RegisterEntityLoader } from "../common/entites/EntityDataLoader";
import { RegisterEntityParser } from "../common/entites/EntityDataParser";
import { PropertyDataLoader } from "../wallet/CurrencyEntity";
import { PlayerModule } from "./PlayerModule";

const isPlayerExp = (code: number): boolean => code === EExpType_Exp_Enum.EExpTypePlayer;

@RegisterEntityLoader(Entity.EEntityTypeExp)
export class ExpDataLoader extends PropertyDataLoader {
  get hasNum(): number {
    return isPlayerExp(this.code) ? (PlayerModule.Ins.playerInfo?.exp ?? 0) : 0;
  }
}

/** Other experience arrives with its feature's record. */
@RegisterEntityParser(Entity.EEntityTypeExp)
export class ExpEntityParser extends BaseEntityParser {
  override handleClientReward(): void {
    const { code, num } = this.entity;
    if (isPlayerExp(code) && this.updateNumber > PlayerModule.Ins.updateDataDt) PlayerModule.Ins.addExp(num);
  }
}
