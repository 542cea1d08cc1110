/*
 * Measures reading a packed sticker back into a project, against a fixed tenth of a second. The
 * sticker is drawn, written and gzipped once while the module loads, so none of that is in the
 * measured time. One import is tried beforehand and throws with its errors, or a failing import
 * could pass for a quick one.
 */
import { createLayer, createProject } from '#animation/document';
import { gzipLottie, importLottie, writeLottie } from '#animation/formats';
import { generateId } from '#basics';
import type { Comparison } from './Comparison';

const project = { ...createProject(), background: 'transparent' };

/** 190 layers with many curved keys, which nearly fill the 64 KB of a sticker. */
const layers = Array.from({ length: 190 }, (_, k) => {
  // The remainders scatter the values but give the same ones in each run: key 1 of layer 0 is at
  // 0.2 s with 200 + 7919 % 97 = 262.
  const track = (from: number) =>
    Array.from({ length: 14 }, (_, key) => ({
      id: generateId(),
      time: key / 5,
      value: from + ((key * 7919 + k * 104_729) % 97),
      easing: 'linear' as const,
      bezier: [((key * 31 + k * 17) % 90) / 100, 0.1, 0.4, 1] as [number, number, number, number],
    }));
  return createLayer('ellipse', project, { tracks: { x: track(200), y: track(150), rotation: track(0) } });
});
const sticker = gzipLottie(writeLottie({ ...project, layers }));
const result = importLottie(sticker);
if (!result.project) throw new Error(result.errors.join(' '));

export default [
  {
    what: `open a sticker of ${Math.round(sticker.length / 1024)} KB`,
    run: () => importLottie(sticker),
    reference: { what: 'a tap of a tenth of a second', run: () => new Promise((resolve) => setTimeout(resolve, 100)) },
    goal: 1,
    reason:
      'a third of the time goes to writing the project as a file and reading it back, which proves that it can be saved',
  },
] satisfies Comparison[];
