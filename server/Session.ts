import type { WebSocket } from "ws";
import { BufferUtils, classInfo } from "@/extension/socket/BufferUtils";
import { type MessageClass, messageName } from "@/extension/socket/fields";
import { readFrames, writeFrame } from "@/extension/socket/Frame";
import { compress } from "@/extension/zlib/compress";
import type { Family } from "./Family";
import type { PlayerState } from "./PlayerState";
import type { World } from "./World";

/** A request that no family answers, or answers without a role. */
export const ErrorCode = { Busy: 1, NotBuilt: 2, NoSession: 3 } as const;

/** One link of a client to the login server or the game server. */
export class Session {
  player: PlayerState | undefined;
  private frames = 0;

  constructor(
    readonly world: World,
    private readonly socket: WebSocket,
    private readonly families: readonly Family[],
  ) {
    socket.binaryType = "nodebuffer";
    socket.on("message", (data: Buffer) => {
      try {
        for (const frame of readFrames(data)) this.answer(frame.sid, frame.module, frame.command, frame.body);
      } catch (error) {
        console.error("server:", error);
        socket.close();
      }
    });
  }

  /** Sends a push: a message of the family by its name. */
  push(family: Family, name: string, message: object): void {
    const names = Object.keys(family.catalogue);
    this.send(0, family, names.findIndex((className) => messageName(className) === name), message);
  }

  close(): void {
    this.socket.close();
  }

  private answer(sid: number, module: number, command: number, body: Uint8Array): void {
    const family = this.families.find((f) => f.module === module);
    const [className, cls] = Object.entries(family?.catalogue ?? {})[command - 1] ?? [];
    if (!family || !cls || !className!.endsWith("_C2S")) throw new Error(`no request ${module}, ${command}`);
    const message = BufferUtils.decode(classInfo(cls as MessageClass), body);
    const handler = family.handlers[messageName(className!)];
    const reply = handler ? handler(message, this) : ErrorCode.NotBuilt;
    if (reply !== undefined) this.send(sid, family, command, typeof reply === "number" ? { err: reply } : reply);
    this.world.save();
  }

  /** `index`: the message's place in the catalogue, from 0. */
  private send(sid: number, family: Family, index: number, message: object): void {
    const { faults } = this.world;
    const cls = Object.values(family.catalogue)[index] as MessageClass;
    let body = BufferUtils.encode(classInfo(cls), message);
    if (faults.compress) body = compress(body);
    const frame = writeFrame({ sid, module: family.module, command: index + 1, compressed: !!faults.compress, body });
    if (faults.broken) {
      faults.broken = false;
      frame.fill(0xff, 8);
    }
    const go = (): void => {
      if (faults.cutAfter !== undefined && ++this.frames > faults.cutAfter) this.socket.terminate();
      else this.socket.send(frame);
    };
    if (faults.delay) setTimeout(go, faults.delay);
    else go();
  }
}
