import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { BaseItem } from "@/component/ui/item/BaseItem";
import { ListView } from "@/component/ui/list/ListView";
import { HeroArtifactBaptizeLO } from "@/config/heroArtifact";
import type { Triple } from "@/config/table";
import { ConfigMgr } from "@/core/config/ConfigMgr";
import { GeneralConfig } from "@/core/config/GeneralConfig";
import { COLOR_CONFIG } from "@/core/constant/ClientEnum";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { UIUtils } from "@/core/utils/UIUtils";
import { BasePanel } from "@/core/view/BasePanel";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { i18n } from "@/extension/language/i18n";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { bind } from "@/extension/view/ResBase";
import { EColorType_Common_Enum as Color } from "@/proxy/proto/CommonProto";
import type { HeroArtifact_GameDef_S2C as Toy, HeroArtifactBaptizeAttr_GameDef_S2C as Entry } from "@/proxy/proto/GameDefProto";
import type { HeroArtifactBaptizeR_HeroArtifact_S2C as Reply } from "@/proxy/proto/HeroArtifactProto";
import { HeroArtifactProxy } from "@/proxy/proxy/HeroArtifactProxy";
import { ownRows } from "@/rules/rows";
import { openSlots, SLOTS } from "@/rules/toys";
import { askFirst } from "../common/CommonTipsDialog";
import { EntityDataLoader } from "../common/entites/EntityDataLoader";
import { isUnderWay, requestOnce } from "../common/once";
import { openScreen } from "../common/openScreen";
import { ResourceBarComponent } from "../common/ResourceBarComponent";
import { hasEntries, isReplyAboutToy, resetToy, rolledToy } from "./followedToys";
import { HeroArtifactDataLoader } from "./HeroArtifactEntity";
import { HeroArtifactEventType as Event, HeroArtifactModule } from "./HeroArtifactModule";
import { type EntrySlot, ToyBaptizeViewEffectItem, ToyBaptizeViewItem } from "./ToyBaptizeViewItem";

/** Seconds until a tap counts again. */
const TAP_SECONDS = 0.5;
/** Key of the roll under way. */
const ROLL = "roll toy";

const costOf = (name: string): Triple[] => ConfigMgr.getConstJson<Triple[]>(name) ?? [];

/** Rolls new entries for a toy, except for those that are locked. */
@RefClass
export class ToyBaptizeView extends bind(BasePanel, {
  toyItem: BaseItem,
  toyName: GameLabel,
  resourceBar: ResourceBarComponent,
  attrList: ListView,
  attrEffectList: ListView,
  costBar: ResourceBarComponent,
  baptizeBtn: CommonButtonComponent,
  rebornBtn: CommonButtonComponent,
  exchangeBtn: GameButton,
}) {
  static override readonly demo = () => ({ uuid: HeroArtifactModule.Ins.artifactList.findLast(hasEntries)?.uuid });

  override skinName = "toyMain/prefabs/view/toyBaptizeView";
  private uuid = "";
  private locks = new Set<number>();
  /** Slots that were locked in the last request. */
  private requestedLocks = new Set<number>();
  private lastTapTime = 0;

  override init(): void {
    this.ui.attrList.setItemComponent(ToyBaptizeViewItem);
    this.ui.attrEffectList.setItemComponent(ToyBaptizeViewEffectItem);
  }

  override addEvents(): void {
    const { baptizeBtn, rebornBtn, exchangeBtn } = this.ui;
    // A tap before the answer is told to wait.
    baptizeBtn.awaitsReplies = false;
    this.onPress(baptizeBtn, this._onBaptizeBtnClick);
    this.onPress(rebornBtn, this._onRebornBtnClick);
    this.onPress(exchangeBtn, this._onExchangeBtnClick);
    const module = HeroArtifactModule.Ins;
    const isAboutShownToy = (): boolean => isReplyAboutToy(this.uuid);
    this.listen(module, Event.HeroArtifactBaptizeRResponse, (_event, [reply]) => {
      if (isAboutShownToy()) this.onRolled(reply as Reply);
    });
    this.listen(module, Event.HeroArtifactBaptizeResetRResponse, (_event, [reply]) => {
      if (isAboutShownToy()) this.onReset(reply as Reply);
    });
    this.listen(module, Event.HeroArtifactBaptizeExchangeRResponse, (_event, [, uuid]) => {
      if (isAboutShownToy()) this.showToy(uuid as string);
      else this.draw();
    });
    this.listen(module, Event.ToysReloaded, (_event, [find]) => {
      const { uuid } = find(this.uuid) ?? {};
      if (uuid && uuid !== this.uuid) return this.showToy(uuid);
      for (const slot of this.locks) if (!this.entryOf(slot)) this.locks.delete(slot);
      this.draw();
    });
  }

  override updateView({ uuid }: { uuid?: string }): void {
    if (!uuid) return;
    this.showToy(uuid);
    HeroArtifactModule.Ins.needShowToyBaptizeUnlockRed = 0;
  }

  private get toy(): Toy {
    return HeroArtifactModule.Ins.getArtifact(this.uuid) ?? {};
  }

  private entryOf(slot: number): Entry | null | undefined {
    return this.toy.baptizeAttr?.getValue(slot);
  }

  /** Shows a toy, with the locks that it has. */
  private showToy(uuid: string): void {
    this.uuid = uuid;
    this.locks = new Set(SLOTS.filter((slot) => this.entryOf(slot)?.isLock));
    this.ui.attrEffectList.node.active = false;
    this.draw();
  }

  private draw(): void {
    const { toyItem, toyName, resourceBar } = this.ui;
    const loader = HeroArtifactDataLoader.of(this.toy);
    Object.assign(toyItem, { isShowNumLabel: false, isShowLevelLabel: false, touchEnable: false });
    toyItem.loader = loader;
    UIUtils.showName(toyName, loader);
    const prices = [...costOf("HeroArtifactBaptizeCost"), ...costOf("HeroArtifactBaptizeLockCost")];
    resourceBar.setData({ data: prices.map(([type, code]) => [type, code]) });
    this.drawSlots();
  }

  private drawSlots(): void {
    const openCount = openSlots(this.toy.code ?? 0, ownRows);
    this.ui.attrList.dataProvider = SLOTS.map((slotId): EntrySlot => {
      const { attrCode = 0, attrValue = 0 } = this.entryOf(slotId) ?? {};
      return {
        slotId,
        attrId: attrCode,
        attrValue,
        lock: this.locks.has(slotId),
        open: slotId <= openCount,
        hideOpenTips: slotId > openCount + 1,
        onLock: (slot) => this._onLockBtnClick(slot),
      };
    });
    this.ui.costBar.setData({ data: this._getBaptizeCost().map(([type, code, num]) => [type, code, false, num]) });
  }

  private _getBaptizeCost(): Triple[] {
    const lockCount = this.locks.size;
    const lockCosts = lockCount ? costOf("HeroArtifactBaptizeLockCost") : [];
    return [...costOf("HeroArtifactBaptizeCost"), ...lockCosts.map(([type, code, num]): Triple => [type, code, num * lockCount])];
  }

  private _onLockBtnClick(slot: number): void {
    const openCount = openSlots(this.toy.code ?? 0, ownRows);
    if (slot > openCount) return PopMgr.Ins.show(i18n("未开启"));
    if (!this.entryOf(slot)?.attrCode) return PopMgr.Ins.show(i18n("无法锁定空属性"));
    const maxLocks = openCount - 1;
    if (this.locks.has(slot)) this.locks.delete(slot);
    else if (this.locks.size < maxLocks) this.locks.add(slot);
    else return PopMgr.Ins.show(maxLocks ? i18n`您最多只能选择锁定${maxLocks}条属性！` : i18n("仅有1条属性，无法锁定！"));
    this.drawSlots();
  }

  private _onBaptizeBtnClick(): void {
    const now = TimeMgr.Ins.realTime;
    if (this.lastTapTime && now - this.lastTapTime <= TAP_SECONDS) return;
    this.lastTapTime = now;
    if (!HeroArtifactModule.Ins.isArtifactCanBaptize(this.uuid)) return PopMgr.Ins.show(i18n("当前玩具无法洗练"));
    if (isUnderWay(ROLL)) return PopMgr.Ins.show(i18n("正在处理中，请稍后"));
    if (!EntityDataLoader.Ins.checkEnough(this._getBaptizeCost(), true)) return;
    const quality = this.bestQualityAtRisk();
    if (!quality) return this._doBaptize();
    const colour = `<color=${GeneralConfig.getColorByColor(quality)}>${i18n(COLOR_CONFIG[quality]?.qualityName ?? "")}</color>`;
    const warning = i18n`已洗练出${colour}品质的属性词条，若再次洗练将不会保留当前未锁定的词条，请问是否执行该操作？`;
    this.askWarning(warning, () => this._doBaptize());
  }

  /** Asks about the entries that the toy has now. */
  private askWarning(commonTips: string, act: () => void): void {
    const entries = (): string => JSON.stringify(SLOTS.map((slot) => this.entryOf(slot)));
    const entriesBefore = entries();
    askFirst({ commonTips, richTextMaxWidth: 420, isDue: () => entries() === entriesBefore }, act);
  }

  /** Returns the highest quality among the entries that would be lost; 0 below orange. */
  private bestQualityAtRisk(): number {
    const unlockedSlots = SLOTS.filter((slot) => !this.locks.has(slot));
    const qualities = unlockedSlots.map((slot) => HeroArtifactBaptizeLO.get(this.entryOf(slot)?.attrCode ?? 0)?.attrQuality ?? 0);
    const best = Math.max(...qualities);
    return best >= (Color.EColorTypeOrange as number) ? best : 0;
  }

  private _doBaptize(): void {
    requestOnce(ROLL, () => {
      this.requestedLocks = new Set(this.locks);
      const slotLock = [...this.requestedLocks].sort().map((lockSlotId) => ({ lockSlotId }));
      return HeroArtifactProxy.Ins.HeroArtifactBaptizeRequest({ uuid: this.uuid, slotLock });
    });
  }

  private onRolled({ heroArtifactList }: Reply): void {
    const toy = rolledToy(heroArtifactList);
    if (!toy) return this.logWarning("找不到洗练后的玩具");
    this.uuid = toy.uuid ?? "";
    this.draw();
    // A tap right after the answer was meant before it.
    this.lastTapTime = TimeMgr.Ins.realTime;
    this.ui.attrEffectList.node.active = true;
    const newEntryIn = (slot: number): number => (this.requestedLocks.has(slot) ? 0 : (this.entryOf(slot)?.attrCode ?? 0));
    this.ui.attrEffectList.dataProvider = SLOTS.map((slot) => ({ attrId: newEntryIn(slot) }));
  }

  private _onRebornBtnClick(): void {
    if (!hasEntries(this.toy)) return PopMgr.Ins.show(i18n("该玩具已经是初始状态"));
    this.askWarning(i18n("将玩具的洗练状态重置为初始状态，不返还洗练材料"), () => {
      HeroArtifactProxy.Ins.HeroArtifactBaptizeResetRequest({ uuid: this.uuid });
    });
  }

  private onReset({ heroArtifactList }: Reply): void {
    PopMgr.Ins.show(i18n("玩具洗练重置成功"));
    const toy = resetToy(heroArtifactList);
    if (toy) this.showToy(toy.uuid ?? "");
    else this.logWarning("找不到洗练后的玩具");
  }

  private _onExchangeBtnClick(): void {
    if (!hasEntries(this.toy)) return PopMgr.Ins.show(i18n("未洗练过的玩具不能交换属性"));
    openScreen("ToyBaptizeExchangeView", { uuid: this.uuid });
  }
}
