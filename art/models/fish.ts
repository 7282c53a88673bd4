import { fishes, fishModel } from "../fishes";

export default Object.fromEntries(Object.keys(fishes).map((code) => [`model/fish_${code}/fish_${code}`, fishModel(Number(code))]));
