import type { Triple } from "@/config/table";
import { EActivityType_Activity_Enum as Act } from "@/proxy/proto/ActivityProto";
import { type ChosenGiftConfig, chosenGifts } from "@/rules/activity/chosenGifts";
import { DIAMOND, FEAST, HERO_BOX, ORANGE_CHIP, packFor, PLAIN_TICKET, RED_CHIP, SAUSAGE, TICKET, TOY_COIN, TREASURE_TICKET } from "../packs";
import { some } from "../prizes";
import { running } from "../running";

const CHOICES = [[TICKET, TOY_COIN, TREASURE_TICKET], [HERO_BOX, ORANGE_CHIP, RED_CHIP], [SAUSAGE, FEAST]] as const;
/** Times a day that each pack for money can be had. */
const PACKS: [name: string, yuan: number, limit: number][] = [["随心小包", 6, 3], ["随心大包", 30, 2], ["随心豪华包", 98, 1]];

export default running(chosenGifts)({
  code: Act.CustomizedGift, entrance: 22, after: 24, days: 7, title: "随心礼包", banner: "想要什么，自己装", look: ["basket", "teal"],
  config({ free, sold }) {
    const [diamonds, sausages]: Triple[][] = [free(1.5, 7), free(1.5, 7, SAUSAGE)];
    const ofMoney = PACKS.flatMap(([, yuan], i) => CHOICES.map((things, place) => ({
      // Each place holds equally much, and the first one always diamonds.
      giftType: i + 2, pos: place + 2, rewards: things.flatMap((thing) => packFor(yuan / (CHOICES.length + 1), thing)),
    })));
    const packs = PACKS.map(([name, yuan, buyCnt], i): ChosenGiftConfig["t_allGift"][number] => ({
      giftType: i + 2, name, code: sold(yuan), buyCnt, giftNumb: CHOICES.length + 1,
      fixed: packFor(yuan / (CHOICES.length + 1), DIAMOND).map((item) => ({ pos: 1, item })),
    }));
    return {
      t_allGift: [{ giftType: 1, name: "每日心意", code: 0, buyCnt: 1, giftNumb: 2, fixed: [{ pos: 1, item: diamonds![0]! }] }, ...packs],
      t_grandprix: [{ giftType: 1, pos: 2, rewards: [...sausages!, [3, 30000202, 1], some(20, PLAIN_TICKET).reward] }, ...ofMoney],
    };
  },
});
