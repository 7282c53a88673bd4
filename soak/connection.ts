import { LogMgr } from "@/extension/log/LogMgr";
import { BufferUtils, classInfo } from "@/extension/socket/BufferUtils";
import { int32, message } from "@/extension/socket/fields";
import { writeFrame } from "@/extension/socket/Frame";
import { SocketMgr } from "@/extension/socket/SocketMgr";
import { compress } from "@/extension/zlib/compress";
import { FakeServer } from "../test/support/FakeServer";
import type { Random } from "./support/Random";

class Push extends message({ count: int32 }) {}

/** The connection must still receive messages after any damaged frame. */
export default async function soak(random: Random, rounds: number, isOver = (): boolean => false): Promise<void> {
  LogMgr.sink = () => {};
  let heard = 0;
  SocketMgr.Ins.register(7, 2, "PushP", Push, (push: Push) => (heard = push.count!));
  const server = new FakeServer();
  SocketMgr.Ins.connect("ws://soak");
  await null;
  const body = BufferUtils.encode(classInfo(Push), { count: -1 });
  const push = { sid: 0, module: 7, command: 2 };
  const frames = [writeFrame({ ...push, compressed: false, body }), writeFrame({ ...push, compressed: true, body: compress(body) })];
  for (let round = 1; round <= rounds && !isOver(); round++) {
    const bytes = random.damaged(random.pick(frames));
    server.sendBytes(bytes);
    server.push(7, 2, { count: round });
    if (heard !== round) throw new Error(`deaf after ${Buffer.from(bytes).toString("hex")}`);
  }
}
