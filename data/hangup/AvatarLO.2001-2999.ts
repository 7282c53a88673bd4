import { enemies } from "./enemies";

export default enemies.map(({ avatar, name, model, size }) => {
  const head = `head_${model}`;
  return { code: avatar, name, avatar: head, avatar2: head, avatar3: head, model, size };
});
