// Runs one soak test: KIND SEED MINUTES.
import { Random } from "../../soak/support/Random";

type Soak = (random: Random, rounds: number, isOver: () => boolean) => void | Promise<void>;

const ROUNDS = 100_000;
const soaks = import.meta.glob<Soak>("../../soak/*.ts", { import: "default" });

const [kind, seed, minutes] = process.argv.slice(2);
// Uses the machine's clock, since the game's stands still between two steps.
const end = process.hrtime.bigint() + BigInt(Math.round(Number(minutes) * 60e9));
const soak = await soaks[`../../soak/${kind}.ts`]!();
await soak(new Random(Number(seed)), ROUNDS, () => process.hrtime.bigint() > end);
// Pending timers and requests of the client would keep the process alive.
process.exit();
