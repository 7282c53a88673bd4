import { act, ask, enter, fall, leave, look, mutter, reply, run, say, shake, type Stories, turn, zoom } from "./kit";

const [SHIBA, HUSKY, DALMATIAN, GENERAL, CORGI, BULLDOG] = [1001, 1002, 1004, 1009, 1013, 1014];
const [CAT, FOX, WOLF] = [2001, 2002, 2201];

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
  // The first boss is beaten.
  3: [
    enter(WOLF, 70, 0, -1), enter(SHIBA, -560), enter(HUSKY, -480, 110),
    fall(WOLF),
    run(HUSKY, -200, 110), run(SHIBA, -90),
    say(SHIBA, "狼王倒下了！快翻翻他的口袋，骨头一定在里面！"),
    say(HUSKY, "只有一张购物清单：牛奶、鸡蛋、防掉毛洗发水。"),
    say(WOLF, "别念了！在山里当大王，毛发很重要的……"),
    ask(WOLF, "{player}，骨头真不在我这儿。能给我留点面子吗？", "我们什么都没看见", "洗发水好用吗？"),
    reply(WOLF, "好人啊！告诉你们，那只猫往南边跑了！", "柠檬味的，送你一瓶！对了，那只猫往南边跑了。"),
    say(SHIBA, "汪！跟着猫味走！"),
    run(SHIBA, 560, 0, 620),
  ],
  // The player has joined a guild.
  4: [
    enter(GENERAL, 0, 90), enter(CORGI, -210, 10), enter(BULLDOG, 210, 10, -1),
    say(GENERAL, "全体立正！欢迎{player}加入我们的联盟！"),
    say(CORGI, "联盟只有一条规矩：谁都不许偷吃别人的骨头。"),
    say(BULLDOG, "那……要是它自己掉进嘴里呢？"),
    ask(GENERAL, "新成员，报上你的特长！", "挖坑，又快又深！", "睡觉，一天二十小时！"),
    reply(GENERAL, "好！打起联盟战来，壕沟就归你挖！", "好！夜里的岗就由你来站……算了，你还是睡吧。"),
    act(GENERAL, "shengli"),
  ],
  // A week has gone by.
  5: [
    enter(SHIBA, -160), enter(CAT, 520, 0, -1),
    say(SHIBA, "整整一个星期了……还是没有骨头。"),
    run(CAT, 160, 0, 200),
    say(CAT, "喂，汪星人。我把骨头带来了喵。"),
    say(SHIBA, "怎么只剩一半了？！"),
    say(CAT, "路有点远喵。"),
    ask(CAT, "{player}，你不会生气吧？", "坐下，一起吃！", "另一半呢？"),
    reply(CAT, "真的？那下个星期，我再偷一根来分给你们喵！", "在老虎那儿喵！他说，有本事就来拿。"),
    act(SHIBA, "shengli"),
    say(SHIBA, "汪！新的一星期，新的骨头！"),
  ],
} satisfies Stories;
