import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ListItemRenderComponent } from "@/component/ui/list/ListItemRenderComponent";
import { ListView } from "@/component/ui/list/ListView";
import { NationalFlagLO } from "@/config/player";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { canChooseFlag } from "@/core/utils/nationalFlags";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { UserCacheMgr } from "@/core/userCache/UserCacheMgr";
import { BasePanel } from "@/core/view/BasePanel";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { PlayerInfoProxy } from "@/proxy/proxy/PlayerInfoProxy";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";
import { PlayerModule } from "./PlayerModule";

interface FlagChoice {
  flag: NationalFlagLO;
  isSelected: boolean;
}

@RefClass
export class ModifyNationalFlagItem extends bind(ListItemRenderComponent<FlagChoice>, {
  bg: GameSprite,
  icon: GameSprite,
  lb_name: GameLabel,
  chosen: Node,
}) {
  override setData(choice: FlagChoice): void {
    super.setData(choice);
    const { flag, isSelected } = choice;
    const { bg, icon, lb_name, chosen } = this.ui;
    bg.source = ResPathUtils.getChoicePath(isSelected);
    icon.source = flag.icon && ResPathUtils.getShuzhiPath(flag.icon);
    lb_name.string = flag.flag_name;
    chosen.active = isSelected;
    this.getComponent(GameButton)!.enabled = !isSelected;
  }
}

/** Chooses the player's flag. */
@RefClass
export class ModifyNationalFlagPanel extends bind(BasePanel, { list: ListView, btn_confirm: CommonButtonComponent }) {
  override skinName = "player/prefabs/modifyNationalFlagPanel";
  private selected = 0;

  override addEvents(): void {
    const { list, btn_confirm } = this.ui;
    this.onPick(list, ({ flag }: FlagChoice) => this.select(flag.id));
    this.onPress(btn_confirm, () => {
      if (!this.selected) return PopMgr.Ins.show(i18n("请选择国旗"));
      PlayerInfoProxy.Ins.ChangeNationalFlagRequest({ nationalFlag: this.selected });
      this.close();
    });
  }

  override updateView(): void {
    if (canChooseFlag()) UserCacheMgr.Ins.saveData(PlayerModule.isNationFlag, 0);
    NoticeMgr.Ins.updateNotice(NoticeType.NationalFlagPanel);
    this.select(PlayerModule.Ins.playerInfo?.nationalFlag ?? 0);
  }

  private select(id: number): void {
    this.selected = id;
    this.ui.list.dataProvider = NationalFlagLO.rows.map((flag): FlagChoice => ({ flag, isSelected: flag.id === id }));
  }
}
