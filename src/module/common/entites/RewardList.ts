import { RefClass } from "@/extension/basecore/ClassUtils";
import { BaseEntityList } from "./BaseEntityList";

@RefClass
export class RewardList extends BaseEntityList {}
