import { Asset, type SpriteFrame } from "./assets";
import { assetReader } from "./Bundle";
import { effects } from "./effects";

/** A number, a vector, a colour as red, green, blue and opacity from 0 to 1, or a picture. */
export type MaterialValue = number | readonly number[] | SpriteFrame | null;

/** A shader effect, by its name in the renderer, with its parameters. Each component draws with a variant of its own. */
export class Material extends Asset {
  readonly values: Record<string, MaterialValue> = {};
  /** Runs after a change of a parameter. */
  onChange: (() => void) | undefined;

  constructor(readonly effect: string) {
    super();
    if (!(effect in effects)) throw new Error(`no material ${effect}`);
  }

  variant(): Material {
    const copy = new Material(this.effect);
    copy._uuid = this._uuid;
    Object.assign(copy.values, this.values);
    return copy;
  }

  set(name: string, value: MaterialValue): void {
    if (isSameValue(this.values[name], value)) return;
    this.values[name] = value;
    this.onChange?.();
  }
}

const isSameValue = (a: MaterialValue | undefined, b: MaterialValue): boolean =>
  a === b || (Array.isArray(a) && Array.isArray(b) && a.every((part, i) => part === b[i]));

// A material is code and has no file.
assetReader(Material, async (_, path) => new Material(path.split("/").at(-1)!));
