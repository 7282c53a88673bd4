import { GeneralConfig } from "@/core/config/GeneralConfig";
import { SummonerFrameLO } from "@/config/summoner";
import { ColorCostBtnComponent } from "@/component/ui/ColorCostBtnComponent";
import { ListEvent } from "@/component/ui/list/ListEvent";
import { ListItemRenderComponent } from "@/component/ui/list/ListItemRenderComponent";
import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { TabBarComponent } from "@/component/ui/TabBarComponent";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { UIUtils } from "@/core/utils/UIUtils";
import { BasePanel } from "@/core/view/BasePanel";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BtnEventType } from "@/extension/components/BtnEventType";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { PlayerInfoProxy } from "@/proxy/proxy/PlayerInfoProxy";
import { NoticeType } from "../notice/NoticeType";
import { avatarChoices, type Choice, frameChoices } from "./avatars";
import { PlayerFrameModule } from "./PlayerFrameModule";
import { PlayerHeadDataComponent } from "./PlayerHeadDataComponent";
import { PlayerModule } from "./PlayerModule";
import { PlayerModuleEventType } from "./PlayerModuleEventType";

interface Tile {
  choice: Choice;
  isChosen: boolean;
}

@RefClass
export class ModifyAvatarPanelItem extends bind(ListItemRenderComponent<Tile>, {
  icon: GameSprite,
  lock: Node,
  used: Node,
  chosen: Node,
  red_dot: Node,
}) {
  override setData(tile: Tile): void {
    super.setData(tile);
    const { picture, isGet, isUsed, isCanAct } = tile.choice;
    const { icon, lock, used, chosen, red_dot } = this.ui;
    icon.source = ResPathUtils.getShuzhiPath(picture);
    UIUtils.setGrey(icon.node, !isGet && !isCanAct);
    lock.active = !isGet;
    used.active = isUsed;
    chosen.active = tile.isChosen;
    red_dot.active = !!isCanAct;
  }
}

/** The player's head and the frame around it. */
@RefClass
export class ModifyAvatarPanel extends bind(BasePanel, {
  head: PlayerHeadDataComponent,
  lb_name: GameLabel,
  lb_condition: GameLabel,
  btn_use: ColorCostBtnComponent,
  list: ScrollerListComponent,
  tabbar: TabBarComponent,
}) {
  override skinName = "player/prefabs/ModifyAvatarSkin";
  private choices: Choice[] = [];
  private index = 0;

  override init(): void {
    const { tabbar } = this.ui;
    tabbar.data = [{ index: 0, text: i18n("头像") }, { index: 1, text: i18n("头像框"), notice: NoticeType.PlayerFrame }];
    tabbar.onItemSelectCallback = () => this.build();
  }

  override addEvents(): void {
    const { list, btn_use } = this.ui;
    this.listen(list.node, ListEvent.ListItemTouched, (index: number) => {
      this.index = index;
      this.draw();
    });
    this.listen(btn_use, BtnEventType.OnTouchTap, this.use);
    this.listen(PlayerFrameModule.Ins, PlayerModuleEventType.frameAct, () => {
      PopMgr.Ins.show(i18n("激活成功"));
      this.rebuild();
    });
    this.listen(PlayerModule.Ins, PlayerModuleEventType.frameChange, this.rebuild);
    this.listen(PlayerModule.Ins, PlayerModuleEventType.PlayerInfoUpdate, this.rebuild);
  }

  override updateView(): void {
    this.ui.tabbar.setIndex(0);
  }

  private build(): void {
    this.choices = this.ui.tabbar.currentIndex ? frameChoices() : avatarChoices();
    this.index = Math.max(this.choices.findIndex(({ isUsed }) => isUsed), 0);
    this.draw();
  }

  /** What was chosen stays so, wherever it has moved. */
  private rebuild(): void {
    const code = this.chosen?.code;
    this.build();
    this.index = Math.max(this.choices.findIndex((choice) => choice.code === code), 0);
    this.draw();
  }

  private get chosen(): Choice | undefined {
    return this.choices[this.index];
  }

  private draw(): void {
    const { head, lb_name, lb_condition, btn_use, list } = this.ui;
    list.replaceAll(this.choices.map((choice, index): Tile => ({ choice, isChosen: index === this.index })));
    if (!this.chosen) return;
    const { type, code, picture, name, isGet, isUsed, isCanAct, condition } = this.chosen;
    const { avatar, frame } = PlayerModule.Ins.playerInfo!;
    const isFrame = type === Entity.EEntityTypeFrame;
    head.setData({ baseInfo: isFrame ? { avatar, frame: String(code) } : { avatar: picture, frame }, useAutoCB: () => {} });
    lb_name.string = name;
    lb_condition.string = isGet ? "" : condition;
    const isOff = isFrame && isUsed;
    btn_use.string = i18n(isOff ? "卸 下" : isFrame && !isGet ? "激 活" : "更 换");
    btn_use.color = isGet || isCanAct ? (isOff ? BTN_COLOR.BLUE : BTN_COLOR.YELLOW) : BTN_COLOR.GRAY;
    btn_use.cost = isFrame && !isGet ? GeneralConfig.entityOf(SummonerFrameLO.get(code)?.costs[0]) : null;
  }

  private use(): void {
    const { chosen } = this;
    if (!chosen) return PopMgr.Ins.show(i18n("请选择头像"));
    const { type, code, picture: avatar, isGet, isUsed, isCanAct, condition } = chosen;
    const isFrame = type === Entity.EEntityTypeFrame;
    if (isGet) {
      if (isFrame) PlayerInfoProxy.Ins.ChangeFrameRequest({ code: isUsed ? 0 : code });
      else PlayerInfoProxy.Ins.ChangeAvatarRequest({ type, code, avatar });
      this.close();
    } else if (isCanAct) PlayerFrameModule.Ins.actFrameRequest(code);
    else PopMgr.Ins.show(isFrame ? i18n("道具不足") : condition);
  }
}
