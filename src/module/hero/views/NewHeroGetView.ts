import { RefClass } from "@/extension/basecore/ClassUtils";
import { HeroGetView } from "./HeroGetView";

/** The same view under another name. */
@RefClass
export class NewHeroGetView extends HeroGetView {}
