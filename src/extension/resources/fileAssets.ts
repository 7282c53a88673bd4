import { imageSize } from "image-size";
import { type Asset, BytesAsset, SpriteFrame, Texture } from "@/engine/assets";
import { assetReader } from "@/engine/Bundle";
import { files } from "@/platform/files";

/** Reads the picture at a web address or in a data URI. */
export async function readPicture(address: string): Promise<SpriteFrame> {
  const { width, height } = imageSize(await files.read(address));
  return withId(address, new SpriteFrame(new Texture(files.url(address), width, height)));
}

/** Reads the file at a web address. */
export async function readBytes(address: string): Promise<BytesAsset> {
  return withId(address, new BytesAsset(await files.read(address)));
}

function withId<T extends Asset>(id: string, asset: T): T {
  asset._uuid = id;
  return asset;
}

assetReader(Texture, async (bundle, path) => (await readPicture(bundle.addressOf(path))).texture);
