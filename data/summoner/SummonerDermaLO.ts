import { pieceAttr } from "./gear";
import { HANGER } from "./items";
import { skins } from "./skins";

export default skins.map(({ code, place, hangers }) => ({
  code,
  startDerma: place ? 0 : 1,
  costs: hangers ? [[3, HANGER, hangers]] : [],
  attr: place ? pieceAttr(0.025, place, 25) : [],
}));
