import { setTimeout } from "node:timers/promises";
import type { WebSocket } from "ws";
import { BufferUtils, classInfo } from "@/extension/socket/BufferUtils";
import { type Fill, int64, message, type MessageClass } from "@/extension/socket/fields";
import { type Frame, readFrames } from "@/extension/socket/Frame";
import { PushErrorP_PlayerInfo_S2C } from "@/proxy/proto/PlayerInfoProto";
import { attempt, changeCount, onSuccess } from "./attempt";
import { ErrorCode, Refusal, refuse } from "./errors";
import { type Family, numbersOf } from "./Family";
import { frameWith, losesAnswer } from "./faults";
import type { Player } from "./Player";
import { handle } from "./requests";
import { switchLanguage } from "./resident/language";
import type { Settled } from "./settle";
import { sentRewards } from "./SentRewards";
import type { World } from "./World";

/** The first field of every reply. */
class ErrorReply extends message({ err: int64 }) {}

/** Frames in one message; clients send one each. */
const MAX_FRAMES = 100;
/** Bytes buffered before a slow client is disconnected. */
const MAX_WAITING = 16 << 20;

/** Milliseconds without a request after which a player has left: the page is hidden, or the machine asleep. */
const SILENCE_MILLISECONDS = 300_000;

/** A client's connection to the login server or the game server. */
export class Session {
  /** By the system's clock, as the world's can be put forward. */
  private heardAt = Date.now();
  private loggedInPlayer: Player | undefined;
  private lastSentReward = 0;
  /** Whether a ping has no pong yet. */
  private isPinging = false;
  /** The state for which the families last pushed their changes. */
  private pushedState = "";
  /** Resolves once all delayed messages are sent. */
  private delayedSends: Promise<void> | undefined;

  constructor(
    readonly world: World,
    private readonly socket: WebSocket,
    private readonly families: readonly Family[],
  ) {
    socket.binaryType = "nodebuffer";
    socket.on("message", (data: Buffer) => this.receive(data));
    // Invalid frames. The socket closes by itself.
    socket.on("error", (error) => world.report("server", error));
    socket.on("close", () => this.leave());
    socket.on("pong", (number: Buffer) => this.confirmRewards(Number(number)));
  }

  /** The player on this connection. Refuses the request if nobody has logged in. */
  get player(): Player {
    return this.loggedInPlayer ?? refuse(ErrorCode.NoSession);
  }

  get isSilent(): boolean {
    return Date.now() - this.heardAt > SILENCE_MILLISECONDS;
  }

  /** Logs a player in, and ends their session elsewhere. */
  enter(player: Player): void {
    this.leave();
    this.loggedInPlayer = player;
    switchLanguage(player, this.world);
    this.world.enter(player, this)?.end(ErrorCode.LoggedInElsewhere);
  }

  /** Sends a message without a request; during a request, after its reply. */
  push<M extends object>(cls: MessageClass<M>, fields: Fill<M>): void {
    const { module, command } = numbersOf(cls as MessageClass);
    onSuccess(() => this.world.catchErrors(() => this.send(0, module, command, cls, fields)));
  }

  /** Lets each family push its changes, unless neither data nor time has changed since the last call. */
  pushChanges(): void {
    const state = `${changeCount()} ${this.world.now}`;
    if (state === this.pushedState) return;
    this.pushedState = state;
    for (const family of this.families) if (family.pushChanges) this.world.run(() => family.pushChanges!(this));
  }

  /** Tells the player why the game is over, and disconnects. */
  end(code: number): void {
    this.push(PushErrorP_PlayerInfo_S2C, { err: code });
    this.leave();
    this.close();
  }

  close(): void {
    onSuccess(() => this.whenSaved(() => this.socket.close()));
  }

  leave(): void {
    if (this.loggedInPlayer) {
      sentRewards(this.loggedInPlayer).end(this);
      this.world.leave(this.loggedInPlayer, this);
    }
    this.loggedInPlayer = undefined;
  }

  private receive(data: Buffer): void {
    try {
      const frames = readFrames(data);
      if (frames.length > MAX_FRAMES) throw new Error(`${frames.length} requests at once`);
      for (const frame of frames) this.answer(frame);
    } catch (error) {
      this.world.report("server", error);
      this.socket.close();
    }
  }

  private answer(request: Frame): void {
    const { loggedInPlayer, world } = this;
    world.checkTime();
    // A silent player has to log in again: this is the last reply.
    const isLate = !!loggedInPlayer && this.isSilent;
    if (!isLate) this.heardAt = Date.now();
    if (loggedInPlayer && !isLate) world.noteActivity(loggedInPlayer);
    if (loggedInPlayer) switchLanguage(loggedInPlayer, world);
    const isDone = this.reply(request);
    if (isDone && this.loggedInPlayer) world.markChanged(this.loggedInPlayer);
    else world.save();
    if (isLate) this.close();
  }

  /** Handles a request and sends its reply, or why it failed. Returns whether it succeeded. */
  private reply(request: Frame): boolean {
    const { sid, module, command } = request;
    try {
      return attempt(() => {
        const { cls, fields } = handle(request, this.families, this);
        this.send(sid, module, command + 1, cls, fields);
        return !fields.err;
      });
    } catch (error) {
      if (!(error instanceof Refusal)) this.world.report("server", error);
      this.send(sid, module, command + 1, ErrorReply, { err: error instanceof Refusal ? error.code : ErrorCode.ServerFault });
      return false;
    }
  }

  private send(sid: number, module: number, command: number, cls: MessageClass, fields: object): void {
    const { faults } = this.world;
    const frame = frameWith(faults, { sid, module, command, body: BufferUtils.encode(classInfo(cls), fields) });
    const rewardNumber = this.noteReward(fields);
    this.whenSaved(() => {
      if (losesAnswer(faults, cls) || this.socket.bufferedAmount > MAX_WAITING) return this.socket.terminate();
      this.socket.send(frame);
      this.lastSentReward = rewardNumber;
      this.ping();
    });
  }

  /** Calls `act` once all changes are saved, and after the delay that a test has set. */
  private whenSaved(act: () => void): void {
    const { delay } = this.world.faults;
    this.world.whenSaved(() => {
      if (!delay && !this.delayedSends) return act();
      this.delayedSends = Promise.all([this.delayedSends, setTimeout(delay)]).then(() => this.world.catchErrors(act));
    });
  }

  /** Notes a message's reward, until the client has confirmed it. Returns the number of the player's last reward. */
  private noteReward({ clientReward }: Partial<Settled>): number {
    if (!this.loggedInPlayer) return 0;
    const rewards = sentRewards(this.loggedInPlayer);
    if (clientReward instanceof Object) rewards.add(clientReward, this);
    return rewards.lastNumber;
  }

  /** Pings the client: its pong confirms all rewards sent until now. Several pings at once would look like an attack. */
  private ping(): void {
    const isWaiting = this.loggedInPlayer && sentRewards(this.loggedInPlayer).hasUnconfirmed(this.lastSentReward, this);
    if (this.isPinging || !isWaiting) return;
    this.isPinging = true;
    this.socket.ping(String(this.lastSentReward));
  }

  private confirmRewards(lastNumber: number): void {
    this.isPinging = false;
    if (this.loggedInPlayer) sentRewards(this.loggedInPlayer).confirm(lastNumber, this);
    this.ping();
  }
}
