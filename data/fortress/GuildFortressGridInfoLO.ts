import { buildingsOf } from "./buildings";

export default buildingsOf("map_01");
