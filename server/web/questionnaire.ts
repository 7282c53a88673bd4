import type { Triple } from "@/config/table";
import { EMailType_Mail_Enum as Letter } from "@/proxy/proto/MailProto";
import { PushQuestionnaireP_PlayerInfo_S2C } from "@/proxy/proto/PlayerInfoProto";
import { attempt } from "../attempt";
import { sendMail } from "../mails";
import { dayOfLife, type Player, records } from "../Player";
import { isChinese } from "../resident/residents";
import type { World } from "../World";
import questionnaires from "./questionnaires.json";

const REWARD: Triple[] = [[1, 1, 100]];

/** The answers by questionnaire: a place among the choices for each question. */
const own = records("Questionnaire", () => ({ answers: {} as Record<number, number[]> }));

/** The latest that has come, unless the player has answered it. */
export function questionnaireIds(player: Player, world: World): number[] {
  const latest = questionnaires.findLast(({ day }) => day <= dayOfLife(player, world.now));
  return latest && !(latest.id in own(player).answers) ? [latest.id] : [];
}

const offered = (player: Player, id: number, world: World): (typeof questionnaires)[number] | undefined =>
  questionnaireIds(player, world).includes(id) ? questionnaires.find((one) => one.id === id) : undefined;

/** What the page shows, in the player's language. */
export function questionsFor(world: World, player: Player, id: number): object {
  const language = isChinese(world.accountOf(player)?.language) ? "cn" : "en";
  const [send, again, thanks, over] = {
    cn: ["提 交", "连接断了，再试一次", "谢谢！奖励已经放进你的邮箱。", "这份问卷已经结束了。"],
    en: ["Send", "No connection, try again", "Thank you! Your reward is in your mailbox.", "This survey is over."],
  }[language];
  return { send, again, thanks, over, ...offered(player, id, world)?.[language] };
}

/** Every question has an answer, and they pay once; who sends them twice is thanked all the same. */
export function takeAnswers(world: World, player: Player, id: number, answers: number[]): boolean {
  if (id in own(player).answers) return true;
  const questions = offered(player, id, world)?.cn.questions;
  if (questions?.length !== answers.length || !questions.every(([, ...choices], i) => choices[answers[i]!])) return false;
  attempt(() => {
    own(player).answers[id] = answers;
    sendMail(world, player, { key: Letter.EMailTypeQuestionnaire, attachs: REWARD, days: 30 });
    world.tell(player, PushQuestionnaireP_PlayerInfo_S2C, { questionnaireIds: questionnaireIds(player, world) });
  });
  world.tellChanges(player);
  return true;
}

/** As the page runs it. */
async function fill(): Promise<void> {
  const params = new URLSearchParams(location.hash.split("?")[1]);
  const query = new URLSearchParams({ id: params.get("questionnaireId") ?? "", player: params.get("roleId") ?? "" });
  const reply = await fetch(`questions?${query}`);
  type Texts = Record<"title" | "send" | "again" | "thanks" | "over", string>;
  const { title, questions, send, again, thanks, over } = (await reply.json()) as Texts & { questions?: string[][] };
  const form = document.querySelector("form")!;
  const say = (text: string): void => {
    form.replaceChildren(Object.assign(document.createElement("p"), { textContent: text }));
  };
  if (!questions) return say(over || "请先登录游戏。 Please log into the game first.");
  document.title = document.querySelector("h1")!.textContent = title;
  questions.forEach(([question = "", ...choices], i) => {
    const box = document.createElement("fieldset");
    box.append(Object.assign(document.createElement("legend"), { textContent: `${i + 1}. ${question}` }));
    choices.forEach((choice, value) => {
      const label = document.createElement("label");
      const input = Object.assign(document.createElement("input"), { type: "radio", name: `${i}`, value: `${value}`, required: true });
      label.append(input, choice);
      box.append(label);
    });
    form.append(box);
  });
  const button = Object.assign(document.createElement("button"), { textContent: send });
  form.append(button);
  form.onsubmit = async (event) => {
    event.preventDefault();
    const data = new FormData(form);
    const answers = questions.map((_, i) => ["answer", String(data.get(`${i}`))]);
    button.disabled = true;
    try {
      const { ok } = await fetch(`answers?${new URLSearchParams([...query, ...answers])}`, { method: "POST" });
      say(ok ? thanks : over);
    } catch {
      Object.assign(button, { disabled: false, textContent: again });
    }
  };
}

const STYLE = `body{margin:0 auto;max-width:560px;padding:20px;background:#2c2858;color:#fff;font:18px sans-serif}
h1{text-align:center;color:#ffc93c}p{text-align:center;margin:20vh 0}
fieldset{margin:0 0 16px;padding:8px 16px 14px;border:3px solid #7c83d8;border-radius:16px;background:#4f559f}
legend{float:left;width:100%;padding:12px 4px 4px;font-weight:600}
label{display:block;clear:both;padding:9px 4px;cursor:pointer}
input{width:20px;height:20px;margin:0 12px 0 0;vertical-align:-3px;accent-color:#ffc93c}
button{display:block;margin:24px auto;padding:14px 60px;border:0;border-radius:14px;background:#ffc93c;font:600 20px sans-serif}
button:disabled{opacity:.5}`;

export const questionnairePage = `<!doctype html><meta charset="utf-8"><meta name="viewport" content="width=device-width"><title></title>
<style>${STYLE}</style><h1></h1><form></form><script>(${fill.toString()})()</script>`;
