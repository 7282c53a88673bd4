import { expect, test } from "vitest";
import type { MessageClass } from "@/extension/socket/fields";
import { attempt } from "../../server/attempt";
import { Refusal } from "../../server/errors";
import type { Family } from "../../server/Family";
import type { Session } from "../../server/Session";
import { openWorld } from "../support/asking";
import { unknownFields } from "../support/knownFields";

const families = Object.values(import.meta.glob<Family>("../../server/families/*.ts", { eager: true, import: "default" }));

test("all that the server tells of a player has a name that clients know", () => {
  const world = openWorld();
  const told = new Set<MessageClass>();
  const unknown = new Set<string>();
  const tell = (cls: MessageClass, message: object): void => {
    told.add(cls);
    for (const name of unknownFields(cls, message)) unknown.add(name);
  };
  const session = { player: world.demo, world, push: tell } as unknown as Session;
  for (const { commands, handlers } of families) {
    for (const { name, number } of commands.filter((command) => handlers[command.name])) {
      try {
        tell(commands[number]!.cls, attempt(() => handlers[name]!({}, session)) ?? {});
      } catch (error) {
        // Many ask for something that they name.
        if (!(error instanceof Refusal)) throw error;
      }
    }
  }
  expect([...unknown]).toEqual([]);
  expect(told.size).toBeGreaterThan(100);
});
