import { type Dog, speak } from "../../tools/art/dog";

/** A hero's lines, by the name of the model. */
const lines = (name: number, dog: Dog, ...said: string[]): Record<string, Uint8Array> =>
  Object.fromEntries(said.map((line, i) => [`${name}_${i + 1}`, speak(dog, line)]));

/** The same in all languages. */
export default {
  "voices/": {
    ...lines(1001, { pitch: 520, size: 0.95 }, "yap . woof", "whine yap", "woof woof"),
    ...lines(1002, { pitch: 380, size: 1.2, rough: 0.2 }, "howl", "woof howl", "growl woof"),
    ...lines(1003, { pitch: 360, size: 1.2 }, "woof . woof", "huff huff woof", "whine woof"),
    ...lines(1004, { pitch: 400, size: 1.15 }, "woof", "growl . woof woof", "huff woof"),
    ...lines(1005, { pitch: 310, size: 1.3, rough: 0.3 }, "growl", "woof . . woof", "growl woof"),
    ...lines(1006, { pitch: 460, size: 1, rough: 0.1 }, "howl", "woof . huff", "whine howl"),
    ...lines(1007, { pitch: 780, size: 0.65 }, "yap yap yap", "whine", "whine yap yap"),
    ...lines(1008, { pitch: 370, size: 1.2 }, "woof huff huff", "woof woof", "huff . woof"),
    ...lines(1009, { pitch: 470, size: 1 }, "woof woof woof", "howl", "growl yap"),
    ...lines(1010, { pitch: 650, size: 0.75, rough: 0.2 }, "yap yap . yap", "growl yap", "yap woof"),
    ...lines(1011, { pitch: 430, size: 1.1, rough: 0.1 }, "whine", "huff . growl", "woof"),
    ...lines(1012, { pitch: 400, size: 1.15 }, "howl", "whine . howl", "huff woof"),
    ...lines(1013, { pitch: 560, size: 0.85 }, "woof yap", "yap yap woof", "growl yap"),
    ...lines(1014, { pitch: 420, size: 0.85, rough: 0.9 }, "huff huff huff", "growl . woof", "woof huff"),
    ...lines(1015, { pitch: 600, size: 0.85 }, "howl", "yap howl", "whine . yap"),
    ...lines(1016, { pitch: 450, size: 1.05 }, "huff huff . woof", "woof", "whine woof woof"),
    ...lines(1017, { pitch: 260, size: 1.45, rough: 0.15 }, "woof", "huff . woof", "woof . . woof"),
    ...lines(1018, { pitch: 950, size: 0.55, rough: 0.2 }, "yap yap yap yap", "growl yap yap", "yap . yap yap"),
  },
};
