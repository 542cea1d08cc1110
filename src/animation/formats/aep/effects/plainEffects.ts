/** An effect whose parameters go over one by one. Numbers are those of the After Effects parameters. */
export interface PlainEffect {
  /**
   * Passed to `createEffect`; the keys of `values` and `colors` are the names of that effect's
   * params.
   */
  type: string;
  /** Where each number comes from, what it is when absent (nothing: it must be there), and how it is converted. */
  values?: Record<string, [parameter: number, fallback?: number, convert?: (value: number) => number]>;
  /**
   * From the studio's name to the parameter number. Colours have no fallback, so an absent one
   * fails the conversion, as does a keyed or translucent one.
   */
  colors?: Record<string, number>;
  /** Settings that the studio has only in these values; when absent, the first. */
  settings?: Record<number, readonly number[]>;
  /** Change nothing in the studio's effect. */
  ignored?: readonly number[];
}

/**
 * For amounts that count the other way: 30 becomes 70, and a fallback of 0 gives the full 100.
 */
const rest = (value: number) => 100 - value;
/**
 * A share of 0.6 becomes 60. Fallbacks in the table are written before conversion, so they are
 * shares here too.
 */
const percent = (share: number) => share * 100;
/**
 * A glow radius of 10 becomes 5.
 */
const half = (value: number) => value / 2;
/**
 * From a scale of 0 to 255 to percent: 153 becomes 60, and 128 about 50.2.
 */
const percentOfByte = (value: number) => (value * 100) / 255;

/**
 * Shared by two match names. Amount and radius have no fallback, so a file without either is
 * refused, and parameter 3 must be 0 or absent.
 */
const unsharpMask: PlainEffect = { type: 'unsharp-mask', values: { amount: [1], radius: [2] }, settings: { 3: [0] } };
/**
 * Only the amount goes over. Parameters 2 and 3 may hold any value, but keys on them refuse the
 * effect.
 */
const noise: PlainEffect = { type: 'grain', values: { amount: [1, 20] }, ignored: [2, 3] };

/**
 * The keys are exact match names, and a name listed here is converted by its row even if the
 * special effects have it too. A row should place each parameter in one field, because the reader
 * hands each out once and a second read finds it absent. Choose `settings` where another value
 * would change the picture, since it refuses that value, and `ignored` where any value without
 * keys will do. A parameter in no field passes only if the file defines it and it is unchanged or
 * of the kind 'other', without keys or a record.
 */
export const plainEffects: Record<string, PlainEffect> = {
  'ADBE Motion Blur': { type: 'directional-smear', values: { angle: [1, 0], length: [2, 0] } },
  'ADBE Fill': { type: 'tint', colors: { color: 2 }, settings: { 1: [0], 3: [0], 4: [0], 5: [1], 6: [0], 7: [0] } },
  'ADBE Tritone': { type: 'tritone', colors: { light: 1, mid: 2, dark: 3 }, values: { amount: [4, 0, rest] } },
  'ADBE Posterize': { type: 'posterize', values: { levels: [1] } },
  'ADBE Threshold2': { type: 'threshold', values: { level: [1, 128, percentOfByte] } },
  'ADBE Sharpen': { type: 'sharpen', values: { amount: [1] } },
  'ADBE Unsharp Mask': unsharpMask,
  'ADBE Unsharp Mask2': unsharpMask,
  'ADBE HUE SATURATION': {
    type: 'hue-saturation',
    values: { hue: [4, 0], saturation: [5, 0], lightness: [6, 0] },
    settings: { 2: [1], 7: [0] },
    ignored: [1, 3, 8, 9, 10],
  },
  'ADBE Color Balance (HLS)': {
    type: 'color-balance-hls',
    values: { hue: [1, 0], lightness: [2, 0], saturation: [3, 0] },
  },
  'ADBE Vibrance': { type: 'vibrance', values: { vibrance: [1, 0], saturation: [2, 0] } },
  'ADBE Exposure2': {
    type: 'exposure',
    values: { exposure: [3, 0], offset: [4, 0], gamma: [5, 1] },
    settings: { 1: [1] },
    ignored: [2, 6, 7, 8, 9, 10, 11, 12, 13, 14],
  },
  'ADBE Photo Filter': { type: 'photo-filter', colors: { color: 2 }, values: { density: [3, 25] }, ignored: [1, 4] },
  'ADBE Black&White': {
    type: 'black-and-white',
    values: { reds: [1, 40], greens: [3, 60], blues: [5, 20] },
    settings: { 7: [0] },
    ignored: [2, 4, 6, 8],
  },
  'ADBE Leave Color': {
    type: 'leave-color',
    colors: { color: 2 },
    values: { amount: [1, 100], tolerance: [3, 18], softness: [4, 15] },
    ignored: [5],
  },
  'ADBE Glo2': {
    type: 'light-glow',
    values: { threshold: [2, 153, percentOfByte], radius: [3, 10, half], intensity: [4, 1, percent] },
    settings: { 1: [2], 14: [1] },
    ignored: [5, 6, 7, 8, 9, 10, 11, 12, 13],
  },
  'ADBE Find Edges': { type: 'find-edges', values: { amount: [2, 0, rest] }, settings: { 1: [0, 1] } },
  'ADBE Roughen Edges': {
    type: 'roughen-edges',
    values: { border: [2, 8], scale: [5, 32], complexity: [7, 2], phase: [8, 0] },
    settings: { 1: [1] },
    ignored: [3, 4, 6, 9, 10, 11, 12],
  },
  'ADBE Turbulent Displace': {
    type: 'displacement',
    values: { amount: [2, 25], size: [3, 50], phase: [6, 0] },
    settings: { 1: [1] },
    ignored: [4, 5, 7, 8, 9, 10, 11, 12, 13, 14],
  },
  'ADBE Wave Warp': {
    type: 'wave-warp',
    values: { height: [2, 10], width: [3, 48], direction: [4, 0], phase: [7, 0] },
    settings: { 1: [1] },
    ignored: [5, 6, 8],
  },
  'ADBE Echo': {
    type: 'echo-trail',
    values: { copies: [2, 2], intensity: [3, 1, percent], decay: [4, 0.6, percent] },
    ignored: [1, 5],
  },
  'ADBE Linear Wipe': { type: 'linear-wipe', values: { progress: [1, 0], angle: [2, 90], feather: [3, 0] } },
  'ADBE Venetian Blinds': {
    type: 'venetian-blinds',
    values: { progress: [1, 0], angle: [2, 0], width: [3, 20] },
    ignored: [4],
  },
  'ADBE Block Dissolve': { type: 'dissolve', values: { progress: [1, 0], size: [2, 8] }, ignored: [3, 4, 5] },
  'ADBE Simple Choker': { type: 'simple-choker', values: { choke: [2, 0] }, settings: { 1: [1] }, ignored: [3] },
  'ADBE Solid Composite': {
    type: 'solid-composite',
    colors: { color: 2 },
    values: { opacity: [3, 100] },
    settings: { 1: [100] },
  },
  'ADBE Noise': noise,
  'ADBE Noise2': noise,
  'ADBE Bevel Alpha': {
    type: 'bevel',
    colors: { light: 3 },
    values: { depth: [1, 4], angle: [2, -60], amount: [4, 0.8, percent] },
    ignored: [5],
  },
  'ADBE Color Key': {
    type: 'color-key',
    colors: { color: 1 },
    values: { tolerance: [2, 25, percentOfByte], softness: [4, 10] },
    ignored: [3, 5],
  },
  'CC Light Sweep': {
    type: 'light-sweep',
    colors: { color: 8 },
    values: { width: [4, 50], intensity: [5, 25] },
    ignored: [1, 2, 3, 6, 7, 9],
  },
  'CC Vignette': { type: 'vignette', values: { amount: [1, 50], size: [2, 60] }, ignored: [3] },
};
