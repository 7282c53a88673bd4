import { isDeepStrictEqual } from "node:util";
import { beforeEach, expect, test, vi } from "vitest";
import { WebSocket } from "ws";
import { UIMgr } from "@/core/manager/UIMgr";
import { Outcome } from "@/extension/socket/SentRequest";
import { BufferUtils, classInfo } from "@/extension/socket/BufferUtils";
import { readFrames, writeFrame } from "@/extension/socket/Frame";
import type { MessageClass } from "@/extension/socket/fields";
import { SocketMgr } from "@/extension/socket/SocketMgr";
import { ShownRewards } from "@/module/common/ShownRewards";
import { ModuleIds } from "@/proxy/ModuleIds";
import * as Proto from "@/proxy/proto/LoginGameProto";
import { UsePropR_Bag_S2C } from "@/proxy/proto/BagProto";
import { BagProxy } from "@/proxy/proxy/BagProxy";
import { LoginGameProxy } from "@/proxy/proxy/LoginGameProxy";
import { settle } from "../../server/settle";
import { until } from "../support/client";
import { blockLogin, closeReward, logInAgain, outcome, startGame } from "../support/game";
import { bothHoldings } from "../support/holdings";

const BOX = 30000302;
const BONE = 30000001;
const COMMON_INFO = 14;
/** What a box holds. */
const BONES = 100;

const game = startGame("demo", undefined, ({ world }) => settle(world.demo, [], [[3, BOX, 20]]));
/** The bones that pop-ups have shown, first those that still had to count. */
let shown: [counted: number, told: number];

beforeEach(() => {
  shown = [0, 0];
  const { add } = ShownRewards.prototype;
  vi.spyOn(ShownRewards.prototype, "add").mockImplementation(function (this: ShownRewards, record) {
    for (const { code, num } of record.entityList!.cloneJsList()) if (code === BONE) shown[record.serverReward ? 0 : 1] += num;
    add.call(this, record);
  });
});

const cut = (after: number, of?: MessageClass): void => void (game.server.world.faults.cut = { after, times: 1, of });
const isCut = (): boolean => !game.server.world.faults.cut!.times;
const open = (num: number): ReturnType<typeof outcome> => outcome(BagProxy.Ins.UsePropRequest({ code: BOX, num }));
const isRight = (): boolean => isDeepStrictEqual(...bothHoldings(game.demo));

/** The link that was to break has done so, and another one carries answers. */
async function reconnected(): Promise<void> {
  await until(isCut);
  let [isAsked, isAlive] = [false, false];
  await until(() => {
    if (!isAsked) {
      isAsked = true;
      LoginGameProxy.Ins.PingRequest({}).whenEnded((how) => ([isAsked, isAlive] = [false, how === Outcome.Reply]));
    }
    return isAlive && !UIMgr.Ins.isOpen("NetRecontentView") && isRight();
  });
}

test.each([0, 1, 2, 3, 4, 8])("lost answers are told once and count once, also if the way back breaks after %i more", async (after) => {
  cut(0, UsePropR_Bag_S2C);
  const lost = [open(1), open(2)];
  await until(isCut);
  cut(after);
  await reconnected();
  expect([await Promise.all(lost), shown]).toEqual([[Outcome.Lost, Outcome.Lost], [0, 3 * BONES]]);
  await closeReward();
  cut(0);
  await reconnected();
  expect([shown, isRight()]).toEqual([[0, 3 * BONES], true]);
});

test("an answer that has just arrived as the link breaks isn't told again beside the lost one", async () => {
  cut(1, UsePropR_Bag_S2C);
  expect(await Promise.all([open(1), open(2)])).toEqual([Outcome.Reply, Outcome.Lost]);
  await reconnected();
  expect(shown).toEqual([BONES, 2 * BONES]);
  await closeReward();
  expect(isRight()).toBe(true);
});

test("who loads the game anew after a lost answer is told at the next login, and only then", async () => {
  cut(0, UsePropR_Bag_S2C);
  await open(1);
  await logInAgain(() => UIMgr.Ins.isOpenAndShowed("CommonRewardView"));
  expect([shown, isRight()]).toEqual([[0, BONES], true]);
  await closeReward();
  await logInAgain(isRight);
  expect(shown).toEqual([0, BONES]);
});

test("a login elsewhere is told what the link that it ends has lost, and tells it no more to the next one", async () => {
  const { server } = game;
  const reply = classInfo(Proto.GetLoginGameCommonInfoR_LoginGame_S2C);
  const missed = async (): Promise<number> => {
    const link = new WebSocket(`${server.url.replace("http", "ws")}/game`);
    const ask = (command: number, cls: MessageClass, fields: object): void => {
      const body = BufferUtils.encode(classInfo(cls), fields);
      link.send(writeFrame({ sid: command, module: ModuleIds.LoginGame, command, compressed: false, body }));
    };
    let told: Proto.GetLoginGameCommonInfoR_LoginGame_S2C | undefined;
    link.on("message", (data: Buffer) => {
      for (const { sid, body } of readFrames(data)) if (sid === COMMON_INFO) told = BufferUtils.decode(reply, body);
    });
    await until(() => link.readyState === WebSocket.OPEN);
    server.world.sessionKeys.set("key", game.demo);
    ask(1, Proto.LoginGame_LoginGame_C2S, { playerId: game.demo.playerId, sessionkey: "key" });
    ask(COMMON_INFO, Proto.GetLoginGameCommonInfo_LoginGame_C2S, {});
    await until(() => told);
    return told!.missedReward?.items?.getArray().find(({ code }) => code === BONE)?.num ?? 0;
  };
  blockLogin();
  // It never comes.
  server.world.faults.delay = 1e9;
  const asked = open(3);
  await until(() => server.world.demo.holdings.items[BOX] === 18);
  server.world.faults.delay = 0;
  const told = [await missed(), await missed()];
  SocketMgr.Ins.close();
  expect([told, await asked]).toEqual([[3 * BONES, 0], Outcome.Lost]);
});
