import { PlayerHead } from "@/component/ui/item/PlayerHead";
import { PerformType } from "@/core/constant/ClientEnum";
import { NumberFormatUtils, powerText } from "@/core/utils/NumberFormatUtils";
import { SDKMgr } from "@/core/utils/SDKMgr";
import { ZoneType } from "@/core/utils/ZoneConfig";
import { ZoneUtils } from "@/core/utils/ZoneUtils";
import { BaseView } from "@/core/view/BaseView";
import { Particle } from "@/engine/components/Particle";
import { Widget } from "@/engine/components/Widget";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { LanguageType } from "@/extension/language/LanguageType";
import { playerLanguage } from "@/extension/language/playerLanguage";
import { bind } from "@/extension/view/ResBase";
import { EBattleType_Battle_Enum } from "@/proxy/proto/BattleProto";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { EPropertyType_Property_Enum as Currency } from "@/proxy/proto/PropertyProto";
import { BattleMgr } from "../battle/BattleMgr";
import { BattleShellController, type IBattleShellView } from "../battle/BattleShellController";
import { BattleModule } from "../battle/BattleModule";
import { ChatBroadcastMsgView } from "../chat/ChatBroadcastMsgView";
import { CommonModule, CommonModuleEventType } from "../common/CommonModule";
import { openScreen } from "../common/openScreen";
import { ResourceBarComponent } from "../common/ResourceBarComponent";
import { NoticeMgr } from "../notice/NoticeMgr";
import { NoticeType } from "../notice/NoticeType";
import { PlayerModule } from "../player/PlayerModule";
import { PlayerModuleEventType } from "../player/PlayerModuleEventType";
import { DailyAdFloat } from "./DailyAdFloat";
import { DeveloperTools } from "./DeveloperTools";
import { HangUpButtons } from "./HangUpButtons";
import { HangUpChat } from "./HangUpChat";
import { HangUpModule, HangUpModuleEventType } from "./HangUpModule";
import { HangUpStage } from "./HangUpStage";
import { ModeShortcuts } from "./ModeShortcuts";
import { OfflineChest } from "./OfflineChest";
import { RecordButton } from "./RecordButton";
import { VoucherBar } from "./VoucherBar";

/** The red dot on the player's head. */
const HEAD_DOT = { x: 30, y: 30, scale: 0.6 };

const elements = {
  img_bg: GameSprite,
  air: Particle,
  battle_layer: Node,
  playerInfo: GameButton,
  playerHead: PlayerHead,
  playerName: GameLabel,
  lb_fightcap: GameLabel,
  gp_addPanel: Node,
  lb_addcoin: GameLabel,
  resourceBar: ResourceBarComponent,
  img_age_tips: Node,
};

/** The main screen: the idle battle, surrounded by the buttons to all features. */
@RefClass
export class HangUpView extends bind(BaseView, elements) implements IBattleShellView {
  override skinName = "hangup/prefabs/hangUpView";
  override isVital = true;
  override isOpaque = true;
  override ignoreWidgetTopAdjust = true;
  override ignoreWidgetBottomAdjust = true;
  private readonly buttons = new HangUpButtons();
  private readonly parts = [
    this.buttons, new HangUpStage(), new OfflineChest(), new ModeShortcuts(), new HangUpChat(), new ChatBroadcastMsgView(),
    new VoucherBar(), new RecordButton(), new DailyAdFloat(), new DeveloperTools(),
  ];
  /** Plays the idle battles in this screen. */
  private readonly shell = new BattleShellController(BattleMgr.Ins.getRuntime(EBattleType_Battle_Enum.EBattleTypeHangUpSystem));

  override init(root: Node): void {
    for (const part of this.parts) part.init(root);
    this.ui.img_age_tips.active = showsAge();
    // Shows the platform's button for customer service.
    if (SDKMgr.Ins.getPerformConfig(PerformType.TouTiao, false)) SDKMgr.Ins.sdk.cmd({ type: "TTKefu", visible: true });
    for (const child of root.children) {
      const widget = child.getComponent(Widget);
      if (widget && widget.top !== null && widget.bottom === null) widget.top += SDKMgr.Ins.appBarHeight;
    }
    this.ui.resourceBar.setData({
      data: [Currency.EPropertyTypeDiamond, Currency.EPropertyTypeGold].map((code) => [Entity.EEntityTypeMoney, code, true] as const),
    });
  }

  override addEvents(): void {
    for (const part of this.parts) {
      part.show();
      this.undo(() => part.dispose());
    }
    this.undo(NoticeMgr.Ins.addNoticeListener(NoticeType.HANGUP_PLAYER, this.ui.playerHead.node, HEAD_DOT));
    this.onPress(this.ui.playerInfo, () => openScreen("PlayerInfoPanel"));
    this.listen(HangUpModule.Ins, HangUpModuleEventType.CollectCoin, this.showCoins);
    this.listen(HangUpModule.Ins, HangUpModuleEventType.BattleStart, () => this.shell.start());
    this.showBattle(true);
    this.undo(() => this.showBattle(false));
    this.listen(CommonModule.Ins, CommonModuleEventType.FullScreenChange, (_event, [_isOfMenu, name]) => {
      this.showBattle(name === this.name);
    });
    this.listen(HangUpModule.Ins, HangUpModuleEventType.UpdateBtns, () => this.buttons.update());
    this.listen(HangUpModule.Ins, HangUpModuleEventType.updateActBtn, () => this.buttons.updateActivities());
    this.listen(HangUpModule.Ins, HangUpModuleEventType.ChallengeInfoUpdate, this.showSection);
    const { PlayerInfoUpdate, VerUpgradeInfo, QuestionnaireIdsUpdate } = PlayerModuleEventType;
    const { PlayerFightUpdate, LevelUp, PushAvatarPPush, frameChange } = PlayerModuleEventType;
    this.listen(PlayerModule.Ins, [PlayerInfoUpdate, VerUpgradeInfo, QuestionnaireIdsUpdate], () => this.updateView());
    this.listen(PlayerModule.Ins, [PlayerFightUpdate, LevelUp, PushAvatarPPush, frameChange], this.showPlayer);
  }

  override updateView(): void {
    this.buttons.update();
    this.showPlayer();
    this.showSection();
  }

  override destroy(): void {
    this.shell.clear(true);
  }

  onStartLoadResources(): void {}
  onFinishLoadResources(): void {}
  onBattleFrameShow(): void {}
  onBattleFrameHide(): void {}

  /** The main screen can't be closed. Its controller removes it when the player leaves the game. */
  override close(): void {}

  /** Behind another screen the battle goes on without sound. */
  private showBattle(isShown: boolean): void {
    if (isShown) this.shell.link(this, this.ui.battle_layer);
    else this.shell.unlink(this, this.ui.battle_layer);
  }

  private showCoins(_event: number, [isOpen, amount = 0]: [number, number?]): void {
    this.ui.gp_addPanel.active = isOpen === 1;
    this.ui.lb_addcoin.string = NumberFormatUtils.formatNumStyle1(amount, "+");
  }

  private showPlayer(): void {
    const { playerHead, playerName, lb_fightcap } = this.ui;
    const { name = "", fightCap = 0 } = PlayerModule.Ins.playerInfo ?? {};
    playerHead.data = PlayerModule.Ins.playerInfo ?? {};
    playerName.string = name;
    lb_fightcap.string = powerText(fightCap);
  }

  private showSection(): void {
    const background = BattleModule.Ins.setHangUpBattleBGByAtivity() || HangUpModule.Ins.background;
    this.ui.img_bg.source = background;
    this.ui.air.source = `${background}_air`;
  }
}

/** Whether the age rating has to stand beside the player's head, as a law demands. */
const showsAge = (): boolean =>
  ZoneUtils.Ins.area === ZoneType.SEA && playerLanguage() === LanguageType.Vietnam && !SDKMgr.Ins.isInReview;
