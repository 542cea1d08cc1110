import type { AnimationProject } from '#animation/document';
import { hashText } from '#basics';

/**
 * Names one state of a project. Its time alone wouldn't do: where clocks differ, two devices can give the same one to different edits.
 * Layers are remembered, so that after an edit only the changed ones are read again.
 */
export function stateName(project: AnimationProject): string {
  const { layers, compositions, ...rest } = project;
  const parts = [layers.map(nameOf), compositions?.map(nameOf)];
  return `${project.updatedAt} ${hashText(JSON.stringify([rest, parts]))}`;
}

function nameOf(part: object): string {
  const name = names.get(part) ?? hashText(JSON.stringify(part));
  names.set(part, name);
  return name;
}

const names = new WeakMap<object, string>();
