/*
 * Measures checking and packing a sticker, against a fixed third of a second. Each run makes all
 * its layers anew, so that is part of the time. One sticker is checked beforehand and has to be
 * valid, or the runs might only measure how fast a bad one is refused.
 */
import { createLayer, createProject, type Track } from '#animation/document';
import { estimateStickerSize } from '#animation/formats';
import { generateId } from '#basics';
import type { Comparison } from './Comparison';

const project = { ...createProject(), background: 'transparent' };

/** Nothing is remembered of new layers, as after an edit of all of them. */
function newSticker() {
  const layers = Array.from({ length: 50 }, (_, k) =>
    createLayer(k % 2 ? 'star' : 'ellipse', project, {
      width: 50,
      height: 50,
      cornerRadius: 4,
      fill: `#${(0x205080 + k * 0x020301).toString(16)}`,
      tracks: {
        x: thereAndBack(60 + ((k * 37) % 380), 256),
        y: thereAndBack(60 + ((k * 61) % 380), 256),
        rotation: thereAndBack(0, 90),
        scaleX: thereAndBack(1, 1.4),
      },
    }),
  );
  return { ...project, layers };
}

function thereAndBack(from: number, to: number): Track {
  // Three keys at 0, 1.5 and 3 s, the last with the value of the first: layer 1 goes from x = 60 +
  // 37 = 97 to 256 and back to 97.
  return [from, to, from].map((value, k) => ({ id: generateId(), time: k * 1.5, value, easing: 'ease-in-out' }));
}

const report = estimateStickerSize(newSticker());
if (!report.valid) throw new Error(report.errors.join('\n'));

export default [
  {
    what: 'check and pack a sticker of 50 moving layers',
    run: () => estimateStickerSize(newSticker()),
    reference: { what: 'a third of a second', run: () => new Promise((resolve) => setTimeout(resolve, 333)) },
    goal: 1,
  },
] satisfies Comparison[];
