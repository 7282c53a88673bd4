import { buildingsOf } from "./buildings";

export default buildingsOf("week");
