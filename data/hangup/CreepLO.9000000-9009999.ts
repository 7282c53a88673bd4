import { creepCode, enemies, heroCode } from "./enemies";

export default enemies.map(({ avatar }) => ({ code: creepCode(avatar), heroId: heroCode(avatar) }));
