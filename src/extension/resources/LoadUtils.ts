export const LoadUtils = {
  /** A folder's path with single slashes and one at its end, so that a file name can follow. */
  folderPathFilter: (path: string): string => `${path}/`.replace(/\/+/g, "/"),
};
