import type { EasingName, KeyBezier, Keyframe } from './Keyframe';

export interface EasingPreset {
  id: string;
  /** Russian, to be translated where it is shown. */
  label: string;
  easing: EasingName;
  bezier?: KeyBezier;
  /** The icon's line, as SVG path data in a box of 30 × 20. */
  path: string;
}

/** The easings offered for keys, in the order of their buttons. */
export const easingPresets: readonly EasingPreset[] = [
  { id: 'linear', label: 'Линейный', easing: 'linear', path: 'M3 17L27 3' },
  { id: 'ease-in-out', label: 'Easy Ease', easing: 'ease-in-out', path: 'M3 17C16 17 14 3 27 3' },
  { id: 'ease-in', label: 'Easy Ease In', easing: 'ease-in', path: 'M3 17C18 17 24 10 27 3' },
  { id: 'ease-out', label: 'Easy Ease Out', easing: 'ease-out', path: 'M3 17C6 10 12 3 27 3' },
  { id: 'snap', label: 'Резко', easing: 'linear', bezier: [0.16, 1, 0.3, 1], path: 'M3 17C7 3 11 3 27 3' },
  { id: 'overshoot', label: 'Отскок', easing: 'linear', bezier: [0.34, 1.56, 0.64, 1], path: 'M3 17C12 17 18 -3 27 3' },
  { id: 'anticipate', label: 'Замах', easing: 'linear', bezier: [0.36, -0.56, 0.66, 1], path: 'M3 17C12 24 19 3 27 3' },
  { id: 'hold', label: 'Hold', easing: 'hold', path: 'M3 17H27V3' },
];

/** The easing that a key's diamond stands for in the timeline; every curve of its own counts as eased on both ends. */
export function keyEasingClass({ easing, bezier }: Keyframe): EasingName {
  return bezier && easing !== 'hold' ? 'ease-in-out' : easing;
}
