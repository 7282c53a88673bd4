import { RefClass } from "@/extension/basecore/ClassUtils";
import { HeroGetView } from "./HeroGetView";

/** The same introduction under its other name. */
@RefClass
export class NewHeroGetView extends HeroGetView {}
