/*
 * Turns the bytes of a project into plain data: the container is opened, effect definitions are
 * collected, and the folder tree is walked with one shared state. Its totals run over the whole
 * file, so the limits on keys and properties hold for the project, not for each layer. Layers are
 * joined to their sources last, because that takes the finished lists of compositions and footage.
 */
import { failAep } from '../container/failAep';
import { findRiffList } from '../container/findRiffChunk';
import { openAepContainer } from '../container/openAepContainer';
import type { AepProjectData } from './AepProjectData';
import type { AepReadState } from './AepReadState';
import { findEffectDefinitions } from './findEffectDefinitions';
import { joinLayerSources } from './joinLayerSources';
import { noteProjectSettings } from './noteProjectSettings';
import { parseAepItems } from './parseAepItems';

/** Reads an After Effects project file, or says why it can't be read. Nothing outside the bytes is opened, no expression is run. */
export function parseAep(bytes: unknown): AepProjectData {
  const { chunks, littleEndian } = openAepContainer(bytes);
  const root = findRiffList(chunks, 'Fold');
  if (!root) return failAep('Project has no root folder.');
  const effectDefinitions = findEffectDefinitions(root.children, findRiffList(chunks, 'EfdG')?.children ?? []);
  const state: AepReadState = { littleEndian, effectDefinitions, totals: { keys: 0, properties: 0 }, issues: [] };
  noteProjectSettings(chunks, state);
  const { compositions, footage } = parseAepItems(root, state);
  if (!compositions.length) failAep('Project contains no readable compositions.');
  const joined = joinLayerSources(compositions, footage);
  // Layers keep their issues in lists of their own, so the file's list lacks them until here.
  const layerIssues = joined.flatMap(({ layers }) => layers.flatMap(({ issues }) => issues));
  return {
    name: 'After Effects project',
    compositions: joined,
    footage,
    issues: [...state.issues, ...layerIssues],
  };
}
