/*
 * Checks the view that keeps a scene's frames in the page, mainly against the documents written
 * out whole for the same moments. Each test makes its own box and view and then calls show several
 * times, because what matters is what the view carries over from one call to the next: elements,
 * filters, barred layers and decoded pictures. The order of those calls is therefore part of each
 * test.
 */
import { expect, test } from 'vitest';
import { createEffect } from '../effects/createEffect';
import { createLayer } from '../project/createLayer';
import { createProject } from '../project/createProject';
import { projectWithEverything } from '../testing/projectWithEverything';
import { evaluateScene } from './evaluateScene';
import { sceneToSvgDocument } from './sceneToSvgDocument';
import { createSceneView } from './sceneView';

/** The markup with each layer's place and opacity written in one way, whether attributes or styles hold them, and as exact as the page keeps them. */
function normalized(markup: string): string {
  const box = document.createElement('div');
  box.innerHTML = markup;
  for (const group of box.querySelectorAll<SVGGElement>('g[transform], g[style]')) {
    const { transform, opacity } = group.style;
    // A style is parsed as a matrix, an attribute through its transform list. An empty list
    // consolidates to null, which then counts as no movement.
    const { a, b, c, d, e, f } = transform
      ? new DOMMatrix(transform)
      : (group.transform.baseVal.consolidate()?.matrix ?? new DOMMatrix());
    // A group without any opacity gives 0 here, since Number(null) is 0. Both sides must therefore
    // agree on whether it is written at all.
    const place = [a, b, c, d, e, f, Number(opacity || group.getAttribute('opacity'))];
    // The originals go only after their values are read, and the rounded place then replaces them,
    // so that either way of writing yields the same markup.
    for (const name of ['style', 'transform', 'opacity']) group.removeAttribute(name);
    group.setAttribute('place', place.map((value) => value.toFixed(3)).join(' '));
  }
  return box.innerHTML;
}

test('frame after frame and edit after edit the page holds what the document says', () => {
  const whole = projectWithEverything();
  const wave = createLayer('star', whole, {
    effects: [createEffect('wave-warp')],
    tracks: { scaleX: [0, 3].map((time) => ({ id: `${time}`, time, value: 1 + time, easing: 'linear' })) },
  });
  const project = { ...whole, layers: [...whole.layers, wave] };
  // Keeps the layers' ids but changes their order, place, corners and effects as well as the
  // width, so the view has to update or replace what it holds.
  const edited = {
    ...project,
    width: 300,
    layers: project.layers.map((layer) => ({ ...layer, x: layer.x + 1, cornerRadius: 7, effects: [] })).reverse(),
  };
  const box = document.createElement('div');
  const view = createSceneView(box, 'n');
  // The project comes back after the edit, and the times end with a jump from 2.9 to 0.3, so
  // leftovers of another scene or a later frame would show.
  for (const scene of [project, edited, project].map(evaluateScene))
    for (const time of [0, 0.25, 0.5, 1, 2.4, 2.9, 0.3]) {
      view.show(scene, time);
      // The namespace must be the view's own, since ids are part of the compared markup.
      expect(normalized(box.innerHTML)).toBe(normalized(sceneToSvgDocument(scene, time, { namespace: 'n' })));
    }
});

test('a mosaic is drawn anew for a frame that is shown much smaller, and never for a larger one', () => {
  const project = createProject();
  const hidden = createLayer('star', project, { effects: [createEffect('mosaic')] });
  const scene = evaluateScene({ ...project, layers: [hidden] });
  const box = document.createElement('div');
  const view = createSceneView(box, 'n');
  // The order matters: 4 must keep the filter made for 1, 0.2 must replace it, and 0.19 is too
  // close to 0.2 to replace it again.
  const [own, larger, small, slightlySmaller] = [1, 4, 0.2, 0.19].map((scale) => {
    view.show(scene, 0, { scale });
    return box.querySelector('filter')?.innerHTML;
  });
  expect([larger, slightlySmaller]).toEqual([own, small]);
  expect(small).not.toBe(own);
});

test('what only moves stays the same element', () => {
  const scene = evaluateScene(projectWithEverything());
  const box = document.createElement('div');
  const view = createSceneView(box, 'n');
  view.show(scene, 1);
  const paths = [...box.querySelectorAll('path')];
  // Proves that the two frames differ; without it, unchanged paths would say nothing.
  const before = box.innerHTML;
  view.show(scene, 1.1);
  expect(box.innerHTML).not.toBe(before);
  expect([...box.querySelectorAll('path')]).toEqual(paths);
});

test('a layer whose effects would hold the page shows without them, until they are weaker', () => {
  const outline = { ...createEffect('outline'), params: { width: 48, color: '#000000' } };
  const project = createProject('Рамки');
  // Twelve wide outlines on a star nine times enlarged are too much together, while the ellipse
  // with a single one keeps its filter.
  const star = createLayer('star', project, { scaleX: 9, scaleY: 9, effects: Array(12).fill(outline) });
  const calm = createLayer('ellipse', project, { effects: [outline] });
  const box = document.createElement('div');
  const view = createSceneView(box, 'n');
  view.show(evaluateScene({ ...project, layers: [star, calm] }), 0);
  expect([...view.barredLayers()]).toEqual([star]);
  expect(box.querySelectorAll('filter')).toHaveLength(1);
  // With one outline left the star is no longer barred, so both layers have a filter.
  view.show(evaluateScene({ ...project, layers: [{ ...star, effects: [outline] }, calm] }), 0);
  expect(view.barredLayers().size).toBe(0);
  expect(box.querySelectorAll('filter')).toHaveLength(2);
});

test('a clip shows its last picture until the next is decoded, and has those that come soon decoded ahead', async () => {
  const project = { ...createProject(), duration: 3 };
  const pictures = ['red', 'lime', 'blue'].map(pictureOf);
  // The clips show from 0 to 0.2, 0.2 to 1.2 and 1.2 to 2.2, so times 0, 2 and 1 ask for pictures
  // 0, 2 and 1.
  const layers = pictures.map((image, k) =>
    createLayer('rectangle', project, { image, inPoint: k && k - 0.8, outPoint: k + 0.2, exclusiveEnd: true }),
  );
  const box = document.createElement('div');
  const view = createSceneView(box, 'n');
  const scene = evaluateScene({ ...project, layers });
  const shown = () => pictures.findIndex(({ source }) => source === box.querySelector('image')?.getAttribute('href'));
  view.show(scene, 0);
  view.show(scene, 2);
  // Read right after the call, before the third picture can be decoded, so the first still stands.
  expect(shown()).toBe(0);
  await expect.poll(shown).toBe(2);
  view.show(scene, 1);
  // There is no waiting here: the second picture was never shown before and can appear at once
  // only if it was decoded ahead.
  expect(shown()).toBe(1);
});

function pictureOf(color: string) {
  const canvas = document.createElement('canvas');
  const drawing = canvas.getContext('2d');
  // The colour makes each data address different, and the test tells the pictures apart by their
  // address alone.
  if (drawing) drawing.fillStyle = color;
  drawing?.fillRect(0, 0, canvas.width, canvas.height);
  return { source: canvas.toDataURL(), width: canvas.width, height: canvas.height };
}
