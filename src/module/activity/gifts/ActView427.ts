import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { BaseItem } from "@/component/ui/item/BaseItem";
import { ListItemRenderComponent } from "@/component/ui/list/ListItemRenderComponent";
import { ListView } from "@/component/ui/list/ListView";
import type { Triple } from "@/config/table";
import { BTN_COLOR } from "@/core/constant/ClientEnum";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { Node } from "@/engine/Node";
import { stopTweens, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { type ChosenGiftRow, chosenGifts, Operation } from "@/rules/activity/chosenGifts";
import { toReward } from "@/rules/costs";
import { REWARD_STATUS as Status } from "@/rules/rewardStatus";
import { EntityDataLoader } from "../../common/entites/EntityDataLoader";
import { openScreen } from "../../common/openScreen";
import { ActCommonListView } from "../ActCommonListView";
import { activity } from "../ActivityConfig";
import type { ActivityDataItem } from "../ActivityDataComponent";
import { ActivityModule } from "../ActivityModule";
import { ActivityBasePanel } from "../base/ActivityBasePanel";
import { showRowButton } from "../rowButton";

const loaderOf = (item: Triple) => EntityDataLoader.Ins.getDataLoader(toReward(item))!;
const isClaimed = ({ status }: Pick<ActivityDataItem, "status">): boolean => status === Status.RECEIVED;

interface SlotItem {
  item?: Triple;
  isChoose: boolean;
  /** Missing once the pack is claimed. */
  btnFunc?: () => void;
}

/** A slot of a pack, filled or still to be chosen. */
@RefClass
export class ActView427RewardComp extends bind(ListItemRenderComponent<SlotItem>, {
  baseItemNode: BaseItem, choose: GameButton, chooseImage: Node, cha_img: Node,
}) {
  override onEnable(): void {
    super.onEnable();
    this.onPress(this.ui.choose, () => this.data.btnFunc?.());
  }

  override onDisable(): void {
    stopTweens(this.ui.chooseImage.children[0]!);
  }

  override setData(slot: SlotItem): void {
    super.setData(slot);
    const { baseItemNode, choose, chooseImage, cha_img } = this.ui;
    const { item, isChoose, btnFunc } = slot;
    baseItemNode.node.active = !!item;
    if (item) baseItemNode.data = toReward(item);
    baseItemNode.touchEnable = !isChoose;
    choose.node.active = isChoose && !!btnFunc;
    chooseImage.active = isChoose && !item;
    cha_img.active = isChoose && !!item;
    const prompt = chooseImage.children[0]!;
    stopTweens(prompt);
    prompt.opacity = 255;
    tween(prompt).to(1, { opacity: 0 }).to(1.5, { opacity: 255 }).repeat().start();
  }
}

interface Pack extends ActivityDataItem {
  slots: SlotItem[];
}

/** A pack with its places. */
@RefClass
export class ActView427ItemComp extends bind(ListItemRenderComponent<Pack>, {
  img_bg: GameSprite, lb_title: GameLabel, lb_cur: GameLabel, lb_max: GameLabel, gp_rewards: ListView, btn_operate: CommonButtonComponent,
  receive_flag: Node,
}) {
  override onEnable(): void {
    super.onEnable();
    this.onPress(this.ui.btn_operate, () => this.data.btnFunc?.(this.data));
  }

  override setData(pack: Pack): void {
    super.setData(pack);
    const { img_bg, lb_title, lb_cur, lb_max, gp_rewards, btn_operate, receive_flag } = this.ui;
    const { title = "", key = 0, max = 0, slots } = pack;
    const isOver = isClaimed(pack);
    img_bg.source = `activity/new_ui/entrance/lhhd_img_hdlb${isOver ? 2 : 1}`;
    lb_title.string = i18n(ActivityModule.Ins.getLang(title));
    lb_cur.string = String(key);
    lb_max.string = max ? `/${max}` : "";
    for (const label of [lb_cur, lb_max]) label.node.color = isOver ? 0x39e3dd : 0xffe466;
    gp_rewards.dataProvider = slots;
    receive_flag.active = isOver;
    btn_operate.node.active = !isOver;
    showRowButton(btn_operate, pack);
  }
}

/** Packs that players put together. */
@RefClass
export class ActView427 extends ActCommonListView<typeof chosenGifts> {
  override skinName = "activity/prefabs/views/ActView427";

  override draw(): void {
    super.draw();
    this.showNote(i18n("礼包每日零点刷新重置"));
  }

  override itemOf(row: ChosenGiftRow): ActivityDataItem {
    const { id: giftType, slots, goods } = row;
    const slotItems = slots.map(({ pos, item, offers }): SlotItem => {
      const choose = (): void => openScreen(ActView427Choose, { activityCode: this.code, giftType, pos });
      return { item, isChoose: !!offers, btnFunc: isClaimed(row) ? undefined : choose };
    });
    // Looks and sorting don't depend on whether slots are still to be filled.
    const openStatus = goods ? Status.CANBUY : Status.AVAILABLE;
    return { ...row, status: isClaimed(row) ? row.status : openStatus, slots: slotItems } as Pack;
  }

  override getDataList(): ActivityDataItem[] {
    const ids = this.rows.map(({ id }) => id);
    return super.getDataList().sort(
      (a, b) => a.status - b.status || (a.goods ?? 0) - (b.goods ?? 0) || ids.indexOf(a.id) - ids.indexOf(b.id),
    );
  }

  override onBtnTap(row: ActivityDataItem): void {
    if ((row as Pack).slots.some(({ item }) => !item)) PopMgr.Ins.show(i18n("请先选择道具"));
    else this.tap(row);
  }
}

interface Choice {
  item: Triple;
  isChosen: boolean;
}

@RefClass
export class ActView427ChooseComp extends bind(ListItemRenderComponent<Choice>, { base_item: BaseItem, backBg: Node, img_chose: Node }) {
  override setData(choice: Choice): void {
    super.setData(choice);
    const { base_item, backBg, img_chose } = this.ui;
    base_item.data = toReward(choice.item);
    backBg.active = img_chose.active = choice.isChosen;
  }
}

/** A slot of a pack. */
interface SlotPlace {
  activityCode: number;
  giftType: number;
  pos: number;
}

/** Lets the player choose the content of a slot. */
@RefClass
export class ActView427Choose extends bind(ActivityBasePanel<typeof chosenGifts>, {
  base_item: BaseItem, chooseImage: Node, tipLabel: GameLabel, desc: GameLabel, noChoose: GameLabel, list: ListView,
  btn_sure: CommonButtonComponent, btn_cancel: CommonButtonComponent,
}) {
  static readonly demo: SlotPlace = { activityCode: Act.CustomizedGift, giftType: 2, pos: 2 };
  private place = ActView427Choose.demo;
  private curItem: Triple | undefined;

  override initRunData(place: SlotPlace): void {
    super.initRunData(place);
    this.place = place;
    this.curItem = undefined;
  }

  override addEvents(): void {
    super.addEvents();
    const { list, btn_sure, btn_cancel } = this.ui;
    this.onPick(list, ({ item }: Choice) => {
      this.curItem = item;
      this.draw();
    });
    this.onPress(btn_sure, this.confirm);
    this.onPress(btn_cancel, this.close);
  }

  override draw(): void {
    const { base_item, chooseImage, tipLabel, desc, noChoose, list, btn_sure } = this.ui;
    const { giftType, pos } = this.place;
    const pack = this.rows.find(({ id }) => id === giftType);
    const slot = pack?.slots.find((candidate) => candidate.pos === pos);
    // Begins with what the slot holds already.
    this.curItem ??= slot?.item;
    const chosen = this.curItem;
    base_item.node.active = tipLabel.node.active = desc.node.active = !!chosen;
    chooseImage.active = noChoose.node.active = !chosen;
    btn_sure.color = chosen ? BTN_COLOR.YELLOW : BTN_COLOR.GRAY;
    btn_sure.enabled = !!chosen;
    const [, chosenCode, num] = chosen ?? [];
    list.dataProvider = (slot?.offers ?? []).map((item): Choice => ({ item, isChosen: item[1] === chosenCode }));
    if (!chosen) return;
    const loader = loaderOf(chosen);
    base_item.data = toReward(chosen);
    tipLabel.string = `${loader.name} x${num}`;
    desc.string = loader.desc;
  }

  private confirm(): void {
    const { place: { giftType, pos }, curItem } = this;
    if (!curItem) return;
    const args = { id: Operation.Fill, giftType, giftPos: pos, item: curItem };
    ActivityModule.Ins.doCommonOperation({ code: this.code, jsonArgs: JSON.stringify(args) });
    this.close();
  }
}

activity(chosenGifts)([Act.CustomizedGift], {
  view: ActView427,
  /** Lights also for a free pack whose slots are still to be filled, once the server knows it. */
  noticeFunc: ({ rows, data }) =>
    rows.some((row) => !row.goods && !isClaimed(row) && data.allGift.some(({ giftType }) => giftType === row.id)),
});
