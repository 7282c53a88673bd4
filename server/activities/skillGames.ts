import { bird, chess, dance, football, fruits, jumps, snake, tower } from "@/rules/activity/skillGames";
import { game } from "../activity/game";

export default [
  game(bird, { maxScore: 200 }),
  game(snake, { maxScore: 1000 }),
  game(tower, { maxScore: 1000 }),
  game(jumps, { maxScore: 5000 }),
  game(fruits, { maxScore: 20000, playsPerDay: 3 }),
  game(chess, { maxScore: 200000, playsPerDay: 3 }),
  game(dance, { maxScore: 1000, playsPerDay: 3 }),
  game(football, { maxScore: 1000, playsPerDay: 3 }),
];
