import type { AnimationProject } from '#animation/document';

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

/** 64 bits that tell texts apart, and no secret. */
function hashText(text: string): string {
  let [a, b] = [0x811c9dc5, 0x9e3779b9];
  for (let k = 0; k < text.length; k++) {
    const code = text.charCodeAt(k);
    a = Math.imul(a ^ code, 0x01000193);
    b = Math.imul(b ^ code, 0x85ebca6b) ^ (b >>> 15);
  }
  return (a >>> 0).toString(36) + (b >>> 0).toString(36);
}
