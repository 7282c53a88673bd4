const [WIN, LOSE] = [1, 2];
const [CAUGHT, STOLEN, REBEL, RELEASED, MESS] = [1, 2, 3, 4, 5];

/** What the pet, its master and the one before read; the names are ${0}, ${1} and ${2}. */
const letters: [type: number, result: number, title: string, pet: string, master?: string, other?: string][] = [
  [CAUGHT, WIN, "你被抓捕了", "${1}打败了你，现在你要为TA打工了。"],
  [CAUGHT, LOSE, "抓捕失败", "${1}想抓你做萌宠，被你打跑了！"],
  [STOLEN, WIN, "萌宠易主", "${1}打败了${2}，你有了新主人。", "", "${1}打败了你，带走了你的萌宠${0}。"],
  [STOLEN, LOSE, "争夺失败", "${1}想把你带走，但是没能打过${2}。", "", "${1}想带走你的萌宠${0}，被你打跑了！"],
  [REBEL, WIN, "萌宠反叛", "你重获自由了。", "${0}打败了你，重获自由。"],
  [REBEL, LOSE, "反叛失败", "你没能打过${1}。", "${0}试图反叛，没能打过你。"],
  [RELEASED, WIN, "重获自由", "${1}放你回家了。"],
  [MESS, WIN, "家园被捣乱", "${1}把你的家园弄得一团糟！"],
];

export default letters.map(([type, result, title, desc1, desc2 = "", desc3 = ""], i) => ({ code: i + 1, type, result, title, desc1, desc2, desc3 }));
