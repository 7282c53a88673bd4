import { imageSize } from "image-size";
import { type Asset, BytesAsset, measurePicture, SpriteFrame, Texture } from "@/engine/assets";
import { assetReader } from "@/engine/Bundle";
import type { Size } from "@/engine/geometry";
import { files } from "@/platform/files";

/** Reads the picture at a web address or in a data URI. */
export async function readPicture(address: string): Promise<SpriteFrame> {
  // Pages may show the pictures of other sites, but not read their files.
  const size = (await measurePicture.value?.(address)) ?? (await sizeOfFile(address));
  return withId(address, new SpriteFrame(textureOf(address, size)));
}

const sizeOfFile = async (address: string): Promise<Size> => imageSize(await files.read(address));
const textureOf = (address: string, { width, height }: Size): Texture => new Texture(files.url(address), width, height);

/** Reads the file at a web address. */
export async function readBytes(address: string): Promise<BytesAsset> {
  return withId(address, new BytesAsset(await files.read(address)));
}

function withId<T extends Asset>(id: string, asset: T): T {
  asset._uuid = id;
  return asset;
}

assetReader(Texture, async (bundle, path) => {
  const address = bundle.addressOf(path);
  return textureOf(address, await sizeOfFile(address));
});
