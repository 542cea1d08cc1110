/*
 * Tells which paths into a shared document a change may have, and what kind of place a path leads
 * to. Each allowed shape is a row of step tests, and a path fits when a row of the same length
 * accepts it step by step. The comparison in `diffProjects` asks these questions on its way down:
 * it goes on through containers and through paths that fit no row, and stops at keys and single
 * values.
 */
import {
  animatableProperties,
  compositionSettings,
  type FieldSet,
  frameSettings,
  projectSettings,
} from '#animation/document';
import { rootComposition } from '../CollaborationDocument';
import { forbiddenKeyNames, isCollaborationId } from '../checks/plainRecords';
import { collaborationLayerFields } from '../checks/validateCollaborationLayer';

type Step = (text: string) => boolean;

const word =
  (...words: readonly string[]): Step =>
  (text) =>
    words.includes(text);

const id: Step = isCollaborationId;
const compositions = word('compositions');
/**
 * Rows with this step take the main composition too. Those with a bare `id` don't, so it can't be
 * added, removed or renamed, though its frame can change.
 */
const composition: Step = (text) => text === rootComposition || id(text);
const layers = [compositions, composition, word('layers'), id];
const effects = [...layers, word('effects'), id];
const fieldsOf = ({ required, optional }: FieldSet, ...fixed: readonly string[]): Step =>
  word(...[...required, ...optional].filter((field) => !fixed.includes(field)));

/** All that a change may be about. A key, a list of points and the like are replaced whole. */
const changePaths: readonly (readonly Step[])[] = [
  [word('compositionOrder')],
  [word('project'), fieldsOf(projectSettings, 'id', 'schemaVersion', 'createdAt', 'updatedAt', 'compositions')],
  [compositions, id],
  [compositions, id, fieldsOf(compositionSettings, 'id')],
  [compositions, composition, word('layerOrder')],
  [compositions, composition, fieldsOf(frameSettings)],
  layers,
  [...layers, word('effectOrder', ...collaborationLayerFields)],
  [...layers, word('tracks'), word(...animatableProperties), id],
  effects,
  [...effects, word('type', 'enabled')],
  [...effects, word('params'), id],
  [...effects, word('tracks'), id, id],
];

export function isChangePath(path: unknown): path is readonly string[] {
  return (
    Array.isArray(path) &&
    path.every((step) => typeof step === 'string' && !forbiddenKeyNames.has(step)) &&
    changePaths.some((steps) => steps.length === path.length && steps.every((fits, k) => fits(path[k])))
  );
}

/** A whole composition, layer or effect. One that was there before is compared field by field. */
export function isContainerPath(path: readonly string[]): boolean {
  // A whole track, `compositions/c/layers/l/tracks/x`, has six steps just like an effect, so at
  // that length the fifth step has to tell them apart.
  return (
    path[0] === 'compositions' &&
    (path.length === 2 || path.length === 4 || (path.length === 6 && path[4] === 'effects'))
  );
}

/**
 * `compositions/c/layers/l/tracks/x/k` has 7 steps; a key below `effects/e` has 9.
 */
export function isKeyPath(path: readonly string[]): boolean {
  return (
    (path.length === 7 && path[4] === 'tracks') || (path.length === 9 && path[4] === 'effects' && path[6] === 'tracks')
  );
}
