import type { Asset } from "@/engine/assets";

/** The part of `ExtAssetMgr` that parsers use. */
export interface IExtAssetMgr {
  get(path: string): unknown;
  cache(path: string, asset: unknown): void;
}

export interface IDepRequest {
  url: string;
  /** The type of the asset that is built from the file; none if the main file's parser reads it. */
  assetType?: string;
}

/** Builds assets of one type from files in the store. */
export interface IAssetParser {
  readonly type: string;
  extAssetMgr: IExtAssetMgr;
  /** Builds the asset of a loaded file and keeps it in the store under the file's path; none when a file is missing. */
  parse(path: string, raw: unknown): Asset | undefined;
  /** The files that make up the asset at `url`, the main one first. */
  getDepReqs?(request: { url: string; ext: string }): IDepRequest[];
  /** The files that a loaded file names. */
  getReferences?(path: string, raw: unknown): string[];
}
