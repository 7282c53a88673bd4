import { act, ask, enter, leave, look, mutter, run, say, shake, type Stories, turn, zoom } from "./kit";

const [SHIBA, DALMATIAN, CAT, FOX] = [1001, 1004, 2001, 2002];

export default {
  // The bone is gone.
  1: [
    enter(SHIBA, -520), enter(CAT, 200, 0, -1),
    mutter(CAT, "嘿嘿……", 1.2),
    run(SHIBA, -120),
    say(SHIBA, "站住！那是我们埋了整整一年的骨头！"),
    say(CAT, "埋在地里的东西，谁挖到就是谁的喵。"),
    ask(SHIBA, "{player}，我们该怎么办？", "追！", "先摇摇尾巴，再追！"),
    run(CAT, 560, 0, 700), leave(CAT),
    say(SHIBA, "汪！跟我来！"),
    run(SHIBA, 560, 0, 520),
  ],
  // Two who don't trust each other yet.
  2: [
    enter(DALMATIAN, -160), enter(FOX, 520, 0, -1),
    run(FOX, 160), zoom(1.2),
    say(FOX, "听说你们在找骨头？我知道它在哪儿。"),
    act(DALMATIAN, "gongji"), shake(),
    say(DALMATIAN, "狐狸的话，汪星人一个字也不信！"),
    turn(FOX, 1), look(60),
    say(FOX, "随你便。不过……老虎可不会等你们。"),
    run(FOX, 560),
  ],
} satisfies Stories;
