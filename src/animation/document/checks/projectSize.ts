import { utf8Length } from '#basics';
import type { AnimationProject, CompositionFrame } from '../project/AnimationProject';
import { listAllLayers } from '../project/projectLayers';
import { projectLimits } from './projectLimits';

/** Bytes of the project's text in a file. What stayed the same since it was last asked for isn't written again. */
export function projectSize(project: AnimationProject): number {
  const frames = JSON.stringify({ ...withoutLayers(project), compositions: project.compositions?.map(withoutLayers) });
  return listAllLayers(project).reduce((sum, layer) => sum + recordSize(layer) - 1, utf8Length(frames));
}

/** How far something of so many bytes is beyond what a file may have. It goes with a refusal as its cause. */
export function beyondFile(bytes: number): string {
  return `лишнее: ${Math.ceil((bytes / projectLimits.bytes - 1) * 100)} %`;
}

/** The composition with one character of JSON in the place of each layer. */
function withoutLayers(composition: CompositionFrame): object {
  return { ...composition, layers: composition.layers.map(() => 0) };
}

/** Bytes of a layer, or of a record in it, as compact JSON. Its parts never change in place, so each is measured once. */
function recordSize(record: object): number {
  const known = sizes.get(record);
  if (known !== undefined) return known;
  let size = 0;
  const rest = Object.entries(record).map(([field, value]) => {
    if (typeof value !== 'object' || value === null) return [field, value];
    size += (Array.isArray(value) ? listSize(value) : recordSize(value)) - 1;
    return [field, 0];
  });
  size += utf8Length(JSON.stringify(Object.fromEntries(rest)));
  sizes.set(record, size);
  return size;
}

function listSize(list: readonly unknown[]): number {
  const size = sizes.get(list) ?? utf8Length(JSON.stringify(list));
  sizes.set(list, size);
  return size;
}

const sizes = new WeakMap<object, number>();
