import { GuildAvatarLO, GuildIconLO } from "@/config/guild";
import { ColorCostBtnComponent } from "@/component/ui/ColorCostBtnComponent";
import { ListView } from "@/component/ui/list/ListView";
import { TabBarComponent } from "@/component/ui/TabBarComponent";
import { TimerManager } from "@/core/manager/TimerManager";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { UserCacheMgr } from "@/core/userCache/UserCacheMgr";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { UIUtils } from "@/core/utils/UIUtils";
import { EditBox } from "@/engine/components/EditBox";
import { Node } from "@/engine/Node";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";
import type { GuildAvatarSelectItemVo } from "./GuildAvatarSelectItem";
import { GuildModuleEventType as Event } from "./GuildModule";
import { GuildBasePanel } from "./guildScreens";

export enum FlagTab {
  Condition,
  AvatarBg,
  Avatar,
}

/** The tabs with pieces have a red dot, and a storage key for the number of pieces that were seen there. */
const TABS: Readonly<Record<FlagTab, { text: string; notice: number; seenKey: string }>> = {
  [FlagTab.Condition]: { text: "管理设置", notice: 0, seenKey: "" },
  [FlagTab.AvatarBg]: { text: "旗帜背景", notice: NoticeType.GuildIconCreationTab, seenKey: "GuildIconCreationTabRp" },
  [FlagTab.Avatar]: { text: "旗帜图标", notice: NoticeType.GuildAvatarCreationTab, seenKey: "GuildAvatarCreationTab" },
};
const DOTS = Object.values(TABS).map(({ notice }) => notice);

/** Founds a guild or changes its settings. A page of settings and two of flag pieces share a preview. */
export abstract class GuildFlagPanel extends bind(GuildBasePanel, {
  lb_title: GameLabel,
  tabBar: TabBarComponent,
  cur_avatar: GameSprite,
  cur_avatar_bg: GameSprite,
  cur_name_lb: GameLabel,
  cur_date_lb: GameLabel,
  cur_cond_lb: GameLabel,
  founding: Node,
  nameEdt: EditBox,
  random_name_btn: GameButton,
  noticeEdt: EditBox,
  recruiting: Node,
  requireEdt: EditBox,
  pieces: ListView,
  confirmBtn: ColorCostBtnComponent,
}) {
  override skinName = "guild/prefabs/view/guildUpdateRecruitmentView2";
  protected background!: GuildIconLO;
  protected emblem!: GuildAvatarLO;
  private readonly backgrounds = GuildIconLO.rows;
  private readonly emblems = GuildAvatarLO.rows;

  /** The page of settings. */
  protected abstract readonly settings: Node;
  protected abstract confirm(): void;

  override addEvents(): void {
    const { tabBar, confirmBtn } = this.ui;
    tabBar.onItemSelectCallback = (tab) => this.show(tab);
    this.onPress(confirmBtn, () => {
      if (this.isUnlocked) this.confirm();
      else PopMgr.Ins.show(i18n("旗帜尚未获得"));
    });
    this.listen(this._module, Event.SelectGuildAvatarBg, (_event, [piece]) => {
      this.background = piece;
      this.show(FlagTab.AvatarBg);
    });
    this.listen(this._module, Event.SelectGuildAvatar, (_event, [piece]) => {
      this.emblem = piece;
      this.show(FlagTab.Avatar);
    });
  }

  override updateView(): void {
    const { guild } = this._module.playerGuildDetail ?? {};
    const { tabBar, founding, recruiting } = this.ui;
    this.background = this.backgrounds.find(({ icon }) => icon === guild?.icon) ?? this.backgrounds[0]!;
    this.emblem = this.emblems.find(({ avatar }) => avatar === guild?.avatar) ?? this.emblems[0]!;
    for (const page of [founding, recruiting]) page.active = page === this.settings;
    for (const tab of [FlagTab.AvatarBg, FlagTab.Avatar]) NoticeMgr.Ins.registerCB(TABS[tab].notice, () => this.hasNew(tab));
    NoticeMgr.Ins.updateNotice(DOTS);
    tabBar.data = Object.values(TABS).map(({ text, notice }, index) => ({ index, text, notice }));
    tabBar.setIndex(FlagTab.Condition);
  }

  private unlockedPieces(tab: FlagTab): (GuildIconLO | GuildAvatarLO)[] {
    const pieces: (GuildIconLO | GuildAvatarLO)[] = tab === FlagTab.Avatar ? this.emblems : this.backgrounds;
    return pieces.filter((piece) => this._module.checkGuildAvatarUnlock(piece).isUnlock);
  }

  /** Whether a tab has new pieces. Those that every guild has from the start don't count. */
  private hasNew(tab: FlagTab): boolean {
    const pieces = this.unlockedPieces(tab);
    const seen = UserCacheMgr.Ins.getData<{ num: number }>(TABS[tab].seenKey);
    const seenCount = seen ? seen.num : pieces.filter(({ condition }) => !condition).length;
    return pieces.length > seenCount;
  }

  /** Whether the guild has both selected pieces. */
  private get isUnlocked(): boolean {
    return [this.background, this.emblem].every((piece) => this._module.checkGuildAvatarUnlock(piece).isUnlock);
  }

  private show(tab: FlagTab): void {
    if (tab !== FlagTab.Condition) UserCacheMgr.Ins.saveData(TABS[tab].seenKey, { num: this.unlockedPieces(tab).length });
    NoticeMgr.Ins.updateNotice(DOTS);
    const { cur_avatar, cur_avatar_bg, cur_name_lb, cur_date_lb, cur_cond_lb, pieces, confirmBtn } = this.ui;
    const isSign = tab === FlagTab.Avatar;
    const { isUnlock, dt, tip } = this._module.checkGuildAvatarUnlock(isSign ? this.emblem : this.background);
    const time = dt ? TimerManager.Ins.getFormatBySecond4(dt) : i18n("永久");
    cur_avatar_bg.source = ResPathUtils.getShuzhiPath(this.background.icon);
    cur_avatar.source = ResPathUtils.getShuzhiPath(this.emblem.avatar);
    cur_name_lb.string = isSign ? this.emblem.avatar_name : this.background.icon_name;
    cur_date_lb.string = isUnlock ? time : i18n("未获得");
    cur_cond_lb.string = tip;
    this.settings.active = tab === FlagTab.Condition;
    pieces.node.active = tab !== FlagTab.Condition;
    pieces.dataProvider = isSign
      ? this.emblems.map((piece) => ({ guildAvatarCfg: piece, ...this.stateOf(piece, this.emblem) }))
      : this.backgrounds.map((piece) => ({ guildIconCfg: piece, ...this.stateOf(piece, this.background) }));
    UIUtils.setGrey(confirmBtn.node, !this.isUnlocked);
  }

  private stateOf(piece: GuildIconLO | GuildAvatarLO, selected: object): Pick<GuildAvatarSelectItemVo, "isSelected" | "isLocked"> {
    return { isSelected: piece === selected, isLocked: !this._module.checkGuildAvatarUnlock(piece).isUnlock };
  }
}
