import { port } from "@/extension/basecore/port";

/** Who plays and where, as the platform wants it with ads and for its customer service. */
export const roleRecord = port(() => ({
  sid: "" as string | number, sname: "", role_id: "0", role_name: "", role_level: "0", app_ext: "",
}));
