import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { HeroDynamicModel } from "@/component/ui/HeroDynamicModel";
import { ListView } from "@/component/ui/list/ListView";
import { Countdown, TimerComponent } from "@/component/ui/TimerComponent";
import { WayLO } from "@/config/item";
import { SummonerTitleLO } from "@/config/summoner";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { JumpMgr } from "@/core/manager/JumpMgr";
import { TimerManager } from "@/core/manager/TimerManager";
import { UIMgr } from "@/core/manager/UIMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { UIUtils } from "@/core/utils/UIUtils";
import { Node } from "@/engine/Node";
import { stopTweens, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { SummonerTitleProxy } from "@/proxy/proxy/SummonerTitleProxy";
import { BagModule, BagModuleEventType } from "../bag/BagModule";
import { attrRows, showTotal } from "../common/attributes";
import { type CollectionCell, CollectionPanel } from "../common/CollectionPanel";
import { SummonerSkinState as State } from "../common/SummonerSkinState";
import { GuildModule } from "../guild/GuildModule";
import { PlayerModule } from "../player/PlayerModule";
import { SummonerModuleEventType as Event } from "./SummonerModule";
import { SummonerTittleModule } from "./SummonerTittleModule";
import { SummonerUtils } from "./SummonerUtils";
import { TittleItemComp } from "./TittleItemComp";

/** Frames by colour. */
const FRAMES: Readonly<Record<number, string>> = {
  3: "ch_img_chk4", 4: "ch_img_chk3", 5: "ch_img_chk2", 6: "ch_img_chk1", 7: "ch_img_chk",
};
const BURST = "ui_chenghao_jhcg";
const SUCCESS_X = { from: -616, stay: -176, away: -76 };

const isOwned = (state: State): boolean => state === State.weared || state === State.actived;

const sortedTitles = (): SummonerTitleLO[] => {
  const stateOf = (row: SummonerTitleLO): State => SummonerTittleModule.Ins.stateOf(row);
  return SummonerTitleLO.rows.sort((a, b) => stateOf(a) - stateOf(b) || b.color - a.color);
};

@RefClass
export class SummonerTitleItem extends bind(BaseComponent<CollectionCell<SummonerTitleLO>>, {
  itemBg: GameSprite,
  tittleItem: TittleItemComp,
  dress: Node,
  choose: Node,
  redImg: Node,
}) {
  override onEnable(): void {
    this.onPress(this, () => this.data.click());
  }

  override setData(cell: CollectionCell<SummonerTitleLO>): void {
    super.setData(cell);
    const { itemBg, tittleItem, dress, choose, redImg } = this.ui;
    const { entry, state, isChoose } = cell;
    const frame = FRAMES[entry.color];
    itemBg.source = frame ? `summoner/new_ui/auto/${frame}` : "";
    tittleItem.setConfig(entry, state !== State.unActive, isOwned(state));
    for (const node of [itemBg.node, tittleItem.node]) {
      UIUtils.setGrey(node, state === State.unActive);
      UIUtils.setBlack(node, state === State.canActive, 0.4);
    }
    dress.active = state === State.weared;
    choose.active = isChoose;
    redImg.active = state === State.canActive;
  }
}

/** The titles. The selected one is shown above the trainer. */
@RefClass
export class SummonerTitleView extends bind(CollectionPanel<SummonerTitleLO>, {
  model: HeroDynamicModel,
  tittleItem: TittleItemComp,
  attrList: ListView,
  allAttrBtn: CommonButtonComponent,
  timeCaption: GameLabel,
  timeNode: GameLabel,
  wayNode: GameLabel,
  jumpNode: CommonButtonComponent,
  jihuoBg: GameSpine,
  jihuoText: GameLabel,
}) {
  override skinName = "summoner/prefabs/subViews/summonerTitleView";
  override isOpaque = true;

  override addEvents(): void {
    super.addEvents();
    const { allAttrBtn, jumpNode, jihuoText } = this.ui;
    this.onPress(allAttrBtn, this.openAttrView);
    this.onPress(jumpNode, this.jumpToView);
    this.listen(SummonerTittleModule.Ins, Event.SummonerTittlePutOn, this.draw);
    this.listen(BagModule.Ins, BagModuleEventType.Update, this.draw);
    this.listen(SummonerTittleModule.Ins, Event.SummonerTittleAct, this.activeSkinCallBack);
    this.listen(SummonerTittleModule.Ins, Event.SummonerTittlePass, () => this.updateView());
    this.onLateReply(() => this.draw());
    this.undo(() => stopTweens(jihuoText.node));
  }

  /** Starts with a given title, or with the one that a given item unlocks. */
  override updateView(wish?: number | { titleCode: number }): void {
    const { model } = this.ui;
    this.hideSuccess();
    model.qualityLevel = SummonerUtils.getSummonerModelQuality();
    model.model = SummonerUtils.getSummonerSkinPath();
    const titles = sortedTitles();
    const isWished = ({ code, costs }: SummonerTitleLO): boolean => {
      if (typeof wish === "object") return code === wish.titleCode;
      const [, itemCode] = costs[0] ?? [];
      return itemCode === wish;
    };
    this.showEntries(titles, wish ? titles.filter(isWished) : undefined);
  }

  protected stateOf(row: SummonerTitleLO): State {
    return SummonerTittleModule.Ins.stateOf(row);
  }

  protected override choose(row: SummonerTitleLO): void {
    if (row === this.chosen) return;
    this.hideSuccess();
    super.choose(row);
    this.scrollToChosen();
  }

  private hideSuccess(): void {
    const { jihuoBg, jihuoText } = this.ui;
    jihuoBg.node.active = jihuoText.node.active = false;
  }

  protected showChosen(row: SummonerTitleLO, state: State): void {
    const { tittleItem, attrList, wayNode, jumpNode } = this.ui;
    tittleItem.setConfig(row);
    attrList.dataProvider = attrRows(row.attr.filter(([, value]) => value > 0), { showAttrIcon: true });
    const way = WayLO.get(row.jumpModule);
    wayNode.string = i18n`获取途径：${way?.desc ?? i18n("通过活动获取")}`;
    jumpNode.node.active = !!way?.moduleId;
    this.showTime(row, state);
    if (state === State.weared) this.updateButton(i18n("卸下"), BTN_COLOR.GREEN);
    else if (state === State.actived) this.updateButton(i18n("穿戴"), BTN_COLOR.YELLOW);
    else this.updateButton(i18n("激活"), state === State.canActive ? BTN_COLOR.BLUE : BTN_COLOR.GRAY, row.costs);
  }

  protected operate({ code }: SummonerTitleLO, state: State): void {
    if (state === State.unActive) return PopMgr.Ins.show(i18n("道具不足"));
    if (state === State.canActive) {
      SummonerTitleProxy.Ins.ActivateSummonerTitleRequest({ id: code });
      return;
    }
    // Cached records would keep the previous title.
    PlayerModule.Ins.clearPublicPlayerData();
    const isWorn = state === State.weared;
    const uuid = isWorn ? "" : SummonerTittleModule.Ins.getTittleByCode(code)?.uuid;
    SummonerTitleProxy.Ins.PutOnSummonerTitleRequest({ uuid }, [() => PopMgr.Ins.show(isWorn ? i18n("卸下成功") : i18n("穿戴成功"))]);
  }

  private showTime({ code, limitTime }: SummonerTitleLO, state: State): void {
    const { timeCaption, timeNode } = this.ui;
    const timer = timeNode.getComponent(TimerComponent)!;
    const expiredDt = SummonerTittleModule.Ins.getTittleByCode(code)?.expiredDt ?? 0;
    timer.enabled = expiredDt > 0;
    if (!isOwned(state)) timeCaption.string = i18n("持续时限:");
    else timeCaption.string = expiredDt ? i18n("剩余时限:") : i18n("到期时限:");
    if (!expiredDt) {
      timeNode.string = isOwned(state) ? i18n("永久") : limitTime;
      return;
    }
    const askAnew = (): void => {
      this.after(1, () => SummonerTittleModule.Ins.askData());
    };
    timer.setLeftTime(expiredDt - TimerManager.Ins.getServerTime(), askAnew, undefined, Countdown.TwoUnits);
  }

  private activeSkinCallBack(_event: number, [code]: [number?]): void {
    this.draw();
    if (code !== this.chosen?.code) return;
    const { jihuoBg, jihuoText } = this.ui;
    jihuoBg.node.active = jihuoText.node.active = true;
    PopMgr.Ins.show(i18n("激活成功"));
    jihuoBg.restart(BURST);
    stopTweens(jihuoText.node);
    const { from, stay, away } = SUCCESS_X;
    jihuoText.node.opacity = 0;
    jihuoText.node.x = from;
    tween(jihuoText.node).delay(0.6).to(0.13, { opacity: 30, x: stay }).to(0.7, { opacity: 255 }).to(0.2, { opacity: 0, x: away }).start();
  }

  private openAttrView(): void {
    const owned = SummonerTittleModule.Ins.getTittleList();
    showTotal(owned.flatMap(({ code = 0 }) => SummonerTitleLO.get(code)?.attr ?? []), i18n("当前未获得任何称号"));
  }

  private jumpToView(): void {
    const { moduleId = 0 } = WayLO.get(this.chosen?.jumpModule ?? 0) ?? {};
    if (moduleId === (Feature.ServerBoss as number) && !GuildModule.Ins.isJoinGuild) return PopMgr.Ins.show(i18n("尚未加入联盟，无法前往"));
    UIMgr.Ins.closeAllViewAndPanel();
    JumpMgr.Ins.jumpTo(moduleId);
  }
}
