import { AudioConfig } from "@/extension/audio/AudioConfig";
import { AudioMgr } from "@/extension/audio/AudioMgr";
import { HeroEquipModule } from "@/module/heroEquip/HeroEquipModule";
import type { Equip_GameDef_S2C } from "../proto/GameDefProto";
import * as EquipProto from "../proto/EquipProto";
import { proxy } from "../proxy";

interface EquipReply {
  equipList?: Iterable<Equip_GameDef_S2C>;
}

const update = ({ equipList }: EquipReply): void => HeroEquipModule.Ins.update(equipList);

function onUpgraded(reply: EquipReply): void {
  AudioMgr.Ins.playSound(AudioConfig.UI_Equip);
  update(reply);
}

export class EquipProxy extends proxy("Equip", EquipProto, {
  GetEquipInfoRResponse: update,
  EquipUpGradeRResponse: onUpgraded,
  EquipUpSectionRResponse: onUpgraded,
  EquipOneKeyUpGradeRResponse: onUpgraded,
  RollBackEquipRResponse: update,
  OneKeyRollBackEquipRResponse: update,
  EquipInfoPPush: update,
}) {}
