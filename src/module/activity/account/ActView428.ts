import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { ListView } from "@/component/ui/list/ListView";
import { AgentEventType } from "@/core/agent/AgentEventType";
import { AgentMgr } from "@/core/agent/AgentMgr";
import { canMoveTo, type IServerData } from "@/core/agent/ServerData";
import { UIMgr } from "@/core/manager/UIMgr";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseComponent } from "@/extension/components/BaseComponent";
import { GameButton } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameRichText } from "@/extension/game/GameRichText";
import { GameSprite } from "@/extension/game/GameSprite";
import { i18n } from "@/extension/language/i18n";
import { bind } from "@/extension/view/ResBase";
import { UILayerType } from "@/extension/view/ViewEnums";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { bonusOf, recall } from "@/rules/activity/recall";
import { switchToServer } from "../../login/chooseServer";
import { serverDot, serverLanguages, serverText } from "../../login/serverText";
import { activity } from "../ActivityConfig";
import { ActivityModule } from "../ActivityModule";
import { ActivityBasePanel } from "../base/ActivityBasePanel";

/** Returns the servers that a returning player can move to, each group's newest first. The first two groups only repeat some of them. */
const youngServers = (since?: number): IServerData[] =>
  AgentMgr.Ins.allServerData.slice(2).flatMap(({ list }) => list.filter((server) => canMoveTo(server, since)).reverse());

interface Choice {
  info: IServerData;
  /** Whether it's the chosen one. */
  newIndex: boolean;
}

@RefClass
export class ActView428ServerItem extends bind(BaseComponent<Choice>, {
  img_bg: GameSprite, img_status: GameSprite, lb_serverName: GameLabel, lb_serverLan: GameLabel,
}) {
  override setData({ info, newIndex }: Choice): void {
    const { img_bg, img_status, lb_serverName, lb_serverLan } = this.ui;
    img_bg.source = `resources/new_ui/common/common_frame/common_img_denglukuang${newIndex ? "02" : "01"}`;
    img_status.source = serverDot(info);
    lb_serverName.string = serverText(info);
    lb_serverLan.string = serverLanguages(info);
  }
}

@RefClass
export class ActView428TxtItem extends bind(BaseComponent<{ num: string; txt: string }>, { numLb: GameLabel, txtLb: GameLabel }) {
  override setData({ num, txt }: { num: string; txt: string }): void {
    this.ui.numLb.string = num;
    this.ui.txtLb.string = txt;
  }
}

/** Leads a returning player to a young server. */
@RefClass
export class ActView428 extends bind(ActivityBasePanel<typeof recall>, {
  btn_close: GameButton, textLb1: GameLabel, textLb2: GameRichText, textLb3: GameLabel, txtListView: ListView, rewardListView: ListView,
  selectServerBtn: GameButton, selectServerLb: GameLabel, img_status: GameSprite, server: Node, scr_serverList: ListView,
  goNewServerBtn: CommonButtonComponent,
}) {
  override skinName = "activity/prefabs/views/refluxActivity/ActView428";
  private chosenServer: IServerData | undefined;

  override addEvents(): void {
    super.addEvents();
    const { btn_close, selectServerBtn, server, scr_serverList, goNewServerBtn } = this.ui;
    this.chosenServer = undefined;
    server.active = false;
    this.onPress(btn_close, this.quit);
    this.onPress(selectServerBtn, () => {
      server.active = !server.active;
    });
    this.onPress(goNewServerBtn, this.move);
    this.onPick(scr_serverList, ({ info }: Choice) => {
      this.chosenServer = info;
      server.active = false;
      this.showServers();
    });
    ActivityModule.Ins.requestData(this.code);
  }

  override draw(): void {
    const { headline, white, red, footer, lines, currency, shown, bands } = this.config[0]!;
    const { textLb1, textLb2, textLb3, txtListView, rewardListView } = this.ui;
    const textOf = (key: string): string => i18n(this.getLang(key));
    textLb1.string = textOf(headline);
    textLb2.string =
      `<color=#ffffff><outline width=2 color=#000000>${textOf(white)}</outline></color>` +
      `<color=#ff6e6e><outline width=2 color=#000000>${textOf(red)}</outline></color>`;
    textLb3.string = textOf(footer);
    txtListView.dataProvider = lines.map((key, i) => ({ num: String(i + 1), txt: textOf(key) }));
    const num = bonusOf(bands, this.data.totalMoney);
    const bonus = currency && num ? [{ ...currency, num }] : [];
    rewardListView.dataProvider = [...bonus, ...shown];
    this.showServers();
  }

  private showServers(): void {
    const servers = youngServers(this.data.serverOpenDt);
    this.chosenServer ??= servers[0];
    const { chosenServer } = this;
    this.ui.scr_serverList.dataProvider = servers
      .sort((a, b) => Number(b.area) - Number(a.area))
      .map((info): Choice => ({ info, newIndex: info.area === chosenServer?.area }));
    this.ui.selectServerLb.string = chosenServer ? serverText(chosenServer) : "";
    this.ui.img_status.source = chosenServer ? serverDot(chosenServer) : "";
  }

  private move(): void {
    const server = this.chosenServer;
    if (!server) return;
    const question = i18n("确定前往该新服参与回归福利活动吗？");
    // With a callback, the page isn't redrawn before the game restarts.
    this.askFirst(question, () => this.operate({ id: 1, sid: Number(server.s_id) }, () => goTo(server)), UILayerType.View);
  }

  override quit(): void {
    // No question if the player can't go there any more.
    if (!ActivityModule.Ins.isOpen(this.code)) return this.close();
    const commonTips = [
      { text: i18n("确认不前往新服吗？") },
      { text: i18n("（关闭后可随时通过主界面的新服集结入口前往新服哦）"), style: { size: 22, textColor: "#3eff11" } },
    ];
    this.askFirst({ commonTips }, () => this.close(), UILayerType.View);
  }
}

function goTo(server: IServerData): void {
  switchToServer(server);
  // Set after `switchToServer`, whose saved copy doesn't contain it.
  server.isReturn = 1;
  UIMgr.Ins.clearAwaitOpenList();
}

activity(recall)([Act.NewServerRecall], {
  view: ActView428,
  isOpen: ({ data }) => youngServers(data.serverOpenDt).length > 0,
  offer: ({ data }) => (data.isMoved ? undefined : { once: "delivery" }),
  onDataUpdate({ code }) {
    const agent = AgentMgr.Ins;
    if (agent.allServerData.length) return;
    const onServerList = (): void => {
      agent.removeListener(AgentEventType.GetAllServerListSuccess, onServerList);
      ActivityModule.Ins.reapplyData(code);
    };
    agent.addListener(AgentEventType.GetAllServerListSuccess, onServerList);
    agent.getServerList();
  },
});
