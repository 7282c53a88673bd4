import { festivals } from "./festivals";

const JSON_TEXT = 1;
/** The first id of such buttons. */
const BUTTONS = 3000000;

export default festivals.flatMap(({ entrance, title, stands, poster, jump }) => [
  { name: `ActivityEntrance${BUTTONS + entrance}`, valueType: JSON_TEXT, constValue: [`festival${entrance}`, title, stands === false ? "" : "1", stands ? 0 : 1] },
  ...(poster ? [{ name: `PLT${BUTTONS + entrance}`, valueType: JSON_TEXT, constValue: ["", "", poster, jump ?? 0] }] : []),
]);
