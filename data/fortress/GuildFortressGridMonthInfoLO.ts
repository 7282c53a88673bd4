import { buildingsOf } from "./buildings";

export default buildingsOf("map_02");
