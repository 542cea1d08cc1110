import type { EasingName } from '#animation/document';

interface CurveEditorPreset {
  easing: EasingName;
  /** A source text, like `name`, which says more. */
  label: string;
  name: string;
  /** The icon's line, as SVG path data in a box of 30 × 20. */
  path: string;
}

/** The named easings as the curve editor offers them. */
export const curveEditorPresets: readonly CurveEditorPreset[] = [
  { easing: 'linear', label: 'Равно', name: 'Линейная кривая', path: 'M3 17L27 3' },
  { easing: 'ease-in', label: 'Разгон', name: 'Кривая Ease In', path: 'M3 17C18 17 24 10 27 3' },
  { easing: 'ease-out', label: 'Тормоз.', name: 'Кривая Ease Out', path: 'M3 17C6 10 12 3 27 3' },
  { easing: 'ease-in-out', label: 'Плавно', name: 'Кривая Ease In Out', path: 'M3 17C18 17 12 3 27 3' },
  { easing: 'hold', label: 'Ступень', name: 'Ступенчатая кривая Hold', path: 'M3 17H27V3' },
];
