import { HostState } from "@/extension/basecore/state";

/** The files of a native build: those that came with the app, and a folder that it may write to. */
export interface Disk {
  /** Ends with a slash. */
  readonly writablePath: string;
  /** Where files named by a relative path are looked for, before those of the app. */
  searchPaths: string[];
  exists(path: string): boolean;
  /** None where there is no such file. */
  read(path: string): Uint8Array | undefined;
  /** Makes the folders that it needs, and leaves no half a file. */
  write(path: string, bytes: Uint8Array): void;
  move(from: string, to: string): void;
  /** A file, or a folder with all that is in it. */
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
