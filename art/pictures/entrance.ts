// The cards of the game modes.
import { backdrop, draw, ink, path, picture, rect, tones, type Pictures, type Tone } from "../kit";

/** A card whose lower third is left for its texts. */
function card(tone: Tone, big: string, left: string, right: string) {
  const [light, middle, dark] = tones[tone];
  const body =
    rect(2, 2, 296, 392, 36, ink) +
    rect(6, 6, 288, 384, 32, light) +
    rect(12, 12, 276, 372, 27, `url(#down-${middle.slice(1)}-${dark.slice(1)})`) +
    path("M12 240C80 210 220 210 288 240V357Q288 384 261 384H39Q12 384 12 357z", ink, 'opacity=".38"') +
    draw(left, 26, 128, 90, 3) +
    draw(right, 184, 128, 90, 3) +
    draw(big, 70, 40, 160, 4);
  return picture(300, 396, body);
}

export default {
  "entrance/new_ui/": {
    wfrk_bg_zidi: backdrop("#7b6be0", "#352f70"),
    wfrk_img_shilian: card("blue", "tokyo-tower", "trophy", "star"),
    wfrk_img_jingjichang: card("red", "stadium", "boxing-glove", "crossed-swords"),
    wfrk_img_huangyeboss: card("green", "t-rex", "fire", "bomb"),
    wfrk_img_mengjingtiaozhan: card("orange", "classical-building", "amphora", "moai"),
    wfrk_img_xiagushouweizhan: card("teal", "shield", "dog-face", "crossed-swords"),
    wfrk_img_migong: card("purple", "spider-web", "old-key", "candle"),
    wfrk_img_paiweisai: card("yellow", "trophy", "1st-place-medal", "2nd-place-medal"),
    wfrk_img_lierenjingbiaosai: card("brown", "bow-and-arrow", "bullseye", "chequered-flag"),
    wfrk_img_wushendahui: card("pink", "crown", "crossed-swords", "fire"),
    wfrk_img_shaludushi: card("night", "cityscape-at-dusk", "skull", "full-moon"),
  },
} satisfies Pictures;
