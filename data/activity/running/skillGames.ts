import type { Triple } from "@/config/table";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { bird, chess, dance, football, fruits, jumps, snake, tower } from "@/rules/activity/skillGames";
import { running, type Till } from "../running";

const WEEK = 7;
const fair = { after: 24, days: WEEK } as const;

/** The best result of a week pays each mark once, the later ones more. A good run of the first days reaches the last one. */
function steps({ free }: Till, marks: readonly number[], percent = 2.7): [id: number, mark: number, rewards: Triple[]][] {
  const parts = marks.map((_, i) => i + 2);
  const all = parts.reduce((sum, part) => sum + part, 0);
  return marks.map((mark, i) => [i + 1, mark, free((percent * parts[i]!) / all)]);
}

export default [
  ...[
    { code: Act.BirdieJump, entrance: 16, title: "飞天狗将", banner: "扇扇翅膀，穿过骨头丛林", look: ["bat", "purple"] as const },
    { code: 13071, entrance: 18, title: "新春飞天", banner: "穿过爆竹，飞向新年", look: ["firecracker", "red"] as const },
  ].map((run) =>
    running(bird)({
      ...fair, ...run,
      help: "点一下屏幕，训练师就往上飞一下。穿过一对骨头得一分，碰到骨头或飞出天空就结束。\n<@title>奖励\n最好成绩每达到一个目标，奖励立即到手。想玩几次都可以。",
      config: (till) => [steps(till, [3, 7, 12, 20, 30]), [["点一下屏幕，往上飞一下", "从骨头中间穿过去", "最好成绩越高，奖励越多"]]],
    }),
  ),
  running(fruits)({
    ...fair, code: Act.HitWatermelon, entrance: 15, title: "合成大西瓜", banner: "两个一样的水果，变成更大的一个", look: ["watermelon", "green"],
    help: "手指决定水果落在哪里，松开就落下。两个一样的水果碰在一起，会变成更大的一个；直接落在一样的水果上，得分加倍。水果堆过红线，游戏结束。\n<@title>次数\n每天可以玩三次，最好成绩每达到一个目标，奖励立即到手。",
    config: (till) => [steps(till, [200, 600, 1450, 1700, 2000]), null, null, [null, ["移动手指，松开让水果落下", "直接落在一样的水果上，得分加倍", "别让水果堆过红线"]]],
  }),
  ...[
    { code: Act.GluttonousSnake, entrance: 16, title: "贪吃小蛇", banner: "糖果吃得越多，身子就越长", look: ["snake", "purple"] as const, obstacles: [12, 15] as const },
    { code: 1354, entrance: 18, title: "雪地小蛇", banner: "在雪地里捡礼物", look: ["wrapped-gift", "teal"] as const, obstacles: [14, 18] as const },
    { code: 2354, entrance: 21, title: "生日小蛇", banner: "一口一口，吃出生日快乐", look: ["birthday-cake", "pink"] as const, obstacles: [14, 18] as const },
  ].map(({ obstacles, ...run }) =>
    running(snake)({
      ...fair, ...run,
      help: "按住屏幕拖动，小蛇就跟着转向。吃到东西会变长，碰到障碍、炮弹或地图边缘就结束。\n<@title>保护\n开始后的三秒里，障碍和炮弹伤不到它。",
      config: (till) => [
        null, steps(till, [8, 18, 30, 45, 60]).map(([, mark, rewards]) => [mark, null, rewards]),
        [[[26, 30], obstacles, [3, 4], [2.6, 3.4, 2.2], [250, 320], 260], ["按住屏幕拖动来转向", "吃到东西就变长", "躲开障碍、炮弹和边缘"]],
      ],
    }),
  ),
  ...[
    { code: Act.Activity1071, entrance: 17, title: "汪汪高楼", banner: "一层一层，盖到云里去", look: ["houses", "blue"] as const },
    { code: 11071, entrance: 20, title: "冠军高塔", banner: "放得越准，得分越高", look: ["trophy", "gold"] as const },
  ].map((run) =>
    running(tower)({
      ...fair, ...run,
      help: "点一下屏幕，吊着的楼层就会落下。放得正中是完美，放歪了会掉下去。掉三次游戏结束。",
      config: (till) => [steps(till, [5, 10, 18, 28, 40]), [["点一下屏幕，放下一层楼", "对准下面那一层", "掉下三层就结束"]]],
    }),
  ),
  ...[
    { code: Act.UltimateJump, entrance: 15, title: "极限跳跳", banner: "按得越久，跳得越远", look: ["person-running", "teal"] as const },
    { code: 5071, entrance: 18, title: "新春跳跳", banner: "一步一跳，福气来到", look: ["red-paper-lantern", "red"] as const },
    { code: 6071, entrance: 19, title: "月下跳跳", banner: "踩着月饼去看月亮", look: ["full-moon", "purple"] as const },
  ].map((run) =>
    running(jumps)({
      ...fair, ...run,
      help: "按住屏幕蓄力，松开就跳。按得越久，跳得越远。落在正中得分更多，黄色方块得分翻倍，蓝色方块会移动。",
      config: (till) => [
        steps(till, [5, 12, 22, 35, 50]), [[[1, ""], [2, "mul"], [3, "move"]], [120, 640], 1, 2, 2, 1], ["按住屏幕蓄力，松开就跳", "落在正中得分更多", "没踩到方块就结束"],
      ],
    }),
  ),
  ...[
    { code: Act.Elimination, entrance: 13, title: "方块消消", banner: "连成一片，一口气消掉", look: ["bomb", "purple"] as const, avatar: 2001 },
    { code: 5017, entrance: 17, title: "冰雪消消", banner: "把捣蛋鬼赶出冰雪乐园", look: ["snowflake", "blue"] as const, avatar: 2002 },
    { code: 7017, entrance: 20, title: "运动消消", banner: "消得越多，打得越疼", look: ["basketball", "orange"] as const, avatar: 2003 },
    { code: 8017, entrance: 19, title: "花灯消消", banner: "点亮一片又一片", look: ["sparkler", "red"] as const, avatar: 2004 },
    { code: 10017, entrance: 21, title: "派对消消", banner: "生日派对上的小小战斗", look: ["balloon", "pink"] as const, avatar: 2005 },
  ].map(({ avatar, ...run }) =>
    running(chess)({
      ...fair, ...run,
      help: "点一下相连的同色方块，它们会一起消失，并打中旁边的捣蛋鬼。一次消掉六块以上，会留下能消掉整行整列的超级方块。点了没有相连的方块，会少两秒。\n<@title>次数\n每天可以玩三次，每次一分钟。",
      config: (till) => [
        steps(till, [2500, 6000, 13000, 16000, 20000]), null, null, [10, [60, 10], ["点相连的同色方块", "连得越多，伤害越高", "六块以上留下超级方块", "点错一块，少两秒"]], avatar,
      ],
    }),
  ),
  ...[
    { code: Act.FairyFlying, percent: 0.5, title: "嫦娥奔月", banner: "跟着节拍，跳到月亮上", look: ["full-moon", "purple"] as const },
    { code: 6017, percent: 0.5, title: "花灯热舞", banner: "灯笼和汤圆的节拍", look: ["musical-notes", "red"] as const, avatar: 1003 },
    { code: 9017, percent: 2.7, entrance: 13, title: "月夜舞会", banner: "喝口茶，跟着玉兔跳", look: ["musical-notes", "purple"] as const, avatar: 1007 },
  ].map(({ percent, avatar, ...run }) =>
    running(dance)({
      ...fair, ...run,
      help: "图案滑到圆圈里的时候，点一下相同的按钮。点得越准，得分越高，连续点中会有连击。\n<@title>次数\n每天可以玩三次。",
      config: (till) => [
        steps(till, [100, 200, 270, 330, 380], percent),
        [[3, 4, 4, 5, 5, 6, 6, 8], [4, 4, 5, 4, 6, 6, 4, 8], [2, 4, 6, 4, 6, 4, 7, 8]],
        ["图案到了圆圈里就点", "点和图案一样的按钮", "越准得分越高"], null, avatar,
      ],
    }),
  ),
  running(football)({
    ...fair, code: Act.FootballShot, entrance: 20, title: "汪汪射门", banner: "看准风向，一脚进球", look: ["goal-net", "green"],
    help: "按住球门瞄准，松手射门。风会把球吹偏，守门员会扑救，人墙会挡住低球。进球得一分，穿过圆环得两分，三次不进就结束。\n<@title>次数\n每天可以玩三次，最好成绩每达到一个目标，奖励立即到手。",
    config: (till) => [steps(till, [3, 8, 15, 25, 40], 0.5), [["按住球门瞄准，松手射门", "看看风往哪边吹", "穿过圆环得两分"]]],
  }),
];
