import { HostState } from "@/extension/basecore/state";

/** The files of a native build: those that came with the app, and a folder that it may write to. */
export interface Disk {
  /** Ends with a slash. */
  readonly writablePath: string;
  /** Folders searched for relative paths before the app's own files. */
  searchPaths: string[];
  exists(path: string): boolean;
  /** None where there is no such file. */
  read(path: string): Uint8Array | undefined;
  /** Creates missing folders. Never leaves a half-written file. */
  write(path: string, bytes: Uint8Array): void;
  move(from: string, to: string): void;
  /** Removes a file, or a folder with its contents. */
  remove(path: string): void;
}

const current = new HostState<Disk | undefined>(() => undefined);

export const disk = {
  /** None on web pages. */
  get now(): Disk | undefined {
    return current.value;
  },
  use: (value: Disk): void => void (current.value = value),
};
