import { skins } from "./skins";

export default skins.map(({ code, name, desc, color, model }) => ({
  code, name, desc, model, size: 62, dermaColor: color,
  avatar: `head_${model}`, avatar2: `head_${model}`, avatar3: `head_${model}`, avatarFull: `full/${model}`,
}));
