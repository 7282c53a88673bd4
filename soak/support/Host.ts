import { type ChildProcess, fork } from "node:child_process";
import { once } from "node:events";
import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { build } from "vite";

/** Messages from a server process. */
export type HostMessage = { url: string } | { fault: string } | { slow: string; spent: number };

/** Runs servers one after another on the same saved game, each in a process of its own. */
export class Host {
  private readonly folder = mkdtempSync(`${tmpdir()}/requests-`);
  /** Folder of the built server, within reach of its imports. */
  private readonly code = `.cache/requests/${process.pid}`;
  private child: ChildProcess | undefined;

  constructor(
    /** Accounts with an advanced player. */
    private readonly players: readonly string[],
    private readonly onReport: (told: Exclude<HostMessage, { url: string }>) => void,
  ) {}

  async prepare(): Promise<this> {
    await build({
      configFile: false,
      logLevel: "error",
      resolve: { tsconfigPaths: true },
      build: {
        ssr: "soak/support/serve.ts",
        outDir: this.code,
        copyPublicDir: false,
        sourcemap: true,
        rolldownOptions: { output: { keepNames: true, codeSplitting: false } },
      },
    });
    return this;
  }

  /** Starts a server and returns its address. */
  start(): Promise<string> {
    const args = [this.folder, ...this.players];
    const child = (this.child = fork(`${this.code}/serve.js`, args, { execArgv: ["--enable-source-maps"] }));
    return new Promise((done, failed) => {
      child.on("message", (told: HostMessage) => ("url" in told ? done(told.url) : this.onReport(told)));
      child.once("exit", () => failed(new Error("the server has ended by itself")));
    });
  }

  get isKilled(): boolean {
    return !!this.child?.killed;
  }

  /** Kills the server abruptly, whatever it does. */
  async kill(): Promise<void> {
    const { child } = this;
    if (!child || child.exitCode !== null || child.signalCode) return;
    child.kill("SIGKILL");
    await once(child, "exit");
  }

  async end(): Promise<void> {
    await this.kill();
    for (const folder of [this.folder, this.code]) rmSync(folder, { recursive: true });
  }
}
