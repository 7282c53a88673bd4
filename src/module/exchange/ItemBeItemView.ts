import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { HelpButtonComponent } from "@/component/ui/HelpButtonComponent";
import { BaseItem } from "@/component/ui/item/BaseItem";
import { UIMgr } from "@/core/manager/UIMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { UIUtils } from "@/core/utils/UIUtils";
import { BasePanel } from "@/core/view/BasePanel";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { showOnce } from "@/extension/game/playOnce";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import type { UseProp_Bag_C2S } from "@/proxy/proto/BagProto";
import { EEntityType_Common_Enum as Entity, MODULE_Common_Enum as Feature } from "@/proxy/proto/CommonProto";
import { isReplyAbout } from "@/proxy/proxy";
import { BagProxy } from "@/proxy/proxy/BagProxy";
import { ownRows } from "@/rules/rows";
import { ticketOf } from "@/rules/tickets";
import { isUntrained } from "@/rules/treasures";
import { BagModule, BagModuleEventType } from "../bag/BagModule";
import type { ItemDataLoader } from "../bag/ItemEntity";
import { EntityDataLoader } from "../common/entites/EntityDataLoader";
import { openScreen } from "../common/openScreen";
import { MagicalDataLoader } from "../magical/MagicalEntity";
import { MagicalModule } from "../magical/MagicalModule";
import { HeroRuneDataLoader } from "../rune/RuneEntity";
import { RuneModule } from "../rune/RuneModule";
import { BagConverSelectView, type Candidate, type Piece } from "./BagConverSelectView";

/** Exchanges a ticket and a treasure or rune for the piece that the ticket names. */
@RefClass
export class ItemBeItemView extends bind(BasePanel, {
  tittle_338: GameLabel,
  btn_help: HelpButtonComponent,
  lb_desc: GameLabel,
  slot: GameButton,
  item_mask0: Node,
  img_add_0: Node,
  originRuneItem: BaseItem,
  targetRuneItem: BaseItem,
  pushNameLeft: GameLabel,
  pushNameRight: GameLabel,
  pushName: GameLabel,
  ColorBtn: CommonButtonComponent,
  successSpine: GameSpine,
}) {
  static override readonly demo = (): ItemDataLoader =>
    EntityDataLoader.Ins.getDataLoaderByTypeCode(Entity.EEntityTypeItem, 34100021) as ItemDataLoader;

  override skinName = "bag/prefabs/view/itemBeItemView";
  private ticket!: ItemDataLoader;
  private chosen: Piece | undefined;
  /** Whether a request is under way. */
  private isConverting = false;

  override addEvents(): void {
    this.onPress(this.ui.slot, this.openChoice);
    this.onPress(this.ui.ColorBtn, this.convert);
    this.listen(BagModule.Ins, BagModuleEventType.UseBagItem, () => {
      if (isReplyAbout<UseProp_Bag_C2S>({ code: this.ticket.code })) this.close();
    });
  }

  private get ticketRules(): ReturnType<typeof ticketOf> {
    return ticketOf(this.ticket.config!, ownRows);
  }

  override updateView(ticket: ItemDataLoader | undefined): void {
    if (!ticket) return;
    this.ticket = ticket;
    this.isConverting = false;
    const { tittle_338, btn_help, lb_desc, pushName, img_add_0, targetRuneItem, pushNameRight, successSpine } = this.ui;
    const { isOfTreasures, target } = this.ticketRules;
    const type = isOfTreasures ? Entity.EEntityTypeMagical : Entity.EEntityTypeRune;
    const loader = EntityDataLoader.Ins.getDataLoader({ type, code: target })!;
    tittle_338.string = isOfTreasures ? i18n("神器转换") : i18n("符文转换");
    pushName.string = isOfTreasures ? i18n("请选择神器") : i18n("请选择符文");
    btn_help.moduleId = isOfTreasures ? Feature.ExchangeMagical : Feature.ExchangeRune;
    lb_desc.string = ticket.desc;
    targetRuneItem.touchEnable = !isOfTreasures;
    targetRuneItem.isShowNumLabel = false;
    targetRuneItem.loader = loader;
    UIUtils.showName(pushNameRight, loader);
    successSpine.node.active = false;
    UIUtils.showPlus(img_add_0, true);
    this.choose(undefined);
  }

  private choose(piece: Piece | undefined): void {
    this.chosen = piece;
    const { item_mask0, originRuneItem, pushNameLeft, pushName } = this.ui;
    item_mask0.active = pushName.node.active = !piece;
    originRuneItem.node.active = !!piece;
    originRuneItem.isShowNumLabel = false;
    originRuneItem.isShowLevelLabel = false;
    originRuneItem.loader = piece ?? null;
    UIUtils.showName(pushNameLeft, piece);
  }

  private openChoice(): void {
    if (this.isConverting) return;
    const { isOfTreasures, takes } = this.ticketRules;
    const pieces: Piece[] = isOfTreasures
      ? MagicalModule.Ins.treasures.filter(takes).map(MagicalDataLoader.of)
      : [...RuneModule.Ins.runeList].filter(takes).map(HeroRuneDataLoader.of);
    const curChooseUUid = this.chosen?.uuid;
    const onClick = (piece: Piece): void => {
      UIMgr.Ins.close(BagConverSelectView);
      this.choose(piece.uuid === curChooseUUid ? undefined : piece);
    };
    const list = pieces.map((itemInfo): Candidate => {
      return { itemInfo, curChooseUUid, onClick, isGary: isOfTreasures && !isUntrained(itemInfo.originData ?? {}) };
    });
    const rank = ({ itemInfo, isGary }: Candidate): number => {
      if (itemInfo.uuid === curChooseUUid) return 0;
      return isGary ? 2 : 1;
    };
    const type = isOfTreasures ? Entity.EEntityTypeMagical : Entity.EEntityTypeRune;
    openScreen(BagConverSelectView, { list: list.sort((a, b) => rank(a) - rank(b)), type });
  }

  private convert(): void {
    const { chosen, ticket: { code }, ui: { successSpine } } = this;
    if (this.isConverting) return;
    if (!chosen) {
      return PopMgr.Ins.show(this.ticketRules.isOfTreasures ? i18n("请先选择需要消耗的神器") : i18n("请先选择需要消耗的符文"));
    }
    this.isConverting = true;
    this.undo(showOnce(successSpine, "ui_fwjh_hc", () => {
      const request = BagProxy.Ins.UsePropRequest({ code, num: 1, ext: JSON.stringify([chosen.uuid]) });
      request.whenEnded(() => {
        this.isConverting = false;
      });
      this.whenDone(request, BagModule.Ins.spentSinceNow(code), () => this.close());
    }));
  }
}
