/*
 * Models are skeletons in the published JSON form with a text atlas beside them. This is all of the form that is written here:
 *
 *   skeleton    spine "3.8", x, y, width, height: the box around the model at rest
 *   bones       name, parent, x, y, rotation; parents come first, y is up, angles are degrees counter-clockwise
 *   slots       name, bone, attachment, in drawing order
 *   skins       "default" and others: slot -> attachment -> x, y, rotation, width, height; x and y are its middle, seen from the bone
 *               (path: its name in the atlas, where that is another)
 *   events      name -> {}
 *   animations  name -> bones -> bone -> rotate (time, angle), translate (time, x, y), scale (time, x, y): on top of the pose at rest
 *                    -> slots -> slot -> attachment (time, name or null), color (time, "rrggbbaa")
 *                    -> events: time, name
 *
 * Left out: time 0, angle 0, x and y 0 (1 for scale). A key's curve leads to the next key: none is linear, "stepped" jumps, a number is
 * the x of the first control point, with c2 (0), c3 (1) and c4 (1) the rest.
 *
 * The atlas: an empty line, the page's file name, its lines "size", "format", "filter" and "repeat", then for each attachment its name
 * and the indented lines "rotate: false", "xy", "size", "orig", "offset" and "index".
 */
import { density, layOut, type Page, type Picture } from "./atlas";

/** A picture on a bone of its own. Parts are drawn in the order of their declaration. */
export interface Part {
  /** Parent part; the root by default. */
  on?: string;
  /** Position of its joint, relative to the parent's joint; y is up. */
  at?: [x: number, y: number];
  /** Its picture, or several by name, the first one at rest. Without a picture it's only a bone. */
  shows?: Picture | Record<string, Picture>;
  /** Pictures for the model's skins, by skin name. */
  skins?: Record<string, Picture>;
  /** Position of the joint in the picture, from the upper left corner; the middle by default. */
  joint?: [x: number, y: number];
  /** Rotation at rest, in degrees counter-clockwise. */
  angle?: number;
  /** Invisible at rest. Motions can show it. */
  hidden?: true;
}

/** Keys are spread evenly over the duration and add to the pose at rest. Models share motions, so parts that a model lacks are ignored. */
export interface Motion {
  seconds: number;
  turn?: Record<string, number[]>;
  move?: Record<string, [x: number, y: number][]>;
  size?: Record<string, [x: number, y: number][]>;
  /** Changes of a part's picture, by time. */
  show?: Record<string, [time: number, name: string | null][]>;
  /** Opacity from 0 to 1. */
  fade?: Record<string, number[]>;
  events?: Record<string, number>;
  /** Interpolates linearly, for densely spaced keys. */
  even?: true;
}

export interface Model {
  parts: Record<string, Part>;
  /** Motions by name. Several names separated by spaces share one. */
  motions: Record<string, Motion>;
}

/** Eases in and out. */
const smooth = { curve: 0.36, c3: 0.64 };
const round = (value: number) => Math.round(value * 100) / 100;

/** A picture of a part. `look` is its name in the atlas. */
interface PartPicture {
  slot: string;
  look: string;
  picture: Picture;
  joint?: [x: number, y: number];
}

export function skeletonFiles(name: string, { parts, motions }: Model): { json: string; atlas: string; page: Page } {
  const defaultPictures: PartPicture[] = [];
  const skinPictures: (PartPicture & { skin: string })[] = [];
  for (const [slot, { shows = {}, skins = {}, joint }] of Object.entries(parts)) {
    const looks = isPicture(shows) ? { [slot]: shows } : shows;
    for (const [look, picture] of Object.entries(looks)) defaultPictures.push({ slot, look, picture, joint });
    for (const [skin, picture] of Object.entries(skins)) skinPictures.push({ slot, skin, look: `${skin}-${slot}`, picture, joint });
  }
  const pages = layOut(new Map([...defaultPictures, ...skinPictures].map(({ look, picture }) => [look, picture])));
  const page = pages[0];
  if (!page || pages.length > 1) throw new Error(`${name}: its parts need one page`);

  const areaOf = ({ picture: { width, height }, joint = [width / 2, height / 2] }: PartPicture) =>
    ({ x: width / 2 - joint[0], y: joint[1] - height / 2, width, height });
  const attachments: Record<string, Record<string, object>> = {};
  for (const part of defaultPictures) {
    attachments[part.slot] ??= {};
    attachments[part.slot]![part.look] = areaOf(part);
  }
  const skins: Record<string, Record<string, object>> = {};
  for (const part of skinPictures) {
    skins[part.skin] ??= {};
    skins[part.skin]![part.slot] = { [part.slot]: { ...areaOf(part), path: part.look } };
  }
  const json = {
    skeleton: { spine: "3.8", ...boundingBox(parts, defaultPictures) },
    bones: [{ name: "root" }, ...bones(parts)],
    slots: Object.entries(attachments).map(([slot, looks]) => ({
      name: slot,
      bone: slot,
      attachment: parts[slot]!.hidden ? undefined : Object.keys(looks)[0],
    })),
    skins: [{ name: "default", attachments }, ...Object.entries(skins).map(([skin, looks]) => ({ name: skin, attachments: looks }))],
    events: Object.fromEntries(Object.values(motions).flatMap(({ events = {} }) => Object.keys(events).map((event) => [event, {}]))),
    animations: Object.fromEntries(
      Object.entries(motions).flatMap(([names, motion]) => names.split(" ").map((action) => [action, animation(motion, parts)])),
    ),
  };

  const pixels = (...lengths: number[]): string => lengths.map((length) => length * density).join(", ");
  const regions = page.places.flatMap(({ paths, picture: { width, height }, x, y }) => {
    const size = pixels(width, height);
    const region = ["rotate: false", `xy: ${pixels(x, y)}`, `size: ${size}`, `orig: ${size}`, "offset: 0, 0", "index: -1"];
    return paths.flatMap((look) => [look, ...region.map((line) => `  ${line}`)]);
  });
  const head = ["", `${name}.png`, `size: ${pixels(page.width, page.height)}`, "format: RGBA8888", "filter: Linear,Linear", "repeat: none"];
  return { json: JSON.stringify(json), atlas: [...head, ...regions, ""].join("\n"), page };
}

const isPicture = (shows: Picture | Record<string, Picture>): shows is Picture => "body" in shows;

/** Returns the bones of all parts, parents first. */
function bones(parts: Model["parts"], parent = "root"): object[] {
  return Object.entries(parts)
    .filter(([, { on = "root" }]) => on === parent)
    .flatMap(([name, { at: [x, y] = [0, 0], angle: rotation }]) => [{ name, parent, x, y, rotation }, ...bones(parts, name)]);
}

/** Returns the bounding box of everything visible at rest. */
function boundingBox(parts: Model["parts"], pictures: PartPicture[]) {
  const positionOf = (name: string): [x: number, y: number] => {
    const { on: parent, at: [x, y] = [0, 0] } = parts[name]!;
    const [parentX, parentY] = parent ? positionOf(parent) : [0, 0];
    return [parentX + x, parentY + y];
  };
  const edges = pictures.map(({ slot, picture: { width, height }, joint = [width / 2, height / 2] }) => {
    const [x, y] = positionOf(slot);
    return { left: x - joint[0], right: x - joint[0] + width, top: y + joint[1], bottom: y + joint[1] - height };
  });
  const x = Math.min(...edges.map(({ left }) => left));
  const y = Math.min(...edges.map(({ bottom }) => bottom));
  return { x, y, width: Math.max(...edges.map(({ right }) => right)) - x, height: Math.max(...edges.map(({ top }) => top)) - y };
}

function animation({ seconds, turn, move, size, show, fade, events = {}, even }: Motion, parts: Model["parts"]): object {
  /** Leaves out parts that the model lacks. */
  const ofModel = <T>(tracks: Record<string, T> = {}) => Object.entries(tracks).filter(([part]) => part in parts);
  const keys = <T>(values: T[], key: (value: T) => object) =>
    values.map((value, i) => {
      const last = values.length - 1;
      return { ...(i && { time: round((seconds * i) / last) }), ...key(value), ...(i < last && !even && smooth) };
    });
  const point = ([x, y]: [number, number]) => ({ x, y });

  const bones: Record<string, object> = {};
  for (const [bone, values] of ofModel(turn)) bones[bone] = { ...bones[bone], rotate: keys(values, (angle) => ({ angle })) };
  for (const [bone, values] of ofModel(move)) bones[bone] = { ...bones[bone], translate: keys(values, point) };
  for (const [bone, values] of ofModel(size)) bones[bone] = { ...bones[bone], scale: keys(values, point) };

  const slots: Record<string, object> = {};
  for (const [slot, looks] of ofModel(show)) slots[slot] = { attachment: looks.map(([time, name]) => ({ time, name })) };
  const alpha = (value: number) => Math.round(value * 255).toString(16).padStart(2, "0");
  for (const [slot, values] of ofModel(fade)) {
    slots[slot] = { ...slots[slot], color: keys(values, (value) => ({ color: `ffffff${alpha(value)}` })) };
  }
  return { bones, slots, events: Object.entries(events).map(([name, time]) => ({ time, name })) };
}
