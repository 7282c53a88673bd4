import { type Asset, BytesAsset } from "@/engine/assets";

export const AssetUtils = {
  /** The contents of a raw asset; none of any other. */
  getBytes: (asset: Asset | null | undefined): Uint8Array | null => (asset instanceof BytesAsset ? asset.bytes : null),
};
