import { allVehicles, chips, NEEDED, PLACES } from "./vehicles";

export default allVehicles.map(({ index, code, name, desc, color, chip }) => ({
  code, name, desc, color, icon: `vehicle/${index}`, icon2: `vehicle/${index}`, reward: chips(chip, NEEDED), type: 1, unlock: PLACES.map(({ level }) => level),
  model1: `vehicle_${index}`, model2: `vehicle_${index}_back`,
}));
