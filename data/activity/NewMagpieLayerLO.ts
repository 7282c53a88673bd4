import { CHAPTERS, LAYERS } from "./chapters";

export default Array.from({ length: CHAPTERS * LAYERS }, (_, i) => ({ id: i + 1, chapterId: Math.floor(i / LAYERS) + 1, layerId: (i % LAYERS) + 1 }));
