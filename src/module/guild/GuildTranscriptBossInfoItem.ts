import type { GuildTranscriptLO } from "@/config/guild";
import { HeroDynamicModel } from "@/component/ui/HeroDynamicModel";
import { UIUtils } from "@/core/utils/UIUtils";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { RoleSpine } from "@/extension/game/RoleSpine";
import { bind } from "@/extension/view/ResBase";
import { bossFigure } from "./bossFigure";
import { GuildModule } from "./GuildModule";

export interface GuildTranscriptBossInfoItemVo {
  cfg: GuildTranscriptLO;
  /** Shows the damage ranking of the boss. */
  showRanks(cfg: GuildTranscriptLO): void;
}

/** A boss in the list: defeated, current, or still unknown. */
@RefClass
export class GuildTranscriptBossInfoItem extends bind(BaseComponent<GuildTranscriptBossInfoItemVo>, {
  model: HeroDynamicModel,
  model_parent: Node,
  level_lb: GameLabel,
  name_lb: GameLabel,
  dead_img: Node,
  rank_btn: GameButton,
}) {
  override onEnable(): void {
    this.onPress(this.ui.rank_btn, () => this.data.showRanks(this.data.cfg));
  }

  override setData(step: GuildTranscriptBossInfoItemVo): void {
    super.setData(step);
    const { cfg } = step;
    const { model, model_parent, level_lb, name_lb, dead_img, rank_btn } = this.ui;
    const { creep, name } = bossFigure(cfg);
    const currentId = (GuildModule.Ins.guildTranscriptInfo?.killedId ?? 0) + 1;
    model.code = creep?.code ?? 0;
    model.getComponent(RoleSpine)!.paused = cfg.id !== currentId;
    model.node.color = cfg.id === currentId ? 0xffffff : 0x000000;
    UIUtils.setBlack(model_parent, cfg.id < currentId);
    level_lb.string = String(cfg.id);
    name_lb.string = cfg.id > currentId ? "? ? ? ? ? ?" : name;
    dead_img.active = cfg.id < currentId;
    rank_btn.node.active = cfg.id <= currentId;
  }
}
