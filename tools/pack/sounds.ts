// Renders the music and sounds declared in art/sounds.
import { save } from "../files";

interface Sounds {
  [path: string]: Uint8Array | Sounds;
}

export const inputs = ["art/music.ts", "art/sounds", "tools/art/synth.ts", "tools/art/dog.ts", "tools/art/flac.ts"];

export default async function sounds(folder: string): Promise<void> {
  const write = (sounds: Sounds, prefix: string): void => {
    for (const [name, sound] of Object.entries(sounds)) {
      if (sound instanceof Uint8Array) save(`${prefix}${name}.flac`, sound);
      else write(sound, prefix + name);
    }
  };
  const declared = import.meta.glob<Sounds>("../../art/sounds/*.ts", { import: "default" });
  for (const load of Object.values(declared)) write(await load(), `${folder}/`);
}
