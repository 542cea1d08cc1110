import { type Color, type Paint, type PaintType, parseColor } from '#design/scene';

/** The kinds of paint that can be made here; others come with imported files. */
export const paintTypes = [
  { id: 'SOLID', name: 'Сплошной цвет' },
  { id: 'GRADIENT_LINEAR', name: 'Линейный градиент' },
  { id: 'GRADIENT_RADIAL', name: 'Радиальный градиент' },
  { id: 'GRADIENT_ANGULAR', name: 'Угловой градиент' },
  { id: 'GRADIENT_DIAMOND', name: 'Ромбовидный градиент' },
] as const;

/** A new gradient begins with the paint's colour; one from before keeps its stops. */
export function paintTypeChange(paint: Paint, type: PaintType): Partial<Paint> {
  if (type === 'SOLID' || paint.gradientStops?.length) return { type };
  return {
    type,
    gradientStops: [
      { position: 0, color: paint.color },
      { position: 1, color: gradientEnd },
    ],
    gradientTransform: { m00: 1, m01: 0, m02: 0, m10: 0, m11: 1, m12: 0 },
  };
}

const gradientEnd: Color = parseColor('#bfcfff');
