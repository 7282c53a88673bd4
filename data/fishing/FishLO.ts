import { fishes } from "./waters";

export default fishes;
