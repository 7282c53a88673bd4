import { type Asset, BytesAsset } from "@/engine/assets";

export const AssetUtils = {
  /** Returns a raw asset's bytes, or null for any other asset. */
  getBytes: (asset: Asset | null | undefined): Uint8Array | null => (asset instanceof BytesAsset ? asset.bytes : null),
};
