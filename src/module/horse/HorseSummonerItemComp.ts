import { HeroDynamicModel } from "@/component/ui/HeroDynamicModel";
import type { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameSpine } from "@/extension/game/GameSpine";
import { RoleSpine } from "@/extension/game/RoleSpine";
import { bind } from "@/extension/view/ResBase";
import { SummonerUtils } from "../summoner/SummonerUtils";
import { HorseModule } from "./HorseModule";

interface Place {
  x: number;
  y: number;
  scale: number;
}

const RIDER: Place = { x: 8, y: 65, scale: 0.6 };
const ON_FOOT: Place = { x: 0, y: 0, scale: 1 };
/** Vehicles that stand elsewhere than their rider, by code. */
const VEHICLES: Record<number, Place> = {
  190030001: { x: -20, y: 73, scale: 0.9 },
  190050001: { x: 15, y: 40, scale: 1 },
};

function place(node: Node, { x, y, scale }: Place): void {
  Object.assign(node, { x, y, scaleX: scale, scaleY: scale });
}

/** The trainer in a vehicle, or on foot. */
@RefClass
export class HorseSummonerItemComp extends bind(BaseComponent<number>, {
  horseLowSpine: GameSpine,
  summonerModuel: HeroDynamicModel,
  horseHighSpine: GameSpine,
}) {
  /** A vehicle's code, 0 for none. */
  override setData(code: number): void {
    super.setData(code);
    const { horseLowSpine, summonerModuel, horseHighSpine } = this.ui;
    const vehiclePlace = VEHICLES[code] ?? { ...RIDER, scale: 1 };
    place(horseLowSpine.node, vehiclePlace);
    place(horseHighSpine.node, vehiclePlace);
    place(summonerModuel.node, code ? RIDER : ON_FOOT);
    HorseModule.Ins.updateHorseModuleByCode(code, horseLowSpine, horseHighSpine);
    this.updateSummoner();
  }

  updateSummoner(): void {
    const { summonerModuel } = this.ui;
    summonerModuel.qualityLevel = SummonerUtils.getSummonerModelQuality();
    const rider = summonerModuel.getComponent(RoleSpine)!;
    HorseModule.Ins.hideSummonerShadow(rider, this.data, true);
    summonerModuel.model = SummonerUtils.getSummonerSkinPath();
  }
}
