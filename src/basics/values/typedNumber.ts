import { plainSigns } from './plainSigns';

/** The number that was typed, be it as a calculation such as "100+40" or "1.5*300-20"; NaN for anything else. 100 % are `whole`, if there is one. */
export function typedNumber(text: string, whole = Number.NaN): number {
  const typed = plainSigns(text)
    .replace(/\s/g, '')
    .replace(/([\d.]+)%/g, (_, share) => String((Number(share) * whole) / 100));
  if (!calculation.test(typed)) return typed ? Number(typed) : Number.NaN;
  let [sum, product] = [0, 0];
  for (const [, sign, number] of `+${typed}`.matchAll(step)) {
    if (sign === '*') product *= Number(number);
    else if (sign === '/') product /= Number(number);
    else {
      sum += product;
      product = sign === '-' ? -Number(number) : Number(number);
    }
  }
  return sum + product;
}

const number = String.raw`[+-]?(?:\d+\.?\d*|\.\d+)`;
const calculation = new RegExp(`^${number}(?:[-+*/]${number})*$`);
const step = new RegExp(`([-+*/])(${number})`, 'g');
