import { ColorCostBtnComponent } from "@/component/ui/ColorCostBtnComponent";
import { BaseItem } from "@/component/ui/item/BaseItem";
import { BaseTabBarItem } from "@/component/ui/TabBarItemComponent";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { TimerManager } from "@/core/manager/TimerManager";
import { UIMgr } from "@/core/manager/UIMgr";
import type { BaseView } from "@/core/view/BaseView";
import type { Node } from "@/engine/Node";
import { ExpressionParser } from "@/extension/utils/ExpressionParser";
import { UILayerType } from "@/extension/view/ViewEnums";
import { EBattleSide_Battle_Enum as Side } from "@/proxy/proto/BattleProto";
import { DAY, startOfServerDay } from "@/rules/serverZone";
import { BagModule } from "../bag/BagModule";
import { BattleEntityModel } from "../battle/component/BattleEntityModel";
import { CommonModule } from "../common/CommonModule";
import { isUnfolded } from "../common/homecoming";
import { ChampionModule } from "../champion/ChampionModule";
import type { CrystalTurntableMainView } from "../crystal_tower/CrystalTurntableMainView";
import type { CommonEntranceView } from "../entrance/CommonEntranceView";
import { EntranceToConfig } from "../entrance/EntranceToConfig";
import { GashaponModule } from "../gasha/GashaponModule";
import { GuildModule } from "../guild/GuildModule";
import { HangUpModule } from "../hangup/HangUpModule";
import { isBowlFilled } from "../hangup/OfflineChest";
import type { HangupTorchEmojiListView } from "../hangup/torch/HangupTorchEmojiListView";
import type { HangupTorchView } from "../hangup/torch/HangupTorchView";
import { HeroModule } from "../hero/HeroModule";
import { HeroUtils } from "../hero/HeroUtils";
import { HeroMainViewItem } from "../hero/items/HeroMainViewItem";
import { isUnlocked } from "../main/MainBtnConfig";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";
import { PlayerModule } from "../player/PlayerModule";
import { StoryMgr } from "../story/StoryMgr";
import { TaskItem } from "../task/TaskItem";

type Name = string | undefined;

const child = (view: Name, name: Name): Node | null | undefined => UIMgr.Ins.getView(view ?? "")?.getElm(name ?? "");

/** The trainer's card, then those of the team's heroes. */
const heroCards = (): HeroMainViewItem[] => child("HeroMainView", "list")?.getComponentsInChildren(HeroMainViewItem) ?? [];

const levelOf = ({ level = 1 }: { level?: number } = {}): number => level;

/** Returns the upgrade button of the lowest hero that can be upgraded. */
function levelButton(): Node | undefined {
  const cards = heroCards().slice(1).filter(({ ui }) => ui.upLevelRed.active && ui.btn_up.node.active);
  return cards.sort((a, b) => levelOf(a.data.heroInfo) - levelOf(b.data.heroInfo))[0]?.ui.btn_up.node;
}

/** Whether a story or a chapter's end is on. */
const isToldSomething = (): boolean =>
  ["GuideOpenView", "HangupSectionPassEffect"].some((name) => UIMgr.Ins.isOpen(name)) || StoryMgr.Ins.isStroyPlaying();
/** The same, or something is about to be announced. */
const isWatching = (): boolean => isToldSomething() || CommonModule.Ins.isAnnouncing;

/** Returns the name of the front screen once it's fully open, or "LEFT" for the main screen's menu. Empty while something plays. */
function front(isBusy = isWatching): string {
  const top = UIMgr.Ins.getTopView(UILayerType.View) ?? UIMgr.Ins.getTopView(UILayerType.FullScreen);
  if (!top || isBusy() || isUnfolded("more_list") || !UIMgr.Ins.isOpenAndShowed(top.name)) return "";
  return top.name === "HangUpView" && isUnfolded("LEFT") ? "LEFT" : top.name;
}

const team = () => HeroModule.Ins.getOnPosHerosInfo();
/** Returns a screen once it's fully open. */
function screen<V extends BaseView>(name: string): V | undefined {
  return UIMgr.Ins.isOpenAndShowed(name) ? UIMgr.Ins.getView<V>(name) : undefined;
}

const crystals = () => screen<CrystalTurntableMainView>("CrystalTurntableMainView");
const emojis = () => screen<HangupTorchEmojiListView>("HangupTorchEmojiListView");

/** Functions for the expressions in the tutorial's tables. */
const conditions = {
  front: () => front(),
  /** Whether the main screen is in front. What is still to be announced there waits for a story. */
  isHome: () => front(isToldSomething) === "HangUpView",
  isUnlocked: ([moduleId]: [number]) => isUnlocked(moduleId),
  section: () => HangUpModule.Ins.sectionId,
  /** The last stage whose boss or last round is beaten. */
  won: () => HangUpModule.Ins.wonSection,
  isBetweenFights: () => HangUpModule.Ins.isBetweenFights,
  menu: () => CommonModule.Ins.state,
  /** Whether the player hasn't tapped the field for a while. */
  isClickTimeout: () => HangUpModule.Ins.isClickTimeout,
  isInGuild: () => GuildModule.Ins.isJoinGuild,
  /** Days since the player was created; 0 on the first day. */
  days: () => {
    const firstDay = startOfServerDay(PlayerModule.Ins.playerInfo?.createDt ?? 0);
    return (startOfServerDay(TimerManager.Ins.getServerTime()) - firstDay) / DAY;
  },
  /** Whether the last fight was lost, and the team's power hasn't changed since. */
  isBeaten: () => HangUpModule.Ins.isBeaten,
  hasEnemy: () => {
    const models = screen("HangUpView")?.root.getComponentsInChildren(BattleEntityModel) ?? [];
    const fighters = models.map((model) => model.getData());
    return fighters.some((fighter) => fighter?.camp === Side.EBattleSideDefence && !fighter.isDead);
  },
  /** Whether the bowl has something to claim. The little that gathers right after the last time doesn't count. */
  canEmptyBowl: () => isBowlFilled() && !!HangUpModule.Ins.hangupInfo?.hangUpRewards?.length,
  isTorchEnabled: () => HangUpModule.Ins.torochEnableCode > 0,
  emoji: () => HangUpModule.Ins.hangupInfo?.emoji ?? 0,
  isEmojiActive: ([code]: [string]) => HangUpModule.Ins.isEmojiActivated(Number(code)),
  hasHero: ([subType]: [number?]) => !!subType && HeroModule.Ins.hasHeroBySubType(subType),
  heroCount: () => HeroModule.Ins.heroList.length,
  heroLevel: () => Math.max(0, ...HeroModule.Ins.heroList.map(levelOf)),
  /** The lowest level in the team. */
  lowestLevel: () => Math.min(...team().map(levelOf)),
  canLevelHero: () => team().some((hero) => HeroModule.Ins.isHeroCanUpLevelOrUpSection(hero)),
  hasView: () => !!UIMgr.Ins.getTopView(UILayerType.View) || isWatching(),
  isOpen: ([view]: [string]) => UIMgr.Ins.isOpenAndShowed(view),
  /** Name of the front panel, once it's fully open. */
  topView: () => UIMgr.Ins.shownNames.find((name) => name === UIMgr.Ins.getTopView(UILayerType.View)?.name),
  itemCount: ([code]: [number]) => BagModule.Ins.getItemNumByID(code),
  chosenItem: () => child("BagView", "item")?.getComponent(BaseItem)?.loader?.code,
  child: ([view, name, index]: [Name, Name, number?]) => (index === undefined ? child(view, name) : child(view, name)?.children[index]),
  levelButton,
  /** The first upgrade button that isn't grey. */
  enhanceButton: () => {
    const buttons = child("HeroEquipMainView", "list")?.getComponentsInChildren(ColorCostBtnComponent) ?? [];
    return buttons.find(({ color }) => color !== BTN_COLOR.GRAY)?.node;
  },

  /** Whether a hero of the team can break through to the next section. */
  canSection: () => team().some((hero) => HeroUtils.isUpSectionLevel(hero) && HeroModule.Ins.isHeroCanUpLevelOrUpSection(hero)),
  heroSection: () => Math.max(0, ...team().map(({ sectionLevel = 0 }) => sectionLevel)),
  canStar: () => team().some((hero) => HeroModule.Ins.isHeroCanUpStar(hero)),
  /** Card of the first hero that can gain a star. */
  starHero: () => heroCards().find(({ data }) => HeroModule.Ins.isHeroCanUpStar(data.heroInfo))?.node,
  /** The star's button, or that of the awakening that replaces it. */
  starButton: () => {
    const awakeningButton = child("HeroQuickTrainView", "ColorCostBtn_awake");
    return awakeningButton?.activeInHierarchy ? awakeningButton : child("HeroQuickTrainView", "upStarBtn");
  },
  canLevelTrainer: () => NoticeMgr.Ins.isNoticeShow(NoticeType.Summoner_Upgrade_And_Upsection),
  trainerCard: () => heroCards()[0]?.node,
  trainerButton: () => heroCards()[0]?.ui.btn_up.node,
  heroCard: () => heroCards()[1]?.node,
  /** A screen's tab by its text. */
  tab: ([view, text]: [string, string]) => {
    const tabs = screen(view)?.root.getComponentsInChildren(BaseTabBarItem) ?? [];
    return tabs.find(({ data }) => data?.text === text)?.node;
  },
  /** The button of the first task that is done. */
  doneTask: () => {
    const tasks = screen("TaskView")?.root.getComponentsInChildren(TaskItem) ?? [];
    return tasks.find(({ data }) => data?.taskVo.isDone && !data.taskVo.isTarget)?.ui.go_btn.node;
  },
  /** Whether a game mode can be entered today. */
  isPlayable: ([moduleId]: [number]) => {
    const mode = Object.values(EntranceToConfig.Pve.config()).find((entrance) => entrance.moduleId === moduleId);
    return !!mode && !mode.isBlock() && mode.getOpenInfo().isOpen;
  },
  /** The card of a game mode. */
  card: ([moduleId]: [number]) => screen<CommonEntranceView>("CommonEntranceView")?.scrollToCard(moduleId),
  championLevel: () => ChampionModule.Ins.championInfo?.id ?? 0,

  /** Whether the result of a draw is still to be shown. */
  isRecruiting: () => !!GashaponModule.Ins.temData,
  isCrystalRolling: () => !!crystals()?.isPlayingAnimation,
  crystalQuality: () => crystals()?.getSelectCrystalQuality ?? 0,
  crystal: ([quality]: [number?]) => (quality ? crystals()?.getCrystalElmByQuality(Number(quality)) : undefined),

  torchTab: () => screen<HangupTorchView>("HangupTorchView")?.getCurTab() ?? -1,
  chosenEmoji: () => emojis()?.getTempSelectEmojiCode() ?? 0,
  emojiElement: ([code]: [number?]) => (code && emojis() ? emojis()!.getEmojiElmByCode(Number(code)) : 0),
};

type Condition = (args: never[]) => unknown;

/** Returns the parser for the tutorial's expressions. `more` has the functions of the controller. */
export function guideParser(more: Record<string, Condition>): ExpressionParser {
  const parser = new ExpressionParser();
  for (const [name, run] of Object.entries({ ...conditions, ...more })) parser.addFunction(name, run as (args: unknown[]) => unknown);
  return parser;
}
