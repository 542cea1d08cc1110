import { isRecord } from '#basics';
import type { LottieRecord } from '../file/lottieValues';

/** What a group holds, by what it does. */
interface ShapeItems {
  fill: LottieRecord | undefined;
  stroke: LottieRecord | undefined;
  transform: LottieRecord | undefined;
  /** The shapes and groups that the group's own paints reach, which are those listed before them. */
  painted: LottieRecord[];
  /** All shapes and groups of a group without paints. */
  unpainted: LottieRecord[];
  /** The groups that show by themselves. */
  below: LottieRecord[];
}

/** Sorts a group's items, and refuses those whose order means something that layers can't show. */
export function readShapeItems(list: readonly unknown[]): ShapeItems {
  if (list.length > 2000) throw new Error('Слишком сложная группа фигур Lottie.');
  if (!list.every(isRecord)) throw new Error('Некорректная фигура Lottie.');
  const items = list.filter(({ hd }) => hd !== true);
  if (items.some(({ bm }) => bm)) throw new Error('Режим смешивания группы или заливки Lottie пока не поддерживается.');
  const unknown = items.find(({ ty }) => kindOf(ty) === undefined);
  if (unknown)
    throw new Error(
      `Оператор фигур «${String(unknown.ty).slice(0, 20)}» пока не поддерживается (trim, repeater и morph не упрощаются).`,
    );
  const ofKind = (kind: string) => items.filter(({ ty }) => kindOf(ty) === kind);
  const [fills, strokes, transforms] = ['fill', 'stroke', 'transform'].map(ofKind);
  if (fills.length > 1 || strokes.length > 1 || transforms.length > 1)
    throw new Error('Несколько заливок, обводок или трансформаций одной группы пока не поддерживаются.');
  const [[fill], [stroke], [transform]] = [fills, strokes, transforms];
  if (fill && stroke && items.indexOf(fill) < items.indexOf(stroke))
    throw new Error('Заливка поверх обводки требует отдельных paint-слоёв; импорт не меняет их порядок.');
  if (transform && transform !== items[items.length - 1])
    throw new Error('Трансформация внутри списка операторов фигур пока не поддерживается.');

  const shapes = items.filter(({ ty }) => kindOf(ty) === 'shape' || ty === 'gr');
  const firstPaint = items.findIndex((item) => item === fill || item === stroke);
  const [painted, after] = [items.slice(0, Math.max(0, firstPaint)), items.slice(firstPaint + 1)];
  if (firstPaint >= 0 && after.some(({ ty }) => kindOf(ty) === 'shape'))
    throw new Error('Чередование контуров и операторов заливки пока не импортируется без потерь.');
  return { fill, stroke, transform, painted, unpainted: shapes, below: after.filter(({ ty }) => ty === 'gr') };
}

function kindOf(type: unknown): string | undefined {
  return typeof type === 'string' && Object.hasOwn(kinds, type) ? kinds[type] : undefined;
}

const kinds: Record<string, string> = {
  sh: 'shape',
  rc: 'shape',
  el: 'shape',
  sr: 'shape',
  fl: 'fill',
  gf: 'fill',
  st: 'stroke',
  gs: 'stroke',
  gr: 'group',
  tr: 'transform',
};
