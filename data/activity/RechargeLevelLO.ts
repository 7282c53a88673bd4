import { runs } from "./runs";

export default runs.flatMap(({ goods }) => Object.entries(goods).map(([id, costs]) => ({ id: Number(id), costs })));
