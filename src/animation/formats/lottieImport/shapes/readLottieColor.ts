import { colorToHex } from '#basics';
import { staticNumber, staticNumbers } from '../keys/staticValue';

/** A colour and its opacity as "#" with 8 hexadecimal digits; `label` names it in the genitive. */
export function readLottieColor(color: unknown, opacity: unknown, label: string): string {
  const components = staticNumbers(color, label, { fallback: [0, 0, 0, 1] }).slice(0, 4);
  if (components.length < 3 || !components.every(isShare)) throw new Error('Некорректный цвет Lottie.');
  const alpha = staticNumber(opacity, 'непрозрачности заливки', 100) / 100;
  if (!isShare(alpha)) throw new Error('Некорректная непрозрачность заливки Lottie.');
  return colorToHex([...components.slice(0, 3), alpha]);
}

export function isShare(value: number): boolean {
  return value >= 0 && value <= 1;
}
