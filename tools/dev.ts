// Like `start`, with pages that update on each change of the code. Changes to the server or the packed data restart it.
import { type ChildProcess, fork } from "node:child_process";
import { watch } from "node:fs";
import { devPages } from "./client";
import start from "./start";

/** Folders whose changes restart the server. */
const SERVER_FOLDERS = ["art", "assets", "data", "server", "src/config", "src/proxy/proto", "src/rules", "texts"];
/** Milliseconds to wait for an editor to save all files. */
const PAUSE = 300;

export default function dev(options: string[]): Promise<void> | void {
  // This is the process that the code below starts, again after each change.
  if (process.send) {
    process.once("disconnect", () => process.kill(process.pid, "SIGTERM"));
    return start(options, devPages);
  }
  let child: ChildProcess | undefined;
  let timer: NodeJS.Timeout | undefined;
  let isDue = false;
  const run = (): void => {
    isDue = false;
    child = fork("tools/run.mjs", ["dev", ...options]).once("exit", () => {
      child = undefined;
      if (isDue) run();
    });
  };
  const restart = (): void => {
    isDue = true;
    if (child) child.kill();
    else run();
  };
  for (const folder of SERVER_FOLDERS) {
    watch(folder, { recursive: true }, () => {
      clearTimeout(timer);
      timer = setTimeout(restart, PAUSE);
    });
  }
  run();
}
