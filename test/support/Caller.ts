import { md5 } from "js-md5";
import { WebSocket } from "ws";
import { signingText } from "@/core/http/signingText";
import { BufferUtils, classInfo } from "@/extension/socket/BufferUtils";
import { type Catalogue, type Command, commandsOf } from "@/extension/socket/fields";
import { type Frame, readFrames, writeFrame } from "@/extension/socket/Frame";
import type { LaunchRecord } from "@/platform/host";
import { type Family, ModuleIds } from "@/proxy/ModuleIds";
import { browse } from "./browse";

const declarations = import.meta.glob<Catalogue>("/src/proxy/proto/*Proto.ts", { eager: true });
export const families = Object.entries(declarations).flatMap(([path, catalogue]) => {
  const name = path.match(/(\w+)Proto\.ts$/)![1] as Family;
  return name in ModuleIds ? [{ name, module: ModuleIds[name], commands: commandsOf(catalogue) }] : [];
});

export type Reply = Record<string, unknown> & { err?: number };

/** Talks to a server without the game's client, as any program can. */
export class Caller {
  playerId = 0;
  private agent!: LaunchRecord & { signKey: string; clientPasswd: string };
  private link: WebSocket | undefined;
  private sid = 0;
  private readonly waiting = new Map<number, (frame: Frame | undefined) => void>();
  private readonly get = browse();

  constructor(
    readonly url: string,
    readonly account: string,
  ) {}

  /** Logs into a server, by default the first one. Creates the account if it's new. */
  async logIn(serverId = 1): Promise<this> {
    const script = (await this.get(`${this.url}/agent.js`)).text;
    this.agent = JSON.parse(/^window\.agent = (.*);$/m.exec(script)![1]!) as Caller["agent"];
    const { account: username, agent } = this;
    await this.askWeb({ action: "register", username, password: username });
    const { token } = await this.askWeb({ action: "login", username, password: username });
    const wanted = { username, token, clientPasswd: agent.clientPasswd, unitServerId: serverId };
    await this.connect("login");
    const { role } = (await this.ask("Login", "Login", wanted)) as { role?: { playerId: number; sessionkey: string } };
    if (!role) throw new Error(`${username} can't log in`);
    this.playerId = role.playerId;
    await this.connect("game");
    await this.ask("LoginGame", "LoginGame", role);
    return this;
  }

  async askWeb(params: Record<string, string | number>): Promise<Reply> {
    const all = Object.entries(params).map(([name, value]): [string, string] => [name, String(value)]);
    const query = new URLSearchParams([...all, ["sign", md5(signingText(all) + this.agent.signKey)]]);
    return JSON.parse((await this.get(`${this.url}/game_api?${query}`)).text) as Reply;
  }

  async connect(place: "login" | "game"): Promise<void> {
    this.close();
    const link = (this.link = new WebSocket(`${this.url.replace("http", "ws")}/${place}`));
    link.binaryType = "nodebuffer";
    link.on("message", (data: Buffer) => {
      for (const frame of readFrames(data)) this.waiting.get(frame.sid)?.(frame);
    });
    link.on("close", () => {
      if (this.link === link) for (const done of this.waiting.values()) done(undefined);
    });
    await new Promise((done, failed) => link.on("open", done).on("error", failed));
  }

  /** Returns the reply; undefined if the connection closes before it comes. */
  async ask(family: Family, name: string, fields: object = {}): Promise<Reply | undefined> {
    if (this.link?.readyState !== WebSocket.OPEN) return undefined;
    const { module, commands } = families.find((one) => one.name === family)!;
    const command = commands.find((one) => one.name === name)!;
    do this.sid = (this.sid % 255) + 1;
    while (this.waiting.has(this.sid));
    const { sid } = this;
    const answer = new Promise<Frame | undefined>((done) => this.waiting.set(sid, done));
    const body = BufferUtils.encode(classInfo(command.cls), fields);
    this.send(writeFrame({ sid, module, command: command.number, compressed: false, body }));
    const frame = await answer;
    this.waiting.delete(sid);
    const reply: Command | undefined = commands[command.number];
    return frame && (BufferUtils.decode(classInfo(reply!.cls), frame.body) as Reply);
  }

  send(bytes: Uint8Array): void {
    this.link!.send(bytes);
  }

  /** Stops reading replies. */
  pause(): void {
    this.link!.pause();
  }

  close(): void {
    this.link?.close();
    this.link = undefined;
  }
}
