import type { AnimationProject } from '../project/AnimationProject';
import { withEachLayer } from '../project/projectLayers';
import { withFrame } from '../project/recordFields';
import { compositionName } from './compositionName';
import { instanceOfNewSize } from './instanceOfNewSize';

/**
 * One composition of the library in the shape of a project, for everything that edits or shows projects.
 * Without an id, or with one that the project doesn't have, it is the project itself.
 */
export function compositionAsProject(project: AnimationProject, compositionId: string | null): AnimationProject {
  const composition = project.compositions?.find(({ id }) => id === compositionId);
  if (!composition) return project;
  return withFrame({ ...project, title: compositionName(project, composition) }, composition);
}

/**
 * The project with an edited view of one composition written back. The library is taken from the view, so compositions made meanwhile stay.
 * When the composition is gone, so is the edit. Layers that show a composition whose size has changed grow along, so that its drawing stays as it is.
 */
export function storeCompositionView(
  project: AnimationProject,
  view: AnimationProject,
  compositionId: string | null,
): AnimationProject {
  if (!compositionId) return view;
  const before = project.compositions?.find(({ id }) => id === compositionId);
  if (!before) return project;
  const { title, width, height, updatedAt } = view;
  const name = title === compositionName(project, before) ? before.name : title;
  const edited = withFrame({ ...before, name }, view);
  const compositions = (view.compositions ?? project.compositions ?? []).map((composition) =>
    composition.id === compositionId ? edited : composition,
  );
  const stored = { ...project, compositions, updatedAt };
  if (width === before.width && height === before.height) return stored;
  return withEachLayer(stored, (layer) =>
    layer.compositionId === compositionId ? instanceOfNewSize(layer, before, edited) : layer,
  );
}
