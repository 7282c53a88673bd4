import { allSpecies } from "./species";

export default allSpecies.map(({ subType, isVoid, code }) => ({
  subType, rewards: [[1, 1, 20]], img: `full/${subType}`, code: code(isVoid ? 0 : 1),
}));
