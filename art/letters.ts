// Round letters and digits, each a line drawn with a thick pen within a height of 100.
import { ink } from "./kit";

/** Signs of many strokes take a thinner pen. */
const glyphs: Record<string, [width: number, line: string, thinner?: number]> = {
  "0": [62, "M31 10C11 10 10 30 10 50S11 90 31 90S52 70 52 50S51 10 31 10z"],
  "1": [42, "M10 28L29 11V90"],
  "2": [62, "M11 32C9 3 51 2 51 31C51 52 12 68 11 90H52"],
  "3": [61, "M11 17C24 5 50 8 50 29C50 46 32 48 25 48C34 48 52 51 52 69C52 94 20 95 9 80"],
  "4": [66, "M42 90V11L9 67H56"],
  "5": [62, "M49 11H17L13 47C32 36 53 46 53 66C53 92 21 96 9 80"],
  "6": [62, "M44 10C20 24 10 44 10 64C10 99 52 99 52 66C52 40 19 38 11 60"],
  "7": [58, "M9 11H49L24 90"],
  "8": [64, "M32 48C9 48 10 10 32 10S55 48 32 48C3 48 4 90 32 90S61 48 32 48z"],
  "9": [62, "M18 90C42 76 52 56 52 36C52 1 10 1 10 34C10 60 43 62 51 40"],
  "+": [62, "M31 31V69M12 50H50"],
  "-": [52, "M11 50H41"],
  ".": [24, "M12 88v1"],
  ",": [26, "M15 86L10 100"],
  ":": [26, "M13 34v1M13 72v1"],
  "/": [52, "M42 8L10 92"],
  "%": [78, "M58 12L20 88M19 14a9 11 0 1 0 .1 0zM59 64a9 11 0 1 0 .1 0z"],
  x: [54, "M11 42L43 86M43 42L11 86"],
  K: [60, "M11 10V90M49 10L13 54M24 44L51 90"],
  M: [76, "M11 90V11L38 54L65 11V90"],
  B: [62, "M11 11V90H30C58 90 58 48 32 48H13M11 11H28C51 11 51 48 31 48"],
  万: [78, "M8 16H70M32 16C32 50 26 74 10 90M30 43H62C62 70 58 92 45 86"],
  亿: [82, "M24 8C20 26 14 36 6 46M18 34V92M37 18H67C58 40 38 60 37 76C36 92 62 94 73 85V68"],
  萬: [88, "M8 15H80M29 5V25M59 5V25M18 34H70V59H18zM18 46H70M44 34V84M10 94V69H78V85C78 93 72 94 65 92M25 86L58 81M55 75L62 86", 8],
  億: [96, "M25 7C21 24 15 34 6 44M18 36V94M61 5V13M39 15H84M50 18L53 27M73 18L69 27M34 29H90M44 39H79V62H44zM44 50H79M39 75L34 89M50 73V84C50 95 72 95 74 84M60 70L64 78M80 73L89 86", 8],
  兆: [84, "M30 8C32 50 24 74 6 90M54 8V78C54 92 74 92 76 80V70M12 26L20 40M8 66L24 54M74 22L64 38M62 52L76 64"],
  T: [60, "M9 11H51M30 11V90"],
  D: [68, "M11 11V90H26C66 90 66 11 26 11z"],
  E: [58, "M48 11H11V90H48M11 50H41"],
  G: [70, "M58 24C44 1 10 5 10 50S48 100 60 70V56H38"],
  H: [66, "M11 10V90M55 10V90M11 50H55"],
  L: [54, "M11 10V90H46"],
  N: [70, "M11 90V12L58 88V10"],
  U: [68, "M11 10V58C11 100 57 100 57 58V10"],
  W: [96, "M9 10L27 89L48 34L69 89L87 10"],
  O: [76, "M38 10C16 10 10 28 10 50S16 90 38 90S66 72 66 50S60 10 38 10z"],
  R: [64, "M11 90V11H32C58 11 58 50 32 50H13M30 50L53 90"],
  " ": [34, "M0 0"],
  S: [60, "M48 20C36 2 10 8 12 30C14 52 50 44 50 70C50 96 16 96 9 78"],
};

export const characters = "0123456789+-.,:/%xKMBT万亿萬億兆";

/** Strokes, the lowest first: colour, and width in the units of the letters. */
export type Pen = [colour: string, width: number][];

export const outlined = (colour: string, width = 17, line: string = ink): Pen => [
  [line, width + 17],
  [colour, width],
];

export function widthOf(text: string): number {
  return [...text].reduce((sum, letter) => sum + glyphs[letter]![0], 0);
}

/** Letters side by side, from their upper left corner; `bend` lowers and turns those at the ends. */
export function write(text: string, size: number, pen: Pen, bend = 0): string {
  const middle = widthOf(text) / 2;
  let x = 0;
  const lines = [...text].map((letter) => {
    const [advance, line, thinner = 0] = glyphs[letter]!;
    const off = (x + advance / 2 - middle) / middle;
    const place = `translate(${x} ${(bend * off * off).toFixed(1)}) rotate(${(off * bend * 0.28).toFixed(1)} ${advance / 2} 50)`;
    x += advance;
    return (pen: number) => `<path transform="${place}" stroke-width="${pen - thinner}" d="${line}"/>`;
  });
  const layer = ([colour, width]: Pen[number]) => `<g stroke="${colour}">${lines.map((line) => line(width)).join("")}</g>`;
  return `<g transform="scale(${size / 100})" fill="none" stroke-linecap="round" stroke-linejoin="round">${pen.map(layer).join("")}</g>`;
}
