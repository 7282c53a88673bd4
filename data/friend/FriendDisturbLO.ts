import { prizes } from "./dishes";

export default prizes(10);
