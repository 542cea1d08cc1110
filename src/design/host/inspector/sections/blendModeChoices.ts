import type { BlendMode } from '#design/scene';

/** How layers mix with what lies below them. Those that aren't offered come with files. */
export const blendModes: readonly { id: BlendMode; name: string; isOffered?: boolean }[] = [
  { id: 'PASS_THROUGH', name: 'Pass through', isOffered: true },
  { id: 'NORMAL', name: 'Normal', isOffered: true },
  { id: 'MULTIPLY', name: 'Multiply', isOffered: true },
  { id: 'SCREEN', name: 'Screen', isOffered: true },
  { id: 'OVERLAY', name: 'Overlay', isOffered: true },
  { id: 'DARKEN', name: 'Darken', isOffered: true },
  { id: 'LIGHTEN', name: 'Lighten', isOffered: true },
  { id: 'DIFFERENCE', name: 'Difference', isOffered: true },
  { id: 'LINEAR_BURN', name: 'Linear burn' },
  { id: 'COLOR_BURN', name: 'Color burn' },
  { id: 'LINEAR_DODGE', name: 'Linear dodge' },
  { id: 'COLOR_DODGE', name: 'Color dodge' },
  { id: 'SOFT_LIGHT', name: 'Soft light' },
  { id: 'HARD_LIGHT', name: 'Hard light' },
  { id: 'EXCLUSION', name: 'Exclusion' },
  { id: 'HUE', name: 'Hue' },
  { id: 'SATURATION', name: 'Saturation' },
  { id: 'COLOR', name: 'Color' },
  { id: 'LUMINOSITY', name: 'Luminosity' },
];
