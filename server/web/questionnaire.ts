import type { Triple } from "@/config/table";
import { EEntityType_Common_Enum as Entity } from "@/proxy/proto/CommonProto";
import { EMailType_Mail_Enum as Letter } from "@/proxy/proto/MailProto";
import { PushQuestionnaireP_PlayerInfo_S2C } from "@/proxy/proto/PlayerInfoProto";
import { EPropertyType_Property_Enum as Currency } from "@/proxy/proto/PropertyProto";
import { attempt } from "../attempt";
import { sendMail } from "../mails";
import { dayOfLife, type Player } from "../Player";
import { inLanguage, type Language } from "../languages";
import { records } from "../records";
import type { World } from "../World";
import words from "./pageWords.json";
import questionnaires from "./questionnaires.json";

const REWARD: Triple[] = [[Entity.EEntityTypeMoney, Currency.EPropertyTypeDiamond, 100]];

/** Answers by questionnaire id: the index of the choice for each question. */
const recordOf = records("Questionnaire", () => ({ answers: {} as Record<number, number[]> }));

/** Returns the id of the latest questionnaire that is due, unless it has been answered. */
export function questionnaireIds(player: Player, world: World): number[] {
  const latest = questionnaires.findLast(({ day }) => day <= dayOfLife(player, world.now));
  return latest && !(latest.id in recordOf(player).answers) ? [latest.id] : [];
}

const openQuestionnaire = (player: Player, id: number, world: World): (typeof questionnaires)[number] | undefined =>
  questionnaireIds(player, world).includes(id) ? questionnaires.find((questionnaire) => questionnaire.id === id) : undefined;

/** Returns the questions in the player's language, or {} once it's over. */
export const questionsFor = (world: World, player: Player, id: number): object =>
  openQuestionnaire(player, id, world)?.[world.languageOf(player)] ?? {};

/** Takes complete answers and mails the reward once. Repeated answers also return true. */
export function takeAnswers(world: World, player: Player, id: number, answers: number[]): boolean {
  if (id in recordOf(player).answers) return true;
  const questions = openQuestionnaire(player, id, world)?.cn.questions;
  if (questions?.length !== answers.length || !questions.every(([_question, ...choices], index) => choices[answers[index]!])) return false;
  attempt(() => {
    recordOf(player).answers[id] = answers;
    sendMail(world, player, { key: Letter.EMailTypeQuestionnaire, attachs: REWARD, days: 30 });
    world.push(player, PushQuestionnaireP_PlayerInfo_S2C, { questionnaireIds: questionnaireIds(player, world) });
  });
  world.markChanged(player);
  return true;
}

/** Fills the questionnaire's page. Runs in it, so it can't use this module's scope. */
async function fill({ login, send, again, thanks, over }: (typeof words.survey)[0]): Promise<void> {
  const params = new URLSearchParams(location.hash.split("?")[1]);
  const query = new URLSearchParams({ id: params.get("questionnaireId") ?? "", player: params.get("roleId") ?? "" });
  const reply = await fetch(`questions?${query}`);
  const { title = "", questions } = (await reply.json()) as { title?: string; questions?: string[][] };
  const form = document.querySelector("form")!;
  const say = (text: string): void => {
    form.replaceChildren(Object.assign(document.createElement("p"), { textContent: text }));
  };
  if (!questions) return say(reply.ok ? over : login);
  document.title = title;
  document.querySelector("h1")!.textContent = title;
  questions.forEach(([question = "", ...choices], index) => {
    const box = document.createElement("fieldset");
    box.append(Object.assign(document.createElement("legend"), { textContent: `${index + 1}. ${question}` }));
    choices.forEach((choice, value) => {
      const label = document.createElement("label");
      const input = Object.assign(document.createElement("input"), { type: "radio", name: `${index}`, value: `${value}`, required: true });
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
    const answers = questions.map((_, index) => ["answer", String(data.get(`${index}`))]);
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

export const questionnairePage = (language: Language): string =>
  `<!doctype html><html lang="${inLanguage(words.lang, language)}"><meta charset="utf-8">
<meta name="viewport" content="width=device-width"><title></title><style>${STYLE}</style><h1></h1><form></form>
<script>(${fill.toString()})(${JSON.stringify(inLanguage(words.survey, language))})</script>`;
