/*
 * Reads a linear or radial gradient whose geometry and stops are both at rest. The start and end
 * points serve both types: a linear gradient runs between them, and a radial one takes their
 * distance as its radius. The stops come from one flat list of numbers, which is cut into colours
 * and opacities and then merged into stops that carry both.
 */
import type { GradientStop, LayerGradient } from '#animation/document';
import { colorToHex, identity, isRecord, radians } from '#basics';
import { type LottieRecord, lottieNumber } from '../file/lottieValues';
import { staticNumber, staticNumbers } from '../keys/staticValue';
import { isShare } from './readLottieColor';

/** The gradient of a "gf" or "gs" item, in the coordinates of its group. */
export function readLottieGradient(item: LottieRecord): LayerGradient {
  const [startX, startY] = staticNumbers(item.s, 'начала градиента', { listLabel: 'начало градиента' });
  const [endX, endY] = staticNumbers(item.e, 'конца градиента', { listLabel: 'конец градиента' });
  const stops = readStops(item);
  const rest = { matrix: [...identity], width: 0, height: 0, spread: 'pad', stops } satisfies Partial<LayerGradient>;
  if (item.t === 1) return { type: 'linear', coordinates: [startX, startY, endX, endY], ...rest };
  if (item.t !== 2) throw new Error('Неизвестный тип градиента Lottie.');
  // The focus lies at this share of the radius, and must stay strictly inside the circle.
  const highlight = staticNumber(item.h, 'фокуса градиента', 0) / 100;
  if (Math.abs(highlight) >= 1)
    throw new Error('Фокус радиального градиента за пределами окружности не поддерживается.');
  const radius = Math.hypot(endX - startX, endY - startY);
  const turn = radians(staticNumber(item.a, 'угла градиента', 0));
  const angle = Math.atan2(endY - startY, endX - startX) + turn;
  // From (0, 0) to (100, 0) with a highlight of 50 and no turn, the radius is 100 and the focus is
  // (50, 0).
  const focus = [startX + Math.cos(angle) * radius * highlight, startY + Math.sin(angle) * radius * highlight];
  return { type: 'radial', coordinates: [startX, startY, radius, ...focus, 0], ...rest };
}

/** Colours and opacities have stops of their own; together they have one wherever either has. */
function readStops({ g, o }: LottieRecord): GradientStop[] {
  const { p, k } = isRecord(g) ? g : {};
  const data = staticNumbers(k, 'точек градиента', { listLabel: 'градиент' });
  const count = lottieNumber(p);
  // Colour stops take four numbers each and come first; what follows are opacity pairs. With p =
  // 2, twelve numbers are two colours and two opacities. Since 4 * count is even, an odd length
  // means a broken pair.
  const isComplete = Number.isInteger(count) && count >= 1 && count <= 1024 && data.length >= 4 * count;
  if (!isComplete || data.length % 2) throw new Error('Некорректные точки градиента Lottie.');
  const colors = groupsOf(4, data.slice(0, 4 * count));
  const opacities = groupsOf(2, data.slice(4 * count));
  const whole = staticNumber(o, 'непрозрачности градиента', 100) / 100;
  if (!isShare(whole)) throw new Error('Некорректная непрозрачность градиента.');
  // Offsets merge only when exactly equal. Colours at 0 and 1 with an opacity at 0.5 give three
  // stops.
  const offsets = [...new Set([...colors, ...opacities].map(([offset]) => offset))].sort((a, b) => a - b);
  if (offsets.length > 2048) throw new Error('В градиенте больше 2048 точек.');
  return offsets.map((offset) => ({
    offset,
    color: colorToHex(valuesAt(colors, offset)),
    opacity: (opacities.length ? valuesAt(opacities, offset)[0] : 1) * whole,
  }));
}

/** Stops as lists that begin with their offset. */
function groupsOf(size: number, data: readonly number[]): number[][] {
  const stops = Array.from({ length: data.length / size }, (_, k) => data.slice(k * size, (k + 1) * size));
  // Strictly rising offsets are what valuesAt relies on to find its neighbours. Colours and
  // opacities are checked apart, so they may share an offset.
  if (!data.every(isShare) || stops.some(([offset], k) => k > 0 && offset <= stops[k - 1][0]))
    throw new Error('Неупорядоченные или совпадающие точки градиента требуют отдельного преобразования.');
  return stops;
}

/**
 * Interpolates between the stops around an offset, and holds the end values outside them.
 * Opacities of 1 at 0 and 0 at 1 give 0.75 at 0.25. The list must not be empty.
 */
function valuesAt(stops: readonly number[][], offset: number): number[] {
  const next = stops.findIndex(([each]) => each >= offset);
  const after = stops[next] ?? stops[stops.length - 1];
  const before = next > 0 ? stops[next - 1] : after;
  const progress = after[0] > before[0] ? Math.min(1, (offset - before[0]) / (after[0] - before[0])) : 0;
  return before.slice(1).map((value, k) => value + (after[k + 1] - value) * progress);
}
