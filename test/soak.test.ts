import { test } from "vitest";
import { Random } from "../soak/support/Random";

type Soak = (random: Random, rounds: number) => void | Promise<void>;

test.each(Object.entries(import.meta.glob<Soak>("../soak/*.ts", { import: "default" })))(
  "%s holds for a few hundred rounds",
  async (_, load) => {
    await (
      await load()
    )(new Random(1), 300);
  },
);
