import { EffectCatalog } from './EffectCatalog';

/** The effect's name in After Effects, by which people may search for it; empty when there is no such effect type. */
export function afterEffectsEffectName(type: string): string {
  return namesByType.get(type) ?? '';
}

const afterEffectsNames = {
  blur: 'Gaussian Blur',
  'directional-blur': 'Gaussian Blur (H/V)',
  glow: 'Alpha Glow',
  'light-sweep': 'CC Light Sweep',
  shadow: 'Drop Shadow',
  'inner-shadow': 'Inner Shadow',
  outline: 'Stroke / Outline',
  brightness: 'Brightness',
  contrast: 'Contrast',
  saturation: 'Saturation',
  hue: 'Hue',
  grayscale: 'Grayscale',
  sepia: 'Sepia',
  invert: 'Invert',
  tint: 'Fill',
  duotone: 'Tint',
  posterize: 'Posterize',
  threshold: 'Threshold',
  sharpen: 'Sharpen',
  emboss: 'Emboss',
  displacement: 'Turbulent Displace',
  grain: 'Noise / Add Grain',
  chromatic: 'VR Chromatic Aberration',
  levels: 'Levels',
  exposure: 'Exposure',
  'channel-mixer': 'Channel Mixer',
  'color-balance': 'Color Balance',
  'light-glow': 'Glow',
  'directional-smear': 'Directional Blur',
  tritone: 'Tritone',
  solarize: 'Solarize',
  'white-balance': 'Lumetri White Balance',
  curves: 'Curves',
  'color-cycle': 'Color Cycle',
  'gradient-ramp': 'Gradient Ramp',
  'unsharp-mask': 'Unsharp Mask',
  'find-edges': 'Find Edges',
  bevel: 'Bevel Alpha',
  'soft-focus': 'Soft Focus',
  'color-key': 'Color Key',
  'luma-key': 'Luma Key',
  'matte-choker': 'Matte Choker',
  'linear-wipe': 'Linear Wipe',
  'barn-doors': 'Barn Doors',
  dissolve: 'Block Dissolve',
  glitch: 'Glitch',
};

const namesByType = new Map([
  ...EffectCatalog.map(({ type, label, aeName }) => [type, aeName ?? label] as const),
  ...Object.entries(afterEffectsNames),
]);
