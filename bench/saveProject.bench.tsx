/*
 * Measures the longest pause in three ways of storing a full-size project, each against one
 * JSON.stringify of it. They share `project`, which moveLayer replaces at each edit, so the other
 * two work with what was edited last.
 */
import { acknowledgeLocalProject, guestScope, saveLocalProject } from '#app';
import type { Comparison } from './Comparison';
import { fullSizeProject } from './fullSizeProject';
import { longestPause } from './longestPause';

let project = fullSizeProject();
/**
 * Counted up before each use, so the first upload is noted as version 1 and no version comes
 * twice.
 */
let version = 0;
const megabytes = (JSON.stringify(project).length / 1e6).toFixed(1);
// Without this first save, saving it "unchanged" could be the first time that it is stored.
await saveLocalProject(project);

export default [
  compareLongestPause(`save an edited project of ${megabytes} MB`, () => saveLocalProject(moveLayer())),
  compareLongestPause('save it unchanged', () => saveLocalProject(project)),
  compareLongestPause('note that it was uploaded', () => acknowledgeLocalProject(project, guestScope, ++version)),
];

function compareLongestPause(what: string, run: () => Promise<void>): Comparison {
  const reason =
    'the browser copies the whole project to store it, at a stretch; a store of their own for the versions would spare that to uploads';
  const reference = { what: 'one JSON.stringify of the project', run: () => JSON.stringify(project) };
  return { what: `longest pause: ${what}`, time: longestPause, run, reference, goal: 1, reason };
}

/**
 * Makes a new project and a new first layer, while the other layers stay the same objects.
 */
function moveLayer() {
  const [first, ...others] = project.layers;
  project = { ...project, layers: [{ ...first, x: first.x + 1 }, ...others], updatedAt: new Date().toISOString() };
  return project;
}
