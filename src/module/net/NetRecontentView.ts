import { ErrorCodeLO } from "@/config/preload";
import { AgentEventType } from "@/core/agent/AgentEventType";
import { AgentMgr, agentPorts } from "@/core/agent/AgentMgr";
import { PATIENCE_SECONDS } from "@/core/agent/Attempt";
import { GameMgr, gamePorts } from "@/core/manager/GameMgr";
import { ModuleMgr } from "@/core/manager/ModuleMgr";
import { onceReconnected } from "@/core/manager/reconnect";
import { UIMgr } from "@/core/manager/UIMgr";
import { PopMgr } from "@/core/popMessage/PopMgr";
import { BasePanel } from "@/core/view/BasePanel";
import { waitSign } from "@/core/view/waitSign";
import { CommonButtonComponent } from "@/component/ui/CommonButtonComponent";
import { Node } from "@/engine/Node";
import { RefClass } from "@/extension/basecore/ClassUtils";
import { retryPause } from "@/extension/basecore/retryPause";
import { State } from "@/extension/basecore/state";
import type { EventArgs } from "@/extension/eventListener/Listener";
import { GameButton, hasLostRequest, showWaiting } from "@/extension/game/GameButton";
import { GameLabel } from "@/extension/game/GameLabel";
import { GameSpine } from "@/extension/game/GameSpine";
import { i18n } from "@/extension/language/i18n";
import { Outcome } from "@/extension/socket/SentRequest";
import { SocketEventType } from "@/extension/socket/SocketEventType";
import { SocketMgr } from "@/extension/socket/SocketMgr";
import { TimeMgr } from "@/extension/time/TimeMgr";
import { bind } from "@/extension/view/ResBase";
import { UILayerType } from "@/extension/view/ViewEnums";
import { heardRewards } from "@/module/common/entites/EntityDataParser";
import { App } from "@/platform/app";
import type { GetLoginGameCommonInfoR_LoginGame_S2C } from "@/proxy/proto/LoginGameProto";
import { LoginGameProxy } from "@/proxy/proxy/LoginGameProxy";

/** Attempts before the player is asked. */
const TRIES = 4;
const COMMON_INFO = "GetLoginGameCommonInfoReconnect";
/** Seconds after which a connection counts as stable. */
const STABLE_SECONDS = 30;
/** Longest pause while connections keep breaking sooner. A server that falls over as its players return can take them one by one then. */
const LONGEST_PAUSE_SECONDS = 120;

/** Logins since the last stable connection, and when the latest was. */
const logins = new State(() => ({ count: 0, time: -Infinity }));
/** By the device's clock, as the page's stands still while the device sleeps. One that was put back mustn't prolong a pause. */
const secondsSinceLogin = (): number => Math.abs(Date.now() / 1000 - logins.value.time);
/** Seconds until the next login may follow. */
const loginPause = (): number => retryPause(logins.value.count, 1, LONGEST_PAUSE_SECONDS) - secondsSinceLogin();

const elements = {
  dialogNode: Node,
  btn_confirm: CommonButtonComponent,
  btn_close: GameButton,
  lb_text: GameLabel,
  tipNode: Node,
  lb: GameLabel,
  tipSpine: GameSpine,
};

/** Restores a connection that was lost during play, and loads fresh data. */
@RefClass
export class NetRecontentView extends bind(BasePanel, elements) {
  static override readonly demo = {};
  override skinName = "main/prefabs/netRecontentView";
  override isVital = true;
  override isClickMaskerToClose = false;

  private _cryCount = 0;
  /** When the first of these attempts began. */
  private begunAt = 0;
  /** Login in progress. */
  private _temp = false;
  /** The servers no longer accept this login, so the client has to restart. */
  private isRefused = false;
  private timeFunc = 0;

  override addEvents(): void {
    this.listen(AgentMgr.Ins, AgentEventType.LoginGameSuccess, this.onLogin);
    this.listen(AgentMgr.Ins, AgentEventType.LoginGameError, this.onFailed);
    this.listen(AgentMgr.Ins, AgentEventType.LoginLoginError, this.onRefused);
    this.listen(SocketMgr.Ins, SocketEventType.MsgTimeout, this.onTimeout);
    for (const button of [this.ui.btn_confirm, this.ui.btn_close]) this.onPress(button, this.quit);
    this.ui.tipSpine.repeat("paobu");
    this.every(0.4, () => {
      const { lb } = this.ui;
      lb.string = "·".repeat((lb.string.length % 4) + 1);
    });
    this.undo(() => TimeMgr.Ins.remove(this.timeFunc));
    // Whoever returns to the game, or to the network, doesn't wait for the end of a pause.
    for (const event of ["show", "online"] as const) this.undo(App.Ins.on(event, () => this.timeFunc && this.retry()));
  }

  /** With `manualConnect` the client closed the connection itself, so it reconnects without asking. */
  override updateView(data?: { manualConnect?: boolean }): void {
    if (data?.manualConnect) this.reset();
    if (this._temp || this.timeFunc) return;
    // A silent link is noticed late: it may have died right after the login.
    if (secondsSinceLogin() - SocketMgr.Ins.silentSeconds >= STABLE_SECONDS) logins.reset();
    const seconds = loginPause();
    if (seconds <= 0) return this.retry();
    this.show(logins.value.count < TRIES ? this.ui.tipNode : this.ui.dialogNode);
    this.connectLater(seconds);
  }

  /** Can't be closed: tries again instead. */
  override quit(): void {
    if (!AgentMgr.Ins.isServerGone) return this.retry();
    // The login asks for the player's last server.
    AgentMgr.Ins.selectServer = undefined;
    agentPorts.restart();
  }

  private connect(): void {
    this.timeFunc = 0;
    if (!this._cryCount) this.begunAt = TimeMgr.Ins.timestamp;
    this._cryCount++;
    this._temp = true;
    AgentMgr.Ins.connectLoginServer();
  }

  private onFailed(): void {
    if (!this._temp) return;
    this._temp = false;
    // Attempts continue behind the dialog.
    if (this._cryCount === TRIES || TimeMgr.Ins.timestamp - this.begunAt >= PATIENCE_SECONDS) this.show(this.ui.dialogNode);
    this.connectLater(Math.max(retryPause(this._cryCount), loginPause()));
  }

  private connectLater(seconds: number): void {
    this.timeFunc = TimeMgr.Ins.callLater(seconds, this.connect, this);
  }

  private onLogin(): void {
    const message = { heardRewards: heardRewards.value };
    LoginGameProxy.Ins.GetLoginGameCommonInfoRequest(message, [this._onGetLoginGameCommonInfoHandler.bind(this), COMMON_INFO]);
  }

  private onTimeout(_event: number, [_module, _command, callbackArgs]: EventArgs): void {
    const [_callback, timeoutName] = callbackArgs ?? [];
    if (timeoutName === COMMON_INFO) this.onFailed();
  }

  private onRefused(_event: number, [{ errorCode }]: EventArgs): void {
    this.refuse(errorCode);
  }

  private refuse(code: number): void {
    this.isRefused = true;
    this.ui.lb_text.string = i18n(ErrorCodeLO.get(code)?.errorStr ?? "登录已失效，请重新登录");
    this.ask();
  }

  _onGetLoginGameCommonInfoHandler(data: GetLoginGameCommonInfoR_LoginGame_S2C): void {
    if (data.err! > 0) return this.refuse(data.err!);
    SocketMgr.Ins.markHeldAsApplied();
    logins.value = { count: logins.value.count + 1, time: Date.now() / 1000 };
    ModuleMgr.Ins.reenterGame(data, GameMgr.Ins.hasMissedDay ? gamePorts.announceDay : undefined);
    this.reset();
    this.close(true);
    if (data.missedReward) hasLostRequest.reset();
    // A screen that has seen the step done by then resets this.
    onceReconnected(() => {
      if (hasLostRequest.value) PopMgr.Ins.show(i18n("刚才断线了，上一步可能没有完成"));
      hasLostRequest.reset();
    });
  }

  /** Stops trying and asks the player. */
  private ask(): void {
    this.reset();
    this.show(this.ui.dialogNode);
  }

  private retry(): void {
    if (this.isRefused) return agentPorts.restart();
    this.show(this.ui.tipNode);
    if (this._temp) {
      this._cryCount = 0;
      return;
    }
    this.reset();
    this.connect();
  }

  private reset(): void {
    this._cryCount = 0;
    this._temp = false;
    TimeMgr.Ins.remove(this.timeFunc);
    this.timeFunc = 0;
  }

  private show(node: Node): void {
    this.ui.dialogNode.active = node === this.ui.dialogNode;
    this.ui.tipNode.active = node === this.ui.tipNode;
  }
}

showWaiting.fill((request) => {
  const sign = waitSign();
  UIMgr.Ins.getLayer(UILayerType.Post).addChild(sign);
  request.whenEnded((outcome) => {
    sign.destroy();
    if (outcome === Outcome.Timeout) PopMgr.Ins.show(i18n("服务器没有回应，请检查网络"));
    else if (outcome === Outcome.Lost && !request.isRepeatable) hasLostRequest.value = true;
  });
});
