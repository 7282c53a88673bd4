import { HeroDynamicModel } from "@/component/ui/HeroDynamicModel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameSpine } from "@/extension/game/GameSpine";
import { RoleSpine } from "@/extension/game/RoleSpine";
import { bind } from "@/extension/view/ResBase";
import { SummonerUtils } from "../summoner/SummonerUtils";
import { HorseModule } from "./HorseModule";

const RIDER = { x: 8, y: 65, scale: 0.6 };
/** Position and scale of vehicles that aren't placed like their rider. */
const PLACES: Record<number, { x: number; y: number; scale: number }> = {
  190030001: { x: -20, y: 73, scale: 0.9 },
  190050001: { x: 15, y: 40, scale: 1 },
};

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
    const place = PLACES[code] ?? { ...RIDER, scale: 1 };
    for (const { node } of [horseLowSpine, horseHighSpine]) {
      Object.assign(node, { x: place.x, y: place.y, scaleX: place.scale, scaleY: place.scale });
    }
    const { scale, ...at } = RIDER;
    Object.assign(summonerModuel.node, code ? { ...at, scaleX: scale, scaleY: scale } : { x: 0, y: 0, scaleX: 1, scaleY: 1 });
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
