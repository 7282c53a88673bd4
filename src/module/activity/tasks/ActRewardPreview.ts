import { ListView } from "@/component/ui/list/ListView";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { BasePanel } from "@/core/view/BasePanel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { IEntityData } from "../../common/entites/BaseEntityDataLoader";

interface Line {
  title: string;
  list: IEntityData[];
}

@RefClass
export class ActRewardPreviewItem extends bind(BaseComponent<Line>, { lb_title: GameLabel, rewards: ListView }) {
  override setData(line: Line): void {
    super.setData(line);
    this.ui.lb_title.string = i18n(line.title);
    this.ui.rewards.dataProvider = line.list;
  }
}

/** Previews the rewards of several tasks. */
@RefClass
export class ActRewardPreview extends bind(BasePanel, { lines: ListView }) {
  static override demo(): unknown {
    return { list: ["登录游戏", "高级招募"].map((title) => ({ title, list: GeneralConfig.convertRewardList([[1, 1, 100], [3, 30000102, 1]]) })) };
  }

  override skinName = "activity/prefabs/views/ActRewardPreview";

  override updateView({ list }: { list: Line[] }): void {
    this.ui.lines.dataProvider = list;
  }
}
