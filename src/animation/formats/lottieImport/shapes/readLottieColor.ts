import { hexByte } from '../../svg/style/applyOpacityToColor';
import { lottieArray, lottieNumber } from '../values/lottieValues';
import { staticValue } from '../values/staticValue';

/** A colour and its opacity as "#" with 8 hexadecimal digits; `label` names it in the genitive. */
export function readLottieColor(color: unknown, opacity: unknown, label: string): string {
  const components = lottieArray(staticValue(color, label, [0, 0, 0, 1]), label)
    .slice(0, 4)
    .map((component) => lottieNumber(component));
  if (components.length < 3 || !components.every(isShare)) throw new Error('Некорректный цвет Lottie.');
  const alpha = lottieNumber(staticValue(opacity, 'непрозрачности заливки', 100)) / 100;
  if (!isShare(alpha)) throw new Error('Некорректная непрозрачность заливки Lottie.');
  return `#${[...components.slice(0, 3), alpha].map((share) => hexByte(share * 255)).join('')}`;
}

export function isShare(value: number): boolean {
  return value >= 0 && value <= 1;
}
