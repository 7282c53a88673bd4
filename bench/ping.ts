import { EventEmitter } from "node:events";
import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import type { WebSocket } from "ws";
import { BufferUtils, classInfo } from "@/extension/socket/BufferUtils";
import type { Fill, MessageClass } from "@/extension/socket/fields";
import { type Frame, readFrames, writeFrame } from "@/extension/socket/Frame";
import { LoginGame_LoginGame_C2S, Ping_LoginGame_C2S, PingR_LoginGame_S2C } from "@/proxy/proto/LoginGameProto";
import { startServer } from "../server";
import { numbersOf } from "../server/Family";
import type { Player } from "../server/Player";

const [FEW, MANY, PINGS] = [1, 500, 2000];

/** Median time until a ping is answered, in milliseconds. */
async function measure(accounts: number): Promise<number> {
  const folder = mkdtempSync(join(tmpdir(), "ping-"));
  const server = await startServer({ folder });
  const { world } = server;
  for (let i = 0; i < accounts; i++) {
    const { playerId } = world.createPlayer(1);
    const player: Player = { ...structuredClone(world.demo), playerId };
    world.addAccount(`player${i}`, { password: "", players: { 1: player }, recent: [1] });
    world.sessionKeys.set(`${playerId}`, player);
  }
  const link = new EventEmitter();
  const costs: number[] = [];
  let [begun, isLoggedIn] = [0, false];
  const send = (frame: Uint8Array): void => {
    const cost = performance.now() - begun;
    const [{ sid, body }] = readFrames(frame) as [Frame];
    if (!sid || !isLoggedIn) return;
    const { serverTime } = BufferUtils.decode(classInfo(PingR_LoginGame_S2C), body) as PingR_LoginGame_S2C;
    if (serverTime) costs.push(cost);
  };
  server.join(Object.assign(link, { send, ping() {}, close() {}, terminate() {} }) as unknown as WebSocket);
  const ask = async <M extends object>(cls: MessageClass<M>, fields: Fill<M>): Promise<void> => {
    const body = BufferUtils.encode(classInfo(cls), fields);
    begun = performance.now();
    link.emit("message", Buffer.from(writeFrame({ sid: 1, ...numbersOf(cls as MessageClass), compressed: false, body })));
    await new Promise(setImmediate);
  };
  const [[sessionkey, { playerId }]] = [...world.sessionKeys] as [[string, Player]];
  await ask(LoginGame_LoginGame_C2S, { playerId, sessionkey });
  isLoggedIn = true;
  for (let i = 0; i < PINGS; i++) await ask(Ping_LoginGame_C2S, { time: i });
  if (costs.length !== PINGS) throw new Error(`${costs.length} answers to ${PINGS} pings`);
  await server.close();
  rmSync(folder, { recursive: true });
  return costs.sort((a, b) => a - b)[PINGS / 2]!;
}

const [few, many] = [await measure(FEW), await measure(MANY)];
export const name = `milliseconds a ping takes the server with ${MANY} accounts that have been played, ${few.toFixed(2)} with one`;
export const maxRatio = 1;
export const ratio = (): number => Math.max(few, many);
