/*
 * Judges the state of an editor at one moment. The project has to come back from its file
 * unchanged, apart from what reading replaces, and fit the schema; the open composition, the time
 * and the selection have to point at what exists. A failure is thrown as an error.
 */
import {
  type AnimationProject,
  compositionAsProject,
  inStrictForm,
  parseProjectFile,
  schemaFault,
  trackOfKey,
} from '#animation/document';
import { drawingBarOf } from '../../canvas/tools/canvasTools';
import type { Editor } from '../../Editor';

/** Fails unless the project can be read from its file as it is, and be published, and everything that the editor shows belongs to it. */
export function checkEditor({ state, services }: Editor): void {
  const { project, view, compositionId, compositionPath, time } = state;
  const { selectedLayerId, selectedLayerIds, selectedKeys, selectedPointIndex } = state;
  // The project is remembered by identity, and only once it has passed: an unchanged object isn't
  // written and read again, while a faulty one fails each time.
  if (!checkedProjects.has(project)) checkProject(project);
  checkedProjects.add(project);

  const shown = compositionAsProject(project, compositionId);
  const layers = new Map(view.layers.map((layer) => [layer.id, layer]));
  // Null stands for the main composition, which has no entry in the list.
  const compositions = new Set([null, ...(project.compositions ?? []).map(({ id }) => id)]);
  // All are worked out before any is judged, so one error names everything that is wrong. The view
  // must hold the very same array of layers, not an equal one. A selected point without its layer
  // is wrong too, as the length then counts as 0.
  const statements = {
    'the view is of the project': view.layers === shown.layers && compositions.has(compositionId),
    'the way leads to the edited composition':
      compositionPath.at(-1) === compositionId && compositionPath.every((id) => compositions.has(id)),
    'the time is within the duration': time >= 0 && time <= view.duration,
    'the selected layers exist': [selectedLayerId, ...(selectedLayerIds ?? [])].every((id) => !id || layers.has(id)),
    'the selected keys exist': selectedKeys.every((ref) => {
      const layer = layers.get(ref.layerId);
      return layer && trackOfKey(layer, ref)?.some(({ id }) => id === ref.id);
    }),
    'the selected point exists':
      selectedPointIndex === null || selectedPointIndex < (layers.get(selectedLayerId ?? '')?.points.length ?? 0),
    'an unfinished path has its tool': !state.penPoints.length || drawingBarOf(state) !== undefined,
    'the host has the project': services.snapshotRef.current === project,
  };
  const wrong = Object.entries(statements).filter(([, isTrue]) => !isTrue);
  if (wrong.length) throw new Error(`No longer true: ${wrong.map(([statement]) => statement).join(', ')}`);
}

const checkedProjects = new WeakSet<AnimationProject>();

function checkProject(project: AnimationProject): void {
  const file = JSON.stringify(project);
  const read = JSON.stringify(parseProjectFile(file));
  // Sorting the fields is left for texts that differ as they stand.
  if (withoutIds(read) !== withoutIds(file)) {
    const [fileInOrder, readInOrder] = [inOrder(file), inOrder(read)];
    if (withoutIds(readInOrder) !== withoutIds(fileInOrder))
      throw new Error(`The file reads differently: ${difference(fileInOrder, readInOrder)}`);
  }
  // A project that fails as it is may still pass in its strict form; only a fault in both counts,
  // and the second is the one told.
  const fault = schemaFault(project) && schemaFault(inStrictForm(project));
  if (fault) throw new Error(`It can’t be published: ${fault}`);
}

/** Whoever reads a file gives new identifiers and times, and cuts long titles. */
function withoutIds(text: string): string {
  // So `"id":"inner"` becomes `"id":""`. Escaped characters are stepped over, so a quotation mark
  // within a title doesn't end the match early.
  return text.replace(/"(id|compositionId|title|createdAt|updatedAt)":"(?:[^"\\]|\\.)*"/g, '"$1":""');
}

/** The same text with the fields of each record by name: a shared project has them in another order. */
function inOrder(text: string): string {
  // The replacer's result is walked in its turn, which sorts nested records as well; lists keep
  // their order.
  return JSON.stringify(JSON.parse(text), (_, value) =>
    Object.prototype.toString.call(value) === '[object Object]'
      ? Object.fromEntries(Object.entries(value).sort(([a], [b]) => (a < b ? -1 : 1)))
      : value,
  );
}

/**
 * The texts must differ once the identifiers are blanked: with equal ones the loop would run past
 * both ends and never stop.
 */
function difference(first: string, second: string): string {
  const [a, b] = [withoutIds(first), withoutIds(second)];
  let place = 0;
  while (a[place] === b[place]) place++;
  return `${a.slice(Math.max(0, place - 60), place + 60)} / ${b.slice(Math.max(0, place - 20), place + 60)}`;
}
