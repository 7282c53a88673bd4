import { ColorCostBtnComponent } from "@/component/ui/ColorCostBtnComponent";
import { ListItemRenderComponent } from "@/component/ui/list/ListItemRenderComponent";
import { ScrollerListComponent } from "@/component/ui/list/ScrollerListComponent";
import { BTN_COLOR, COLOR_2_FONT_COLOR, ITEM_COLOR_2_FRAME } from "@/core/constant/ClientEnum";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { ResPathUtils } from "@/core/utils/ResPathUtils";
import { parseColor } from "@/engine/color";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { fastestTier, production, type ProductionRow } from "@/rules/activity/production";
import { REWARD_STATUS as Status } from "@/rules/rewardStatus";
import { NoticeMgr } from "../../notice/NoticeMgr";
import { NoticeType } from "../../notice/NoticeType";
import { activity } from "../ActivityConfig";
import { ActivityModule, ActivityModuleEventType } from "../ActivityModule";
import { ActivityBasePanel } from "../base/ActivityBasePanel";
import { showPrice } from "../rowButton";

const MINUTE = 60;
const minutesText = (seconds: number): string => i18n`${seconds / MINUTE}分钟`;
const LEADS: Partial<Record<number, string>> = { [Act.CutDownTrees]: "当前砍树间隔:", [Act.LanternPray]: "当前汤圆制作间隔:" };

interface TierItem extends ProductionRow {
  isBest: boolean;
  activate(): void;
}

function buttonLookOf({ isBest, status }: TierItem): { text: string; color: BTN_COLOR } {
  if (isBest) return { text: i18n("正在使用"), color: BTN_COLOR.YELLOW };
  if (status === Status.HASBUY) return { text: i18n("已激活"), color: BTN_COLOR.GREEN };
  // The price stands alone.
  if (status === Status.CANBUY) return { text: "", color: BTN_COLOR.YELLOW };
  return { text: i18n("未激活"), color: BTN_COLOR.GRAY };
}

/** A speed of production with its price. */
@RefClass
export class ActView19Component extends bind(ListItemRenderComponent<TierItem>, {
  lb_name: GameLabel, lb_cd: GameLabel, btn_buy: ColorCostBtnComponent, img_frame: GameSprite, img_icon: GameSprite, lb_desc: GameLabel,
  lb_amount: GameLabel,
}) {
  override onEnable(): void {
    super.onEnable();
    this.onPress(this.ui.btn_buy, () => this.data.activate());
  }

  override setData(row: TierItem): void {
    super.setData(row);
    const { lb_name, lb_cd, btn_buy, img_frame, img_icon, lb_desc, lb_amount } = this.ui;
    const { costs = [], status, key = 0, max = 0 } = row;
    const { seconds, hasPrice, icon, color, name, desc } = row.tier!;
    lb_name.string = ActivityModule.Ins.getLang(name);
    lb_name.node.color = parseColor(COLOR_2_FONT_COLOR[color] ?? "#ffffff");
    lb_cd.string = minutesText(seconds);
    img_icon.source = ResPathUtils.getShuzhiPath(icon);
    img_frame.source = ITEM_COLOR_2_FRAME[color] ?? "";
    lb_desc.string = ActivityModule.Ins.getLang(desc);
    const buttonLook = buttonLookOf(row);
    btn_buy.color = buttonLook.color;
    btn_buy.string = buttonLook.text;
    btn_buy.enabled = status === Status.CANBUY;
    showPrice(btn_buy, status === Status.CANBUY ? costs : []);
    const needsRecharge = status !== Status.HASBUY && !hasPrice && max > 0;
    lb_amount.string = needsRecharge ? i18n`累充额度:${key}/${max}` : "";
  }
}

/** Sells faster production of the rewards on a festival's square. */
@RefClass
export class ActView19 extends bind(ActivityBasePanel<typeof production>, { list: ScrollerListComponent, lb_efficiency: GameLabel }) {
  override draw(): void {
    const best = fastestTier(this.config, this.data);
    const { list, lb_efficiency } = this.ui;
    const lead = LEADS[this.code];
    lb_efficiency.string = lead && best ? i18n(lead) + minutesText(best.seconds) : "";
    list.replaceAll(this.rows.filter(({ tier }) => tier).map((row): TierItem => ({
      ...row, isBest: row.id === best?.id, activate: () => this.activate(row),
    })));
  }

  private activate(row: ProductionRow): void {
    const isDue = (): boolean => this.rows.some(({ id, status }) => id === row.id && status === Status.CANBUY);
    this.askFirst({ cost: row.costs, costTips: i18n("激活？"), isDue }, () => {
      this.operate(row.args!, (reward) => {
        reward.show();
        PopMgr.Ins.show(i18n("购买成功，已激活!"));
      });
    });
  }
}

/** Adds the red dots of activities to the button of their festival's square. */
const addDots = (square: number, ...codes: number[]) => (): void => {
  for (const code of codes) NoticeMgr.Ins.setChildType(square, NoticeType.makeActivityType(code));
};
// No red dot: it would be lit all day.
const noticeFunc = (): boolean => false;

activity(production)([Act.CutDownTrees], {
  view: ActView19,
  noticeFunc,
  onEnterGame: addDots(NoticeType.ACT_MIDAUTUMN_ENTRANCE, 20, 7010, 18, 17, 7006, 68),
});
activity(production)([Act.LanternPray], {
  view: ActView19,
  noticeFunc,
  onEnterGame: addDots(NoticeType.ACT_LANTERN_ENTRANCE, 1020, 42, 1018, 6017, 41, 1068),
  /** Calls the figure on the square when the player has collected rewards or bought a higher speed. */
  onDataUpdate({ data }, previousData) {
    if (!previousData) return;
    const hasCollected = data.rewards.length < previousData.rewards.length;
    const hasNewTier = data.cdCodeL.length > previousData.cdCodeL.length;
    if (hasCollected || hasNewTier) ActivityModule.Ins.dispatchEvent(ActivityModuleEventType.LANTERNPRAY_DATA_UPDATE);
  },
});
