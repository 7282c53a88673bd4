import type { Pictures } from "../kit";
import { field } from "../scenes";

export default {
  "shuzhi/background/": {
    chapter_1: field({
      sky: ["#56b4f5", "#d3f5ff"],
      light: "#ffe98a",
      far: ["#a6e3a0", "#7fcf7c"],
      ground: ["#8fdc6c", "#4aa552"],
      floor: ["#b5ea86", "#93d86b"],
      behind: [["house-with-garden", 160, 610, 210], ["deciduous-tree", 330, 600, 130], ["deciduous-tree", 640, 605, 190]],
      around: [["tulip", 60, 880, 50], ["sunflower", 660, 720, 64], ["blossom", 420, 660, 34], ["tulip", 90, 1150, 60], ["mushroom", 630, 1290, 64], ["bone", 360, 1330, 60], ["herb", 240, 1420, 60]],
    }),
    chapter_2: field({
      sky: ["#5cc0e8", "#e2fbe9"],
      light: "#fff2a8",
      far: ["#8fd8b0", "#6cc292"],
      ground: ["#79d08a", "#3f9a66"],
      floor: ["#f3dfa8", "#e3c585"],
      behind: [["fountain", 360, 620, 150], ["deciduous-tree", 110, 605, 200], ["playground-slide", 590, 620, 150]],
      around: [["evergreen-tree", 40, 920, 110], ["hibiscus", 650, 700, 48], ["tennis", 110, 1150, 64], ["soccer-ball", 600, 1300, 60], ["herb", 330, 1400, 60]],
    }),
    chapter_3: field({
      sky: ["#f59b6c", "#ffe9b8"],
      light: "#fff0a0",
      far: ["#e8b072", "#cf8f55"],
      ground: ["#dba45a", "#a96a3a"],
      floor: ["#f3d296", "#dcb070"],
      behind: [["houses", 190, 620, 230], ["derelict-house", 560, 615, 160], ["deciduous-tree", 400, 600, 110]],
      around: [["maple-leaf", 70, 890, 44], ["fallen-leaf", 640, 690, 44], ["maple-leaf", 500, 660, 30], ["jack-o-lantern", 100, 1150, 70], ["maple-leaf", 610, 1270, 60], ["chestnut", 380, 1350, 50]],
    }),
    chapter_4: field({
      sky: ["#3d5a80", "#a8c8c8"],
      light: "#e8f4e0",
      far: ["#5f8a86", "#4a726e"],
      ground: ["#4f8a6a", "#23503f"],
      floor: ["#76a58a", "#5a8c72"],
      behind: [["evergreen-tree", 80, 620, 230], ["evergreen-tree", 230, 600, 170], ["evergreen-tree", 500, 605, 190], ["evergreen-tree", 650, 620, 250]],
      around: [["brown-mushroom", 70, 900, 56], ["mushroom", 650, 730, 64], ["paw-prints", 330, 1290, 70], ["rock", 90, 1150, 80], ["herb", 620, 1300, 70]],
      clouds: 0.45,
    }),
    chapter_5: field({
      sky: ["#6fb4ee", "#eef9ff"],
      light: "#ffffff",
      far: ["#b9dcf2", "#98c6e6"],
      ground: ["#eefaff", "#a9d4ec"],
      floor: ["#ffffff", "#d5eefa"],
      behind: [["snow-capped-mountain", 170, 610, 260], ["sailboat", 430, 600, 120], ["snow-capped-mountain", 610, 615, 230]],
      around: [["evergreen-tree", 60, 940, 110], ["snowman-without-snow", 650, 750, 90], ["penguin", 90, 1150, 80], ["ice", 610, 1290, 70], ["fish", 370, 1350, 60]],
    }),
    chapter_6: field({
      sky: ["#5a2348", "#ff9a5c"],
      light: "#ffd36b",
      far: ["#7a3a48", "#59283a"],
      ground: ["#7d4a48", "#3c2230"],
      floor: ["#a06a58", "#7f4f48"],
      behind: [["volcano", 380, 620, 280], ["rock", 90, 610, 120], ["rock", 650, 612, 140]],
      around: [["fire", 50, 910, 70], ["fire", 670, 740, 80], ["rock", 100, 1150, 90], ["fire", 610, 1300, 70], ["bone", 360, 1350, 56]],
      clouds: 0.25,
    }),
  },
} satisfies Pictures;
