import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { BaseItem } from "@/component/ui/item/BaseItem";
import { ListView } from "@/component/ui/list/ListView";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { BasePanel } from "@/core/view/BasePanel";
import { parseColor } from "@/engine/color";
import { Node } from "@/engine/Node";
import { stopTweens, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { showOnce } from "@/extension/game/playOnce";
import { i18n } from "@/extension/language/i18n";
import { bind, type Bound } from "@/extension/view/ResBase";
import type { HeroArtifact_GameDef_S2C as Toy } from "@/proxy/proto/GameDefProto";
import { HeroArtifactProxy } from "@/proxy/proxy/HeroArtifactProxy";
import { SLOTS } from "@/rules/toys";
import { askFirst } from "../common/CommonTipsDialog";
import { openScreen } from "../common/openScreen";
import { hasEntries } from "./followedToys";
import { HeroArtifactDataLoader } from "./HeroArtifactEntity";
import { HeroArtifactEventType as Event, HeroArtifactModule } from "./HeroArtifactModule";
import { entryAttr, type ToyAttr } from "./ToyAttrComp";

/** Colour of the text where no toy is selected. */
const EMPTY_COLOR = "#fff4d4";

const toyOf = (uuid?: string): Toy | undefined => HeroArtifactModule.Ins.getArtifact(uuid);
const slotCountOf = (toy?: Toy): number => HeroArtifactModule.Ins.GetToyUnlockCount(toy?.code ?? 0);

/** Returns how many entries can be kept if one toy has fewer slots; 0 if both have the same number. */
function getRetainNum(left?: Toy, right?: Toy): number {
  if (!left || !right) return 0;
  const leftSlots = slotCountOf(left);
  const rightSlots = slotCountOf(right);
  return leftSlots === rightSlots ? 0 : Math.min(leftSlots, rightSlots);
}

function slotOf(toy: Toy | undefined, slotId: number): ToyAttr {
  const entry = toy?.baptizeAttr?.getValue(slotId);
  return { slotId, attr: entry?.attrCode ? entryAttr(entry) : undefined };
}

/** Nodes that show a toy with its entries. */
const TOY_COLUMN = {
  toyButton: GameButton,
  toyItem: BaseItem,
  emptyNode: Node,
  toyName: GameLabel,
  toyCount: GameLabel,
  attrList: ListView,
};

/** Shows a toy with its entries. */
function showToy(ui: Bound<typeof TOY_COLUMN>, toy: Toy | undefined, attrs: ToyAttr[], count = ""): void {
  const { toyItem, emptyNode, toyName, toyCount, attrList } = ui;
  toyItem.node.active = !!toy;
  emptyNode.active = !toy;
  const loader = toy && HeroArtifactDataLoader.of(toy);
  Object.assign(toyItem, { isShowNumLabel: false, touchEnable: false });
  if (loader) toyItem.loader = loader;
  toyName.string = loader?.name ?? i18n("请选择玩具");
  toyName.node.color = parseColor(loader ? GeneralConfig.getColorByColor(loader.color) : EMPTY_COLOR);
  toyCount.string = count;
  toyCount.node.active = !!count;
  attrList.dataProvider = attrs;
}

interface Side {
  uuid?: string;
  onClick?(): void;
  canSelect?: boolean;
  retainNum?: number;
}

/** One of the toys that exchange their entries. */
@RefClass
export class ToyBaptizeExchangeViewItem extends bind(BaseComponent<Side>, TOY_COLUMN) {
  override onEnable(): void {
    this.onPress(this.ui.toyButton, () => this.data.onClick?.());
  }

  override setData(side: Side): void {
    super.setData(side);
    const { uuid, canSelect, retainNum } = side;
    const toy = toyOf(uuid);
    const slots = SLOTS.slice(0, slotCountOf(toy)).map((slot) => ({ ...slotOf(toy, slot), canSelect, retainNum }));
    const tickedCount = HeroArtifactModule.Ins.CurSlotExchange.length;
    showToy(this.ui, toy, toy ? slots : [], canSelect ? i18n`保留属性: ${tickedCount}/${retainNum}` : "");
  }
}

/** Exchanges the entries of two toys. */
@RefClass
export class ToyBaptizeExchangeView extends bind(BasePanel, {
  leftItem: ToyBaptizeExchangeViewItem,
  rightItem: ToyBaptizeExchangeViewItem,
  exchangeBtn: CommonButtonComponent,
  showChange: CommonButtonComponent,
  exchangeSuccTips: GameLabel,
  exchangeSuccEffect: GameSpine,
}) {
  static override readonly demo = () => ({ uuid: HeroArtifactModule.Ins.artifactList.findLast(hasEntries)?.uuid });

  override skinName = "toyMain/prefabs/view/toyBaptizeExchangeView";
  private leftUuid = "";
  private rightUuid: string | undefined;
  /** Whether a request is under way. A second one would undo the exchange. */
  private busy = false;

  override addEvents(): void {
    const { exchangeBtn, showChange } = this.ui;
    this.onPress(exchangeBtn, this._onExchangeBtnClick);
    this.onPress(showChange, this._onShowChangeBtnClick);
    this.listen(HeroArtifactModule.Ins, Event.HeroArtifactChangeUp, this._updateTips);
    // A reset that was asked for before this screen opened can also move the toy on the left.
    this.listen(HeroArtifactModule.Ins, Event.ArtifactListUpdate, (_event, [find]) => {
      const leftUuid = find(this.leftUuid)?.uuid ?? this.leftUuid;
      if (leftUuid === this.leftUuid && find(this.rightUuid)?.uuid === this.rightUuid) return this._updateTips();
      this.leftUuid = leftUuid;
      this._onRightUuidChange(undefined);
    });
    this.listen(HeroArtifactModule.Ins, Event.HeroArtifactBaptizeExchangeRResponse, (_event, [, uuid]) => {
      if (uuid === this.leftUuid) this.onExchanged();
    });
  }

  override updateView({ uuid = "" }: { uuid?: string }): void {
    this.leftUuid = uuid;
    this.ui.exchangeSuccEffect.node.active = false;
    this.ui.exchangeSuccTips.node.opacity = 0;
    this._onRightUuidChange(undefined);
  }

  override onClose(): void {
    stopTweens(this.ui.exchangeSuccTips.node);
    HeroArtifactModule.Ins.CurSlotExchange = [];
  }

  private get retainNum(): number {
    return getRetainNum(toyOf(this.leftUuid), toyOf(this.rightUuid));
  }

  private _onRightUuidChange(uuid: string | undefined): void {
    HeroArtifactModule.Ins.CurSlotExchange = [];
    this.rightUuid = uuid;
    this._updateTips();
  }

  private _updateTips(): void {
    const { leftUuid, rightUuid, retainNum } = this;
    const hasLeftMore = slotCountOf(toyOf(leftUuid)) > slotCountOf(toyOf(rightUuid));
    this.ui.leftItem.data = { uuid: leftUuid, canSelect: retainNum > 0 && hasLeftMore, retainNum };
    this.ui.rightItem.data = { uuid: rightUuid, canSelect: retainNum > 0 && !hasLeftMore, retainNum, onClick: () => this.choosePartner() };
  }

  private choosePartner(): void {
    const onChooseToy = (uuid: string): void => this._onRightUuidChange(uuid);
    openScreen("ToyBaptizeExchangeSelectView", { exchangeTarget: this.leftUuid, onChooseToy });
  }

  /** Returns what the player has yet to select, as text. */
  private get missingSelection(): string {
    const { retainNum } = this;
    if (!toyOf(this.rightUuid)) return i18n("请先选择要交换的玩具");
    if (retainNum && HeroArtifactModule.Ins.CurSlotExchange.length !== retainNum) return i18n("请先选择要保留的属性");
    return "";
  }

  /** Whether both toys and the entries to keep are selected. Shows what is missing. */
  private isReady(): boolean {
    const { missingSelection } = this;
    if (missingSelection) PopMgr.Ins.show(missingSelection);
    return !missingSelection;
  }

  private _onShowChangeBtnClick(): void {
    const { leftUuid, rightUuid } = this;
    if (this.isReady()) openScreen(ToyBaptizeExchangeResultView, { leftUuid, rightUuid });
  }

  private _onExchangeBtnClick(): void {
    if (this.busy || !this.isReady()) return;
    if (!this.retainNum) return this.ExchangeClick();
    askFirst(i18n("尚未勾选保留的属性将会在转换之后舍弃，是否继续进行玩具洗练转换的操作"), () => this.ExchangeClick());
  }

  private ExchangeClick(): void {
    const left = toyOf(this.leftUuid);
    const right = toyOf(this.rightUuid);
    if (this.busy || !left || !right) return;
    this.busy = true;
    const slotExchange = HeroArtifactModule.Ins.CurSlotExchange.map((lockSlotId) => ({ lockSlotId }));
    const message = { uuidLeft: left.uuid, uuidRight: right.uuid, slotExchange };
    const request = HeroArtifactProxy.Ins.HeroArtifactBaptizeExchangeRequest(message, [{ ...left }, { ...right }]);
    // A late answer also has to tell where the toy on the left is.
    request.keepsArgs = true;
    request.whenEnded(() => {
      this.busy = false;
    });
  }

  private onExchanged(): void {
    this._onRightUuidChange(undefined);
    const { exchangeSuccEffect: effect, exchangeSuccTips: { node: tips } } = this.ui;
    stopTweens(tips);
    tips.opacity = 0;
    tween(tips).delay(0.5).to(0.5, { opacity: 255 }).to(1, { opacity: 0 }).start();
    effect.source = "toyMain/new_spine/ui_xlcg/ui_xlcg";
    this.undo(showOnce(effect, "ui_xlcg"));
  }
}

/** A toy after the exchange. */
@RefClass
export class ToyBaptizeResultViewItem extends bind(BaseComponent<{ toy: Toy; attrs: ToyAttr[] }>, TOY_COLUMN) {
  override setData(data: { toy: Toy; attrs: ToyAttr[] }): void {
    super.setData(data);
    showToy(this.ui, data.toy, data.attrs);
  }
}

/** Preview of an exchange. */
@RefClass
export class ToyBaptizeExchangeResultView extends bind(BasePanel, {
  exchangeBtn: CommonButtonComponent,
  leftItem: ToyBaptizeResultViewItem,
  rightItem: ToyBaptizeResultViewItem,
}) {
  static override readonly demo = () => {
    HeroArtifactModule.Ins.CurSlotExchange = [3, 1];
    const [left, right] = HeroArtifactModule.Ins.artifactList.filter(hasEntries);
    return { leftUuid: left?.uuid, rightUuid: right?.uuid };
  };

  override skinName = "toyMain/prefabs/view/toyBaptizeExchangeResultView";

  override addEvents(): void {
    this.onPress(this.ui.exchangeBtn, this.close);
  }

  override updateView({ leftUuid, rightUuid }: { leftUuid?: string; rightUuid?: string }): void {
    const left = toyOf(leftUuid);
    const right = toyOf(rightUuid);
    if (!left || !right) return this.close();
    this.ui.leftItem.data = { toy: left, attrs: this.attrsAfter(left, right) };
    this.ui.rightItem.data = { toy: right, attrs: this.attrsAfter(right, left) };
  }

  /** Returns the entries that a toy gets from the other one, with the empty slots at the end. */
  private attrsAfter(toy: Toy, partner: Toy): ToyAttr[] {
    const hasFewerSlots = slotCountOf(toy) < slotCountOf(partner);
    const slots = hasFewerSlots ? HeroArtifactModule.Ins.CurSlotExchange : SLOTS.slice(0, slotCountOf(toy));
    const attrs = slots.map((slot) => slotOf(partner, slot));
    return [...attrs.filter(({ attr }) => attr), ...attrs.filter(({ attr }) => !attr)];
  }
}
