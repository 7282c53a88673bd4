import { AudioConfig } from "@/extension/audio/AudioConfig";
import { AudioMgr } from "@/extension/audio/AudioMgr";
import type { EventArgs } from "@/extension/eventListener/Listener";
import { type Answer } from "@/module/common/entites/EntityDataParser";
import { HeroEquipModule } from "@/module/heroEquip/HeroEquipModule";
import type { Equip_GameDef_S2C } from "../proto/GameDefProto";
import * as EquipProto from "../proto/EquipProto";
import { answer, proxy } from "../proxy";

/** Who waits for the reply finds the pieces as they are now. */
function change(reply: Answer & { equipList?: Iterable<Equip_GameDef_S2C> }, args: EventArgs): void {
  HeroEquipModule.Ins.update(reply.equipList);
  answer(reply, args);
}

function raised(reply: Parameters<typeof change>[0], args: EventArgs): void {
  AudioMgr.Ins.playSound(AudioConfig.UI_Equip);
  change(reply, args);
}

export class EquipProxy extends proxy("Equip", EquipProto, {
  GetEquipInfoRResponse: change,
  EquipUpGradeRResponse: raised,
  EquipUpSectionRResponse: raised,
  EquipOneKeyUpGradeRResponse: raised,
  RollBackEquipRResponse: change,
  OneKeyRollBackEquipRResponse: change,

  EquipInfoPPush({ equipList }) {
    HeroEquipModule.Ins.update(equipList);
  },
}) {}
