import { State } from "../basecore/state";
import { masked } from "./mask";

export type LogLevel = "log" | "warn" | "error";
export type LogSink = (level: LogLevel, values: unknown[]) => void;

const toConsole: LogSink = (level, values) => console[level](...values);
const sink = new State<LogSink>(() => toConsole);
const quiet = new State(() => false);

const watchers = new State(() => new Set<(values: unknown[]) => void>());

function write(level: LogLevel, values: unknown[]): void {
  if (level === "log" && quiet.value) return;
  const shown = values.map(masked);
  sink.value(level, shown);
  if (level === "error") for (const watch of watchers.value) watch(shown);
}

/** The client log. Secrets in logged records are masked. */
export const LogMgr = {
  log: (...values: unknown[]): void => write("log", values),
  logWarning: (...values: unknown[]): void => write("warn", values),
  logError: (...values: unknown[]): void => write("error", values),

  /** Calls back for every logged error. Returns a function that stops it. */
  watchErrors(watch: (values: unknown[]) => void): () => void {
    watchers.value.add(watch);
    return () => watchers.value.delete(watch);
  },

  /** Silences plain lines; warnings and errors still go out. */
  set silent(value: boolean) {
    quiet.value = value;
  },

  /** Where lines go instead of the console. */
  set sink(value: LogSink) {
    sink.value = value;
  },
};
