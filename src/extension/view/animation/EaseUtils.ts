import { ease, type Ease } from "@/engine/ease";
import type { TweenOptions } from "@/engine/Tween";

export enum EaseType {
  Linear,
  InSine,
  OutSine,
  InCubic,
  OutCubic,
  InCirc,
  OutCirc,
  OutBack,
  InOutBack,
  OutBounce,
}

const curves: Record<EaseType, Ease> = {
  [EaseType.Linear]: ease.linear,
  [EaseType.InSine]: ease.inSine,
  [EaseType.OutSine]: ease.outSine,
  [EaseType.InCubic]: ease.inCubic,
  [EaseType.OutCubic]: ease.outCubic,
  [EaseType.InCirc]: ease.inCirc,
  [EaseType.OutCirc]: ease.outCirc,
  [EaseType.OutBack]: ease.outBack,
  [EaseType.InOutBack]: ease.inOutBack,
  [EaseType.OutBounce]: ease.outBounce,
};

export const EaseUtils = {
  GetEaseFun: (type: EaseType): Ease => curves[type],
  GetEaseData: (type: EaseType): TweenOptions => ({ ease: curves[type] }),
};
