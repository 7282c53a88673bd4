import { bird, chess, dance, football, fruits, jumps, snake, tower } from "@/rules/activity/skillGames";
import { game } from "../activity/game";

export default [
  game(bird, 200), game(fruits, 20000, 3), game(snake, 1000), game(tower, 1000), game(jumps, 5000), game(chess, 200000, 3),
  game(dance, 1000, 3), game(football, 1000, 3),
];
