/** A file of a version. */
export interface ManifestAsset {
  /** MD5 in lower-case hex; for an archive, that of the archive itself. */
  digest: string;
  size: number;
  /** A zip archive, to be unpacked where it stands. */
  compressed?: boolean;
}

/** The files of one version of a native build. A version file is a manifest without assets. */
export interface Manifest {
  /** The resource version; takes precedence over `version`. */
  gameinfo?: string;
  version?: string;
  /** Web addresses of the files, the newest manifest and its version file. */
  packageRoot?: string;
  manifestAddress?: string;
  versionAddress?: string;
  /** Folders to look for files in, beside the one that holds the manifest. */
  searchPaths?: string[];
  assets?: Record<string, ManifestAsset>;
}

export const versionOf = ({ gameinfo, version }: Manifest): string => gameinfo || version || "";

/** Whether a path stays within the folder that it's relative to. */
export const isInside = (path: string): boolean => path !== "" && !/^\/|[\\:\0]|(^|\/)\.{0,2}(\/|$)/.test(path);

/** Throws for anything that isn't a manifest, or names a file outside its folder. */
export function parseManifest(text: string): Manifest {
  const manifest = JSON.parse(text) as Manifest;
  const { assets = {}, searchPaths = [] } = manifest;
  for (const path of [...Object.keys(assets), ...searchPaths]) if (!isInside(path)) throw new Error(`manifest names ${path}`);
  for (const [path, { digest, size }] of Object.entries(assets)) {
    if (!/^[\da-f]{32}$/.test(digest) || !(size >= 0)) throw new Error(`manifest lacks the digest or size of ${path}`);
  }
  return manifest;
}
