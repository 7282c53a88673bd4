import { runs } from "./runs";

export default runs.flatMap(({ code, help }) => (help ? { id: 100000 + code, content: help } : []));
