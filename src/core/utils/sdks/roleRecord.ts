import { port } from "@/extension/basecore/port";

/** The player's role and server, for the platform's ads and customer service. */
export const roleRecord = port(() => ({
  sid: "" as string | number, sname: "", role_id: "0", role_name: "", role_level: "0", app_ext: "",
}));
