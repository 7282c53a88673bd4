import type { Triple } from "@/config/table";
import { Json } from "@/extension/basecore/Json";
import type { Fill } from "@/extension/socket/fields";
import type { TestProto, TestReply } from "@/proxy/proto/TestProto";
import { ErrorCode, refuse } from "./errors";
import type { Handlers } from "./Family";
import type { GameServer } from "./index";
import type { Session } from "./Session";

type Orders = Handlers<typeof TestProto>;
/** `extra` is an argument of the order. */
type Operation = (extra: string, session: Session) => Fill<TestReply> | void;

const operations = new Map<string, Operation>();

/** Handlers by request; only developers may use them. */
export const orders: Orders = {
  MakeTestOper: checked(({ cmd = "", extra = "" }: { cmd?: string; extra?: string }, session: Session) =>
    (operations.get(cmd) ?? refuse(ErrorCode.NotBuilt))(extra, session),
  ),
};

function checked<M, R>(handler: (message: M, session: Session) => R) {
  return (message: M, session: Session): R => {
    if (!session.world.isDeveloper(session.player)) refuse(ErrorCode.NoRight);
    return handler(message, session);
  };
}

/** `requests` have messages of their own, `named` ones come through `MakeTestOper`. */
export function developerOrders(requests: Orders, named: Record<string, Operation> = {}): void {
  for (const [name, handler] of Object.entries(requests)) Object.assign(orders, { [name]: checked(handler as never) });
  for (const [name, operation] of Object.entries(named)) operations.set(name, operation);
}

/** Parses the JSON object that an order takes. */
export function parseRecord<T extends object>(extra: string): Partial<T> {
  try {
    return Object(Json.parse(extra)) as Partial<T>;
  } catch {
    return refuse(ErrorCode.BadRequest);
  }
}

/** The goods that an order names. */
export function parseGoods(text = ""): Triple[] {
  const goods: unknown = parseRecord(text || "[]");
  const isTriple = (value: unknown): boolean => Array.isArray(value) && value.length === 3 && value.every(Number.isSafeInteger);
  return Array.isArray(goods) && goods.every(isTriple) ? (goods as Triple[]) : refuse(ErrorCode.BadRequest);
}

/** Shows the developers' console in clients and lets everybody give orders, until the server ends. */
export function enableDeveloperOrders({ agent, world }: GameServer): void {
  const switches = ["OpenGM", "OpenGM2", "AddResQuickly", "DebugOpen", "SceneRecord"].map((name) => [name, 1] as const);
  Object.assign(agent, { AgentCode: "test", gameConfig: { ...agent.gameConfig, ...Object.fromEntries(switches) } });
  world.isForDevelopers = true;
}
