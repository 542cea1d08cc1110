import { isNumberWithin, isRecord } from '#basics';

const mostStops = 2048;
const mostKeys = 20_000;

/** Whether players can read the gradient of a fill: its ends, and its stops on every key. */
export function isLottieGradient({ t, g, s, e }: Record<string, unknown>): boolean {
  if ((t !== 1 && t !== 2) || !isRecord(g)) return false;
  const { p, k } = g;
  if (!isNumberWithin(p, 1, mostStops) || !Number.isInteger(p)) return false;
  return isProperty(k, (data) => isStopData(data, p)) && isProperty(s, isPoint) && isProperty(e, isPoint);
}

/** Whether a property holds such a value, or keys in order that do. */
function isProperty(property: unknown, isValue: (value: unknown) => boolean): boolean {
  if (!isRecord(property)) return false;
  const { a = 0, k } = property;
  if (a === 0) return isValue(k);
  if (a !== 1 || !Array.isArray(k) || k.length < 1 || k.length > mostKeys) return false;
  return k.every((key, index) => {
    if (!isRecord(key)) return false;
    const previous = k[index - 1];
    const isLater = typeof key.t === 'number' && Number.isFinite(key.t) && !(key.t <= previous?.t);
    const mayLackStart = index > 0 && index === k.length - 1 && previous.e !== undefined;
    const hasStart = key.s === undefined ? mayLackStart : isValue(key.s);
    return isLater && hasStart && (key.e === undefined || isValue(key.e));
  });
}

/** Colours with their offsets, then opacities with theirs. */
function isStopData(value: unknown, stops: number): boolean {
  if (!Array.isArray(value) || !value.every((each) => isNumberWithin(each, 0, 1))) return false;
  const opacities = value.length - 4 * stops;
  if (opacities < 0 || opacities > 4096 || opacities % 2) return false;
  return isAscending(value.slice(0, 4 * stops), 4) && isAscending(value.slice(4 * stops), 2);
}

/** Whether every `step`th number is at least as large as the one before it. */
function isAscending(numbers: number[], step: number): boolean {
  return numbers.every((value, k) => k % step !== 0 || k === 0 || value >= numbers[k - step]);
}

function isPoint(value: unknown): boolean {
  return Array.isArray(value) && (value.length === 2 || value.length === 3) && value.every(Number.isFinite);
}
