import { HeroLO } from "@/config/hero";
import { LogMgr } from "@/extension/log/LogMgr";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import type { Hero_GameDef_S2C } from "@/proxy/proto/GameDefProto";

/** A hero as an entry of a list with mixed things. */
export class HeroVo {
  readonly type = Entity.EEntityTypeHero;
  readonly num = 1;
  readonly uuid: string;
  readonly config: HeroLO | null;

  constructor(readonly data?: Hero_GameDef_S2C) {
    const code = data?.code ?? 0;
    this.uuid = data?.uuid ?? "";
    this.config = HeroLO.get(code);
    if (data && !this.config) LogMgr.logWarning(`英雄配置不存在: code: ${code}`);
  }

  get code(): number {
    return this.config?.code ?? 0;
  }
}
