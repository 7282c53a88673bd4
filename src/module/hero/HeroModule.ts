import { BaseModule } from "@/core/manager/BaseModule";
import { MVCRegister } from "@/core/manager/ModuleMgr";
import { recordPorts } from "@/core/nodeRecord/recordEvents";
import { List } from "@/extension/basecore/List";
import { ins } from "@/extension/basecore/state";
import type { Hero_GameDef_S2C } from "@/proxy/proto/GameDefProto";

/** The player's heroes. */
@MVCRegister
export class HeroModule extends BaseModule {
  static get Ins(): HeroModule {
    return ins(HeroModule);
  }

  heroList = new List<Hero_GameDef_S2C>();
}

recordPorts.heroes.fill(() => HeroModule.Ins.heroList);
