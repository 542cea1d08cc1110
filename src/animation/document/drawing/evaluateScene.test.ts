/*
 * Evaluates small projects at single times and checks which layers show, at what time of their
 * own, and how large their pixels appear. Most scenes hold an instance of a composition one second
 * long, so the time passed to `at` and the time inside the composition can differ. The nested
 * nodes are written out as text to compare order and nesting at once.
 */
import { expect, test } from 'vitest';
import { createCompositionInstanceLayer } from '../compositions/compositionInstance';
import { createComposition } from '../compositions/createComposition';
import { createEffect } from '../effects/createEffect';
import type { Layer } from '../project/AnimationProject';
import { createLayer } from '../project/createLayer';
import { createProject } from '../project/createProject';
import { evaluateScene, type SceneNode } from './evaluateScene';

const root = createProject();
const inner = {
  ...createComposition(root, 'Внутри'),
  duration: 1,
  layers: [createLayer('star', root, { name: 'звезда' })],
};

/** The layers that show, each with its time, and in brackets what its composition shows. */
function shown(fields: Partial<Layer>, time: number, source = inner): string {
  // The instance lasts 3 seconds and its source only 1, so a time of 1.5 finds the layer showing
  // but its content over. The case's own fields come last and win.
  const instance = { ...createCompositionInstanceLayer(root, source), outPoint: 3, ...fields };
  // A layer with no opacity still gets a node; only `visible` and the layer's time span leave one
  // out.
  const faint = createLayer('star', root, { name: 'бледная', opacity: 0 });
  const project = { ...root, compositions: [source], layers: [faint, instance] };
  const text = (nodes: SceneNode[]): string =>
    nodes.map(({ pose, time, children }) => `${pose.name} ${time}${children ? ` (${text(children)})` : ''}`).join(', ');
  return text(evaluateScene(project).at(time));
}

test.each<[string, Partial<Layer>, number, string]>([
  ['in their order, each at its own time', { inPoint: 0.5 }, 1, 'бледная 1, Внутри 1 (звезда 0.5)'],
  ['without the content of a composition that is over', {}, 1.5, 'бледная 1.5, Внутри 1.5'],
  [
    'with the content of one that begins anew',
    { sourceTime: { offset: 0, rate: 1, repeat: 'loop' } },
    1.5,
    'бледная 1.5, Внутри 1.5 (звезда 0.5)',
  ],
  ['without what is hidden', { visible: false }, 0, 'бледная 0'],
  ['up to and with the out point', { outPoint: 0.5, exclusiveEnd: false }, 0.5, 'бледная 0.5, Внутри 0.5 (звезда 0.5)'],
  ['up to an open end', { outPoint: 0.5, exclusiveEnd: true }, 0.5, 'бледная 0.5'],
])('a scene shows its layers %s', (_, fields, time, expected) => expect(shown(fields, time)).toBe(expected));

// 82/60 - 0.45 is exactly 55/60 on paper, but floating point may land slightly beyond the end.
test('a composition shows its very end, whatever arithmetic adds to the time', () => {
  const short = { ...inner, duration: 55 / 60, fps: 30 };
  expect(shown({ inPoint: 0.45 }, 82 / 60, short)).toContain('звезда');
});

// Scales multiply through the nesting and lose their sign. In the third case the turned layer's
// width runs along the composition's height, which isn't stretched, and its height along the
// width, which is: hence 1 and 4.
test.each<[string, Partial<Layer>, Partial<Layer>, number[]]>([
  ['of a turned and mirrored composition', { rotation: 20, scaleX: 3, scaleY: -3 }, { rotation: 40 }, [3, 3]],
  ['of a stretched layer', {}, { rotation: 40, scaleX: -3, scaleY: 2 }, [3, 2]],
  ['of a layer that lies across in a stretched composition', { scaleX: 4 }, { rotation: 90 }, [1, 4]],
  ['of a composition that fills a wider box', { width: 2 * inner.width }, {}, [2, 1]],
  ['of a layer without any width', {}, { scaleX: 0 }, [0.01, 0.01]],
])('a frame knows how large it shows the pixels %s', (_, outer, fields, pixel) => {
  // Without an effect that depends on it, a node has no `pixel`.
  const star = createLayer('star', root, { effects: [createEffect('ripple')], ...fields });
  const source = { ...inner, layers: [star] };
  const instance = { ...createCompositionInstanceLayer(root, source), ...outer };
  const [node] = evaluateScene({ ...root, compositions: [source], layers: [instance] }).at(0);
  expect(node.children?.[0].pixel).toEqual(pixel);
});

test('a scene knows only finite times and only projects that can be drawn to the end', () => {
  expect(() => evaluateScene(root).at(Number.NaN)).toThrow('Некорректное время кадра.');
  // The copy keeps the id of `inner` and holds an instance of it, so it contains itself. It is
  // refused on preparing, before any frame is asked for.
  const endless = { ...inner, layers: [createCompositionInstanceLayer(root, inner)] };
  expect(() => evaluateScene({ ...root, compositions: [endless] })).toThrow('Композиция не может содержать себя');
});
