import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ListView } from "@/component/ui/list/ListView";
import { NumberFormatUtils } from "@/core/utils/NumberFormatUtils";
import type { Node } from "@/engine/Node";
import { stopTweens, tween } from "@/engine/Tween";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameLabel } from "@/extension/game/GameLabel";
import { ROLE_ACTION, RoleSpine } from "@/extension/game/RoleSpine";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import type { CommonRankItem_GameDef_S2C as Place } from "@/proxy/proto/GameDefProto";
import { RankingType_Ranking_Enum as RankType } from "@/proxy/proto/RankingProto";
import { isClaimable, type Row } from "@/rules/activity";
import { energy, race } from "@/rules/activity/race";
import { REWARD_STATUS as Status } from "@/rules/rewardStatus";
import { openScreen } from "../../common/openScreen";
import { NoticeType } from "../../notice/NoticeType";
import { RankModule } from "../../rank/RankModule";
import { SummonerUtils } from "../../summoner/SummonerUtils";
import { type ActivityUseData, Actview88UseView } from "../Actview88UseView";
import { activity, type Entry } from "../ActivityConfig";
import { ActivityModule } from "../ActivityModule";
import { ActivityBaseView } from "../base/ActivityBaseView";
import { energyOf } from "../linked";
import { Ladder } from "../Ladder";

const MAX_ENERGY = 99999;
const GUESTS = 3;
const RUN_SECONDS = 1.6;
/** Width after which the road's picture repeats, in pixels. */
const ROAD_PERIOD = 680;

/** The road, which moves while the player runs. */
@RefClass
export class ActView23BgComp extends BaseComponent {
  /** Moves the road for `seconds`. */
  setFloatTime(seconds: number): void {
    const road = this.node.children[0]!;
    stopTweens(road);
    road.x = 0;
    tween(road).to(seconds, { x: -ROAD_PERIOD }).set({ x: 0 }).start();
  }

  override onDisable(): void {
    stopTweens(this.node.children[0]!);
  }
}

/** A race that players advance in by using energy. Players and guilds are ranked. */
@RefClass
export class Actview23 extends bind(ActivityBaseView<typeof race>, {
  road: ActView23BgComp, runner: RoleSpine, lb_mileage: GameLabel, progress: Ladder,
  btn_use: CommonButtonComponent, btn_find: CommonButtonComponent,
}) {
  override skinName = "activity/prefabs/views/ActView23";
  protected readonly unit: string = "里程";
  /** Mileage when the page was last drawn. */
  private mileage: number | undefined;

  override addEvents(): void {
    super.addEvents();
    const { ui } = this;
    this.onPress(ui.btn_use, () => openScreen(Actview88UseView, this.getDataList()));
    this.onPress(ui.btn_find, () => {
      if (this.claimableEnergy) this.claim(this.claimableEnergy);
    });
    this.undo(() => stopTweens(ui.runner.node));
    ui.runner.playAction(ROLE_ACTION.DJ);
    this.mileage = undefined;
    ActivityModule.Ins.requestData(this.code);
  }

  /** The activity that provides the energy. */
  private get energyCode(): number {
    return this.code + 2;
  }

  private get claimableEnergy(): Row | undefined {
    const [row] = ActivityModule.Ins.contextOf(this.energyCode, energy)?.rows ?? [];
    return row?.status === Status.AVAILABLE ? { ...row, activity: this.energyCode } : undefined;
  }

  /** Returns what the window for using energy shows and sends. */
  getDataList(): ActivityUseData {
    const { item = 0 } = ActivityModule.Ins.configOf(this.energyCode, energy) ?? {};
    const oneItem = [[Entity.EEntityTypeItem, item, 1]] as const;
    return {
      activityCode: this.energyCode, key: 0, max: MAX_ENERGY, rewards: oneItem, ext: oneItem,
      btn_buyText: i18n("使 用"), tittleText: this.ui.btn_use.string, showResourseBar: true, showAdd10: true,
      buyFun_Actview88UseView: (num) => {
        ActivityModule.Ins.doCommonOperation({ code: this.energyCode, jsonArgs: JSON.stringify({ num }) });
      },
    };
  }

  override draw(): void {
    const { ui, data } = this;
    ui.lb_mileage.string = `${i18n(this.unit)} ${data.mileage}`;
    ui.progress.show(this, this.rows);
    ui.btn_find.node.active = !!this.claimableEnergy;
    if (this.mileage !== undefined && data.mileage > this.mileage) this.run();
    this.mileage = data.mileage;
  }

  private run(): void {
    const { road, runner } = this.ui;
    road.setFloatTime(RUN_SECONDS);
    runner.playAction(ROLE_ACTION.PB);
    const node: Node = runner.node;
    stopTweens(node);
    tween(node)
      .delay(RUN_SECONDS)
      .call(() => runner.playAction(ROLE_ACTION.DJ))
      .start();
  }
}

/** A player at the feast's table. */
@RefClass
export class ActView1023ItemComp extends bind(BaseComponent<Place>, {
  itemIcon: RoleSpine, itemName: GameLabel, itemnum: GameLabel, itemRank: GameLabel,
}) {
  override setData(place: Place): void {
    super.setData(place);
    const { itemIcon, itemName, itemnum, itemRank } = this.ui;
    const { rank = 0, key = 0, playerBaseInfo: player } = place;
    itemIcon.source = SummonerUtils.getSummonerSkinPath(player?.dermaCode ?? 0);
    itemIcon.playAction(ROLE_ACTION.DJ);
    itemName.string = player?.name ?? "";
    itemnum.string = NumberFormatUtils.formatNumStyle1(key);
    itemRank.string = String(rank);
  }
}

/** The race as a feast: the table is full of roast chicken, and the top players sit behind it. */
@RefClass
export class Actview1023 extends bind(Actview23, { guests: ListView }) {
  override skinName = "activity/prefabs/views/ActView1023";
  protected override readonly unit = "烤鸡";

  override draw(): void {
    super.draw();
    if (!this.hasNewData) return;
    RankModule.Ins.getRankList(RankType.RankingTypeActivity23Player, this.code, undefined, ({ ranks }) => {
      this.ui.guests.dataProvider = [...(ranks ?? [])].slice(0, GUESTS);
    });
  }
}

const racing: Entry<typeof race> = {
  bar: energyOf,
  hasMoney: false,
  noticeFunc: (context) => context.rows.some(isClaimable) || energyOf(context).some(([type, item]) => context.held(type, item) > 0),
};
activity(race)([Act.ResourceRanking], {
  ...racing, view: Actview23, ranks: { board: "RankingTypeActivity23", prizes: "RankingTypeActivity23_Rew" },
});
activity(race)([Act.ThanksgivingFeast], {
  ...racing, view: Actview1023, ranks: { board: "RankingTypeActivity1023", prizes: "RankingTypeActivity1023_Rew" },
});

/** Registers the activity that provides the energy for a race. */
function addEnergySource(energyCode: number, raceCode: number): void {
  activity(energy)([energyCode], {
    parentDots: [NoticeType.makeActivityType(raceCode)], onDataUpdate: () => ActivityModule.Ins.refresh([raceCode]),
  });
}
addEnergySource(Act.NationalExchange, Act.ResourceRanking);
addEnergySource(1025, Act.ThanksgivingFeast);
