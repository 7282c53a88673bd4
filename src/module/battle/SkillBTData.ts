import { RefClass } from "@/extension/basecore/ClassUtils";

/** How all skills are presented, as one packed file. */
@RefClass
export class SkillBTData {
  /** By skill. */
  skills: object[] = [];
}
