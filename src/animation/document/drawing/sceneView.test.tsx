import { expect, test } from 'vitest';
import { projectWithEverything } from '../file/projectWithEverything';
import { evaluateScene } from './evaluateScene';
import { sceneToSvgDocument } from './sceneToSvgDocument';
import { createSceneView } from './sceneView';

/** The markup with each layer's place and opacity written in one way, whether attributes or styles hold them, and as exact as the page keeps them. */
function normalized(markup: string): string {
  const box = document.createElement('div');
  box.innerHTML = markup;
  for (const group of box.querySelectorAll<SVGGElement>('g[transform], g[style]')) {
    const { transform, opacity } = group.style;
    const { a, b, c, d, e, f } = transform
      ? new DOMMatrix(transform)
      : (group.transform.baseVal.consolidate()?.matrix ?? new DOMMatrix());
    const place = [a, b, c, d, e, f, Number(opacity || group.getAttribute('opacity'))];
    for (const name of ['style', 'transform', 'opacity']) group.removeAttribute(name);
    group.setAttribute('place', place.map((value) => value.toFixed(3)).join(' '));
  }
  return box.innerHTML;
}

test('frame after frame and edit after edit the page holds what the document says', () => {
  const project = projectWithEverything();
  const edited = {
    ...project,
    width: 300,
    layers: project.layers.map((layer) => ({ ...layer, x: layer.x + 1, cornerRadius: 7, effects: [] })).reverse(),
  };
  const box = document.createElement('div');
  const view = createSceneView(box, 'n');
  for (const scene of [project, edited, project].map(evaluateScene))
    for (const time of [0, 0.25, 0.5, 1, 2.4, 2.9, 0.3]) {
      view.show(scene, time);
      expect(normalized(box.innerHTML)).toBe(normalized(sceneToSvgDocument(scene, time, { namespace: 'n' })));
    }
});

test('what only moves stays the same element', () => {
  const scene = evaluateScene(projectWithEverything());
  const box = document.createElement('div');
  const view = createSceneView(box, 'n');
  view.show(scene, 1);
  const paths = [...box.querySelectorAll('path')];
  const before = box.innerHTML;
  view.show(scene, 1.1);
  expect(box.innerHTML).not.toBe(before);
  expect([...box.querySelectorAll('path')]).toEqual(paths);
});
