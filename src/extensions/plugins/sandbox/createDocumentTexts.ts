import type { AnimationProject } from '#animation/document';
import { generateId } from '#basics';

/** A project as JSON text, in which names stand for its longest texts. */
export interface DocumentText {
  readonly project: string;
  /** Those that the worker doesn't have yet, by these names. */
  readonly texts: Readonly<Record<string, string>>;
}

/** Letters from which on a text goes to the worker only once: photos take megabytes, and a plugin may read the project after each of its changes. */
const longText = 10_000;

/** For one worker. Nobody can know the names before, so no text of a project looks like one. */
export function createDocumentTexts(): (work: AnimationProject) => DocumentText {
  const run = generateId();
  const names = new Map<string, string>();
  return (work) => {
    const texts: Record<string, string> = {};
    const project = JSON.stringify(work, (_, value) => {
      if (typeof value !== 'string' || value.length < longText) return value;
      const name = names.get(value) ?? `${run} ${names.size}`;
      if (!names.has(value)) texts[name] = value;
      names.set(value, name);
      return name;
    });
    return { project, texts };
  };
}
