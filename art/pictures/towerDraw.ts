// A tower of ice: its floors, its blocks, and the barrels that lead up.
import { cloud, ellipse, pine } from "../scenes";
import { circle, drawEmoji, gradient, ink, path, picture, type Pictures, rect, stroke, type Tone, tones } from "../kit";

const ICE = { snow: ["#ffffff", "#cfe6fb", "#8fb9e8"], ice: ["#d8f6ff", "#8fdcf5", "#4aa3d8"], crystal: ["#f0dcff", "#c9a5ff", "#8a5ed0"] } as const;

/** A room between two columns, whose ground is the ceiling of the one below. */
const floor = ([light, middle, dark]: (typeof ICE)[keyof typeof ICE]): Pictures[string] => {
  const column = (x: number): string => rect(x, -10, 34, 220, 0, dark, 'opacity=".45"') + rect(x + 5, -10, 10, 220, 5, light, 'opacity=".5"');
  const icicles = Array.from({ length: 15 }, (_, i) => path(`M${14 + i * 48} 0l9 ${12 + ((i * 7) % 14)}l9 -${12 + ((i * 7) % 14)}z`, light)).join("");
  return picture(
    720, 222,
    `<svg width="720" height="222">${rect(0, 0, 720, 222, 0, gradient(dark, ink), 'opacity=".28"')}${column(8)}${column(678)}` +
      `${icicles}${rect(0, 190, 720, 32, 0, ink)}${rect(0, 194, 720, 28, 0, middle)}${rect(0, 194, 720, 9, 0, light)}</svg>`,
  );
};

const block = (tone: Tone, sign = ""): Pictures[string] => {
  const [light, middle, dark] = tones[tone];
  return picture(92, 92, rect(1, 1, 90, 90, 20, ink) + rect(5, 5, 82, 82, 16, dark) + rect(5, 5, 82, 76, 16, gradient(light, middle)) + rect(13, 11, 66, 8, 4, "#fff", 'opacity=".45"') + sign);
};

export default {
  "activity/new_ui/385/": {
    sky: picture(40, 1000, rect(0, 0, 40, 1000, 0, gradient("#6fb7f5", "#e4f4ff"))),
    cloud: picture(210, 110, cloud(0, 14, 1.6)),
    pine: picture(250, 310, pine([125, 300, 1.5], ["#3f7f8a", "#6fb7b8", "#ffffff"])),
    ...Object.fromEntries(Object.entries(ICE).map(([name, shades]) => [`floor_${name}`, floor(shades)])),
    barrel: picture(
      104, 84,
      path("M8 14Q0 46 12 80H92Q104 46 96 14z", tones.brown[1], stroke(ink, 6)) + path("M7 30H97M8 60H96", "none", stroke(tones.grey[2], 9)) +
        ellipse(52, 14, 44, 11, ink) + ellipse(52, 14, 37, 8, "#4a3140") + path("M26 32v40M52 34v42M78 32v40", "none", stroke(tones.brown[2], 4)),
    ),
    snow: picture(88, 28, path("M4 15Q4 4 18 4H70Q84 4 84 15Q81 23 75 17Q69 12 63 18Q55 26 48 18Q42 13 36 19Q28 25 22 17Q16 12 11 18Q6 22 4 15z", "#fff", stroke(ink, 4))),
  },
  "activity/new_ui/385/auto/": {
    qmtq_img_gz1: block("white", drawEmoji("snowflake", 21, 21, 50, 0, 'opacity=".7"')),
    qmtq_img_gz2: block("grey", circle(46, 46, 11, ink, 'opacity=".25"')),
    qmtq_img_gz3: block("teal"),
    qmtq_img_gz4: block("gold"),
  },
} satisfies Pictures;
