import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { commonProgressBar } from "@/component/ui/commonProgressBar";
import { BaseItem } from "@/component/ui/item/BaseItem";
import { ListView } from "@/component/ui/list/ListView";
import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { type FishHandbookLO, FishLO } from "@/config/fishing";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { UIUtils } from "@/core/utils/UIUtils";
import { BasePanel } from "@/core/view/BasePanel";
import { Node, NodeEvent } from "@/engine/Node";
import { type Tween, tween } from "@/engine/Tween";
import { AudioConfig } from "@/extension/audio/AudioConfig";
import { AudioMgr } from "@/extension/audio/AudioMgr";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { FishingProxy } from "@/proxy/proxy/FishingProxy";
import { openScreen } from "../../common/openScreen";
import type { FishAttr } from "../component/FishAttrItemComponent";
import { FishingEventType, FishingModule } from "../FishingModule";

/** A species of an entry; black until it has been caught. */
@RefClass
export class FishingHandBookFishRenderComponent extends bind(BaseComponent<number>, {
  base_item_node: BaseItem,
  label_name: GameLabel,
  label_unlock_tips: GameLabel,
  itemClick: GameButton,
  red_point: Node,
}) {
  override onEnable(): void {
    this.onPress(this.ui.itemClick, this.look);
  }

  override setData(code: number): void {
    super.setData(code);
    const { base_item_node, label_name, label_unlock_tips, red_point } = this.ui;
    const { name = "", lockLevel = 0 } = FishLO.get(code) ?? {};
    const { fishingHistoryInfoMap: history, fishingHandBookLookFish: looked, fishingInfo } = FishingModule.Ins;
    const isKnown = history.contains(code);
    base_item_node.data = { type: Entity.EEntityTypeFish, code };
    UIUtils.setBlack(base_item_node.node, !isKnown, 0.25);
    label_name.string = isKnown ? name : "???";
    const isLocked = lockLevel > (fishingInfo?.fishingLevel ?? 1);
    if (isKnown) label_unlock_tips.string = "";
    else label_unlock_tips.string = isLocked ? i18n`渔夫${lockLevel}级` : i18n("未钓到");
    red_point.active = isKnown && !looked.contains(code);
  }

  private look(): void {
    const { data: code } = this;
    if (FishingModule.Ins.fishingHistoryInfoMap.contains(code)) FishingModule.Ins.markFishSeen(code);
    openScreen("FishingSimpleDetailView", { fishCode: code, posInfo: this.node.worldRect });
  }
}

/** An entry: a set of fish, and the attributes for catching them all. */
@RefClass
export class FishingHandBookItemRenderComponent extends bind(BaseComponent<FishHandbookLO>, {
  lb_name: GameLabel,
  list_fish: ListView,
  list_attr: ListView,
  btn_active: CommonButtonComponent,
  img_active: Node,
}) {
  override onEnable(): void {
    this.onPress(this.ui.btn_active, this.activate);
  }

  override setData(entry: FishHandbookLO): void {
    super.setData(entry);
    const { lb_name, list_fish, list_attr, btn_active, img_active } = this.ui;
    const isActive = FishingModule.Ins.isActivated(entry.code);
    lb_name.string = entry.name;
    list_fish.dataProvider = [...(entry.fishCfg ?? [])];
    list_attr.dataProvider = (entry.rewardAttr ?? []).map(([type, value]): FishAttr => ({ type, value, toFixed: 2, valuePrefix: "+" }));
    btn_active.node.active = !isActive;
    btn_active.color = FishingModule.Ins.canActivate(entry) ? BTN_COLOR.SMALL_YELLOW : BTN_COLOR.SMALL_GREY;
    img_active.active = isActive;
  }

  private activate(): void {
    if (FishingModule.Ins.canActivate(this.data)) FishingProxy.Ins.ActiveHandBookRequest({ code: this.data.code });
    else PopMgr.Ins.show(i18n("钓到其中每一种鱼后激活"));
  }
}

interface Chapter {
  id: number;
  name: string;
  isChosen: boolean;
}

@RefClass
export class FishingHandBookChapterItem extends bind(BaseComponent<Chapter>, { selected_bg: Node, name_lb: GameLabel, red_dot: Node }) {
  override setData(chapter: Chapter): void {
    super.setData(chapter);
    this.ui.selected_bg.active = chapter.isChosen;
    this.ui.name_lb.string = chapter.name;
    this.ui.red_dot.active = FishingModule.Ins.checkHandBookCanActive(chapter.id);
  }
}

/** The handbook with all fish, ground by ground. */
@RefClass
export class FishingHandBookDetailView extends bind(BasePanel, {
  content: ScrollerListComponent,
  btn_next: GameButton,
  lb_name: GameLabel,
  progress_lb: GameLabel,
  fish_progress_bar: commonProgressBar,
  btn_list: CommonButtonComponent,
  red_dot: Node,
  scrollNode: Node,
  block_click_node: Node,
  list_chapter: ScrollerListComponent,
  active_effect: GameSpine,
  lb_active_success: GameLabel,
}) {
  override skinName = "fishing/prefabs/fishingHandBookDetailView";
  private _currentChapterId = 0;
  private fade: Tween<Node> | undefined;

  override addEvents(): void {
    const { btn_next, btn_list, block_click_node, list_chapter } = this.ui;
    const fishing = FishingModule.Ins;
    this.onPress(btn_next, this.next);
    this.onPress(btn_list, () => this.showChapters(!this.ui.scrollNode.active));
    this.listen(block_click_node, NodeEvent.TouchEnd, this._onScaleNodeTouchEndHandler);
    this.onPick(list_chapter, ({ id }: Chapter) => fishing.dispatchEvent(FishingEventType.FishingHandBookChapterSelected, id));
    this.listen(fishing, FishingEventType.FishingHandBookChapterSelected, (_event, [id]) => this.choose(id));
    this.listen(fishing, FishingEventType.FishingHandBookUpdate, this._onRefreshInfo);
    this.listen(fishing, FishingEventType.FishLookOverFishUpdate, this._onFishLookOverFishUpdateHandler);
    this.listen(fishing, FishingEventType.FishingHistoryUpdate, this.updateView);
  }

  override initRunData(): void {
    this._currentChapterId = FishingModule.Ins.fishingInfo?.sceneId ?? 1;
    this.showChapters(false);
    this.ui.active_effect.node.active = false;
    this.ui.lb_active_success.node.opacity = 0;
  }

  override updateView(): void {
    this.ui.content.replaceAll(this.entries);
    this._updateProgress();
    this._checkNotice();
  }

  private get entries(): FishHandbookLO[] {
    return FishingModule.Ins.fishHandBookMap.getValue(this._currentChapterId) ?? [];
  }

  _onRefreshInfo(_event: number, [code]: [code: number]): void {
    const { active_effect, lb_active_success, content } = this.ui;
    AudioMgr.Ins.playSound(AudioConfig.UI_Reward_Get);
    active_effect.node.active = true;
    active_effect.restart("ui_jhcg");
    active_effect.setCompleteListener(() => {
      active_effect.setCompleteListener();
      active_effect.node.active = false;
      lb_active_success.node.opacity = 0;
    });
    lb_active_success.node.opacity = 0;
    this.fade ??= tween(lb_active_success.node).delay(0.5).to(0.5, { opacity: 255 }).to(1, { opacity: 0 });
    this.fade.start();
    const index = this.entries.findIndex((entry) => entry.code === code);
    if (index <= 0) return this.updateView();
    content.updateItem(index, this.entries[index]);
    this._checkNotice();
    this._updateProgress();
  }

  _onFishLookOverFishUpdateHandler(): void {
    this.ui.content.replaceAll(this.entries);
    this._checkNotice();
  }

  _onScaleNodeTouchEndHandler(): void {
    this.showChapters(false);
  }

  private _checkNotice(): void {
    const chapters = FishingModule.Ins.fishHandBookMap.getKeys().getArray();
    this.ui.red_dot.active = chapters.some((chapter) => FishingModule.Ins.checkHandBookCanActive(chapter));
  }

  private _updateProgress(): void {
    const { curValue, maxValue } = FishingModule.Ins.getHandBookProgressValueByChapterCode(this._currentChapterId);
    this.ui.lb_name.string = this.entries[0]?.chapterName ?? "";
    this.ui.progress_lb.string = `${curValue}/${maxValue}`;
    this.ui.fish_progress_bar.init(curValue, maxValue);
  }

  /** Opens or closes the list of chapters. */
  private showChapters(on: boolean): void {
    const { scrollNode, block_click_node, list_chapter } = this.ui;
    scrollNode.active = block_click_node.active = on;
    if (!on) return;
    const chapters = Array.from(FishingModule.Ins.fishHandBookMap, ([id, entries]): Chapter => ({
      id, name: entries[0]!.chapterName, isChosen: id === this._currentChapterId,
    }));
    list_chapter.replaceAll(chapters);
  }

  private choose(chapter: number): void {
    this._currentChapterId = chapter;
    this.showChapters(false);
    this.updateView();
  }

  private next(): void {
    const chapters = FishingModule.Ins.fishHandBookMap.getKeys().getArray();
    const nextIndex = (chapters.indexOf(this._currentChapterId) + 1) % chapters.length;
    this.choose(chapters[nextIndex]!);
  }
}
