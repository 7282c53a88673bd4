import { BufferUtils, classInfo } from "@/extension/socket/BufferUtils";
import type { GetLoginGameCommonInfoR_LoginGame_S2C } from "@/proxy/proto/LoginGameProto";
import { ErrorCode } from "../server/errors";
import { Caller, families } from "../test/support/Caller";
import { Host } from "./support/Host";
import type { Random } from "./support/Random";
import { Values } from "./support/Values";

/** Players who send random requests, how many each of them sends at once, and players who go on playing beside them. */
const [STORM, WIDTH, CALM] = [6, 4, 2];
/** Longest request that is sent, in bytes. */
const LONGEST = 30_000;
/** Requests until a server is killed. */
const LIFE = 5000;
/** Milliseconds that no request may ever take, and how often the same one may be slow, as code loads and memory is cleared. */
const [LONG, RARE] = [250, 3];
const DIAMOND = 1;
/** Id of goods that bring diamonds, and their amount after the first purchase. */
const [GOODS, BOUGHT] = [1, 60];

/** Family of the developers' commands. It is left out, as it could change the other players' time. */
const ORDERS = "Test";
/** Weight of the requests that carry all operations of activities. */
const ACTIVITIES = 60;
const all = families.filter(({ name }) => name !== ORDERS).flatMap(({ name, commands }) =>
  commands.filter(({ isRequest }) => isRequest).flatMap((command) =>
    Array.from({ length: "jsonArgs" in command.cls.fields ? ACTIVITIES : 1 }, () => ({ name, command })),
  ),
);

/**
 * Players send random requests, many at once, while the server is killed now and then. Players beside them must hold exactly what they were
 * told.
 */
export default async function requests(random: Random, rounds: number, isOver = (): boolean => false): Promise<void> {
  const faults = new Map<string, string>();
  const slow = new Map<string, number>();
  const [wild, calm] = [namesOf("wild", STORM), namesOf("calm", CALM)];
  const host = await new Host([...wild, ...calm], (told) => {
    if ("fault" in told) faults.set(told.fault.split("\n").slice(0, 2).join(), told.fault);
    else {
      const times = (slow.get(told.slow) ?? 0) + 1;
      slow.set(told.slow, times);
      if (times > RARE || told.spent > LONG) faults.set(told.slow, `${told.slow} took ${told.spent} ms`);
    }
  }).prepare();
  const values = new Values(random);
  let left = rounds;
  let known = all;
  const life = Math.min(LIFE, Math.ceil(rounds / 2));
  const purses = new Map(calm.map((name) => [name, new Purse()]));
  try {
    for (; left > 0 && !isOver(); left -= life) {
      slow.clear();
      const url = await host.start();
      const enter = (names: string[]): Promise<Caller[]> => Promise.all(names.map((name) => new Caller(url, name).logIn()));
      const [wildOnes, calmOnes] = [await enter(wild), await enter(calm)];
      let due = life;
      const storm = async (caller: Caller): Promise<void> => {
        for (;;) {
          if (!--due || isOver()) void host.kill();
          const request = random.pick(known);
          const { name, command } = request;
          const message = values.message(name, command.cls);
          if (BufferUtils.encode(classInfo(command.cls), message).length > LONGEST) continue;
          const reply = await caller.ask(name, command.name, message);
          if (!reply) return;
          const what = `${name}.${command.name}`;
          if (reply.err === ErrorCode.ServerFault) faults.set(what, `${what} fails with ${JSON.stringify(message).slice(0, 300)}`);
          else if (reply.err === ErrorCode.NotBuilt) known = known.filter((one) => one !== request);
          else values.note(name, reply);
        }
      };
      const playing = calmOnes.map(async (one) => {
        await purses.get(one.account)!.fill(one);
        if (!host.isKilled) throw new Error(`${one.account} is no longer heard`);
      });
      await Promise.all(wildOnes.flatMap((one) => Array.from({ length: WIDTH }, () => storm(one))));
      if (due > 0 && !isOver()) throw new Error("the server has ended by itself");
      await Promise.all(playing);
    }
  } finally {
    await host.end();
  }
  if (faults.size) throw new Error([...faults.values()].join("\n\n"));
}

const namesOf = (kind: string, length: number): string[] => Array.from({ length }, (_, i) => `${kind}${i + 1}`);

/** The goods of a player who only buys diamonds. */
class Purse {
  private diamonds = 0;
  private others = "";
  /** Diamonds that are paid for, but not yet confirmed. */
  private owed = 0;

  /** Buys diamonds until the server is gone. */
  async fill(caller: Caller): Promise<void> {
    const { playerId } = caller;
    while (await this.check(caller)) {
      const ask = (params: Record<string, string | number>) => caller.askWeb(params).catch(() => undefined);
      const order = (await ask({ action: "pay_order", playerId, goodsId: GOODS }))?.data as { order_id: string } | undefined;
      if (!order) return;
      this.owed = BOUGHT;
      if (!(await ask({ action: "test_pay", order_id: order.order_id }))) return;
      this.diamonds += BOUGHT;
      this.owed = 0;
    }
  }

  /** Checks that nothing was lost or added. False once the server is gone. */
  private async check(caller: Caller): Promise<boolean> {
    const reply = await caller.ask("LoginGame", "GetLoginGameCommonInfo");
    if (!reply) return false;
    const { playerInfo, itemList } = reply as unknown as GetLoginGameCommonInfoR_LoginGame_S2C;
    const money = [...playerInfo!.playerMoney!.money!];
    const [diamonds] = money.splice(DIAMOND - 1, 1);
    const others = JSON.stringify([money, Array.from(itemList!, ({ code, num }) => [code, num])]);
    const isRight = !this.others || (others === this.others && [this.diamonds, this.diamonds + this.owed].includes(diamonds!));
    if (!isRight) throw new Error(`${caller.account} has ${diamonds} ${others}, not ${this.diamonds} ${this.others}`);
    Object.assign(this, { diamonds, others, owed: 0 });
    return true;
  }
}
