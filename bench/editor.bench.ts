/*
 * Measures one committed edit in a large project, once in the main composition and once in a
 * nested one. Each entry has an editor of its own, which opens its composition before a layer is
 * picked from the view, so that the id belongs to the layers the edit goes through.
 */
import type { AnimationProject } from '#animation/document';
import { createEditor, type Editor } from '#animation/editor';
import type { Comparison } from './Comparison';
import { fullSizeProject } from './fullSizeProject';

const project = fullSizeProject();

export default [commitIn(null), commitIn(project.compositions?.[0].id ?? null)] satisfies Comparison[];

function commitIn(compositionId: string | null): Comparison {
  const editor = openEditor();
  editor.document.openComposition(compositionId);
  const { id } = editor.state.view.layers[30];
  // Starts from the view it is given, so y grows by 1 with each run; the other layers stay the
  // same objects.
  const lower = (view: AnimationProject) => ({
    ...view,
    layers: view.layers.map((layer) => (layer.id === id ? { ...layer, y: layer.y + 1 } : layer)),
  });
  return {
    what: `move a layer of ${compositionId ? 'a nested' : 'the main'} composition, with its undo step`,
    run: () => editor.document.edit({ label: 'Изменение слоя', change: lower }),
    reference: { what: 'structuredClone of the project', run: () => structuredClone(project) },
    goal: 0.5,
  };
}

/** An editor that nobody listens to; what it can't do fails. */
function openEditor(): Editor {
  const fail = (text: string) => {
    throw new Error(text);
  };
  const services = { snapshotRef: { current: null }, events: new EventTarget(), notify: fail };
  return createEditor(services as unknown as Parameters<typeof createEditor>[0], project);
}
