/*
 * Measures checking and reading a project of full size. The first entry replaces one layer and
 * checks again, so the other layers reach the checks as the same objects as before, while its
 * reference copies the layers within the measured run. The second entry reads the project from
 * JSON text that is made once.
 */
import {
  type AnimationProject,
  type Layer,
  parseProjectFile,
  validateProjectGraph,
  validateProjectImages,
} from '#animation/document';
import type { Comparison } from './Comparison';
import { fullSizeProject } from './fullSizeProject';

const project = fullSizeProject();
const text = JSON.stringify(project);

export default [
  {
    what: 'check a full-size project after one layer moved',
    run: () => check({ ...project, layers: project.layers.with(30, { ...project.layers[30], x: 1 }) }),
    reference: { what: 'the first check of the project', run: () => check(uncheckedCopy()) },
    goal: 0.05,
  },
  {
    what: `read a project file of ${(text.length / 1e6).toFixed(1)} MB`,
    run: () => parseProjectFile(text),
    reference: { what: 'JSON.parse of its text', run: () => JSON.parse(text) },
    goal: 5,
    reason:
      'whatever comes from outside is checked value by value, gets new identifiers and is measured as it will be saved',
  },
] satisfies Comparison[];

function check(changed: AnimationProject): void {
  validateProjectGraph(changed);
  validateProjectImages(changed);
}

/** The same project in new records, since a check remembers what has passed it. */
function uncheckedCopy(): AnimationProject {
  // A layer without an image gets no new image field, because spreading undefined adds nothing.
  const copy = (layer: Layer): Layer => ({ ...layer, ...(layer.image && { image: { ...layer.image } }) });
  const compositions = project.compositions?.map((each) => ({ ...each, layers: each.layers.map(copy) })) ?? [];
  return { ...project, compositions, layers: project.layers.map(copy) };
}
