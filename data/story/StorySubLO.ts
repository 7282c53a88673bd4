import { stories } from "./lines";

export default stories.flatMap(({ rows }) => rows);
