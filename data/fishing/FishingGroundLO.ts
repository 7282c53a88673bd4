import { grounds } from "./waters";

export default grounds.map(({ name, unlockLevel }, i) => ({
  id: i + 1, name, unlockLevel, icon: `fishing/ground/${i + 1}`, bg: `fishing/ground_bg/${i + 1}`,
}));
