import type { Run } from "./running";

const files = import.meta.glob<Run | Run[]>("./running/*.ts", { eager: true, import: "default" });

/** All that the local servers run. */
export const runs = Object.values(files).flat();
