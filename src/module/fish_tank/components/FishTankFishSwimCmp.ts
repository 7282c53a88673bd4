import { FishLO } from "@/config/fishing";
import { Node } from "@/engine/Node";
import { Prefab } from "@/engine/Prefab";
import type { Tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { List } from "@/extension/basecore/List";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { LogMgr } from "@/extension/log/LogMgr";
import { ResourceManager } from "@/extension/resources/ResourceManager";
import { RandomUtils } from "@/extension/utils/RandomUtils";
import { bind } from "@/extension/view/ResBase";
import type { Fish_GameDef_S2C as Fish } from "@/proxy/proto/GameDefProto";
import { FishModelComponent } from "../../fishing/component/FishModelComponent";
import { FishTankModule } from "../FishTankModule";
import type { FishTankFishSwimCmpVo } from "../vos/FishTankFishSwimCmpVo";

const colorOf = ({ code = 0 }: Fish): number => FishLO.get(code)?.color ?? 0;

/** Swimming fish, of a hero's tank or from a given list. */
@RefClass
export class FishTankFishSwimCmp extends bind(BaseComponent<FishTankFishSwimCmpVo>, { fish_tank_gp: Node }) {
  /** Maximum number of visible fish. */
  FishNum = 4;
  readonly FishScaleDefault = 0.36;
  readonly tweentList = new List<Tween<Node>>();
  readonly fishObjectList = new List<Node>();
  private loadId = 0;

  /** Several changes in a frame cause only one load. */
  override setData(data: FishTankFishSwimCmpVo): void {
    super.setData(data);
    this.scheduleOnce(this.load);
  }

  override onDisable(): void {
    this.unschedule(this.load);
    this.clear();
  }

  private clear(): void {
    ResourceManager.sInstance.stopLoad(this.loadId);
    this.loadId = 0;
    for (const swimming of this.tweentList) swimming.stop();
    for (const fish of this.fishObjectList) fish.destroy();
    this.tweentList.clear();
    this.fishObjectList.clear();
  }

  private load(): void {
    this.clear();
    this.loadId = ResourceManager.sInstance.load("fishing/prefabs/fishModel", Prefab, (error, prefab) => {
      this.loadId = 0;
      if (prefab) for (const fish of this.choose()) this.add(prefab, fish);
      else LogMgr.logError("FishModel加载失败", error);
    });
  }

  /** Picks one fish of each type before a second of any, plain ones first. */
  private choose(): Fish[] {
    const groups = this.groups().map((group) => [...group].sort((a, b) => colorOf(b) - colorOf(a)));
    const chosen: Fish[] = [];
    while (chosen.length < this.FishNum && groups.some(({ length }) => length)) {
      for (const group of groups) if (group.length && chosen.length < this.FishNum) chosen.push(group.pop()!);
    }
    return chosen;
  }

  private groups(): Fish[][] {
    const { heroUuid = "", showFish } = this.data;
    if (showFish) return [...showFish.getValues()].map((group) => [...group.getValues()]);
    const groups = new Map<number, Fish[]>();
    for (const fish of FishTankModule.Ins.getFishByHeroUuid(heroUuid)) {
      const type = FishLO.get(fish.code ?? 0)?.type ?? 0;
      groups.set(type, [...(groups.get(type) ?? []), fish]);
    }
    return [...groups.values()];
  }

  private add(prefab: Prefab, { code = 0 }: Fish): void {
    const { fish_tank_gp: area } = this.ui;
    const { width, height } = area;
    const scale = this.data.fishScale || this.FishScaleDefault;
    const node = prefab.instantiate();
    area.addChild(node);
    node.setPosition(RandomUtils.getRandomInt(0, width) - width / 2, RandomUtils.getRandomInt(0, height) - height / 2);
    Object.assign(node, { scaleX: scale, scaleY: scale });
    const model = node.getComponent(FishModelComponent)!;
    model.loadCompletedHandle = () => {
      node.setSize(node.width * scale, node.height * scale);
      FishTankModule.Ins.getRandomFish(node, area, this.tweentList, [-40, 40]);
    };
    model.data = code;
    this.fishObjectList.add(node);
  }
}
