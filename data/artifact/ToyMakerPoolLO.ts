import { prizes } from "./toys";

export default prizes.map(({ machine, prize: [type, code, num], weight }, i) => ({ id: i + 1, machine, type, code, num, weight }));
