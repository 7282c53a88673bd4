import { ListView } from "@/component/ui/list/ListView";
import { ModuleHelpLO } from "@/config/system";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { UIUtils } from "@/core/utils/UIUtils";
import { BasePanel } from "@/core/view/BasePanel";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameRichText } from "@/extension/game/GameRichText";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";

/** A part of the rules. */
interface Section {
  title: string;
  content: string;
}

@RefClass
export class CommonRulerHelperComp extends bind(BaseComponent<Section>, {
  gp_title: Node, lb_subtitle: GameLabel, rt_item: GameRichText,
}) {
  override setData(section: Section): void {
    super.setData(section);
    const { gp_title, lb_subtitle, rt_item } = this.ui;
    gp_title.active = !!section.title;
    lb_subtitle.string = section.title;
    UIUtils.showText(rt_item, section.content);
  }
}

/** Shows a feature's rules, by its id or as a text. */
@RefClass
export class CommonRulerHelperView extends bind(BasePanel, { list: ListView }) {
  /** Begins a section, whose first line is its title. */
  static readonly TitleFlag = "<@title>";
  static readonly NewLine = "\n";
  static override readonly demo = { moduleId: Feature.HangUpSystem };

  override skinName = "resources/prefabs/view/common/commonRuleHelperView";

  override updateView({ moduleId, content }: { moduleId?: number; content?: string } = {}): void {
    const text = moduleId ? ModuleHelpLO.get(moduleId)?.content : content;
    if (text) this.updateContent(text);
    else if (moduleId) PopMgr.Ins.show(i18n("找不到对应说明配置"));
  }

  updateContent(text = ""): void {
    const { TitleFlag, NewLine } = CommonRulerHelperView;
    const sections = text.split(TitleFlag).filter(Boolean);
    this.ui.list.dataProvider = sections.map((section): Section => {
      const [title = "", ...lines] = section.split(NewLine);
      return { title, content: lines.join(NewLine).trimEnd() };
    });
    this.ui.list.scrollView?.scrollToTop();
  }
}
