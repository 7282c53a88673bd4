import { AudioConfig } from "@/extension/audio/AudioConfig";
import { AudioMgr } from "@/extension/audio/AudioMgr";
import { HeroEquipModule } from "@/module/heroEquip/HeroEquipModule";
import type { Equip_GameDef_S2C } from "../proto/GameDefProto";
import * as EquipProto from "../proto/EquipProto";
import { proxy } from "../proxy";

interface News {
  equipList?: Iterable<Equip_GameDef_S2C>;
}

const change = ({ equipList }: News): void => HeroEquipModule.Ins.update(equipList);

function raised(reply: News): void {
  AudioMgr.Ins.playSound(AudioConfig.UI_Equip);
  change(reply);
}

export class EquipProxy extends proxy("Equip", EquipProto, {
  GetEquipInfoRResponse: change,
  EquipUpGradeRResponse: raised,
  EquipUpSectionRResponse: raised,
  EquipOneKeyUpGradeRResponse: raised,
  RollBackEquipRResponse: change,
  OneKeyRollBackEquipRResponse: change,
  EquipInfoPPush: change,
}) {}
