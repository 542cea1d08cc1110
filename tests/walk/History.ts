import { createHash } from 'node:crypto';
import type { AnimationProject } from '#animation/document';

export type History = ReturnType<typeof createHistory>;

/** For each version that was made by joining others those others, whoever has them in their history. */
const joined = new Map<string, readonly string[]>();

/** Notes that a version has the work of all these in it. */
export function recordJoined(project: AnimationProject, sources: readonly AnimationProject[]): void {
  joined.set(nameOf(project), sources.map(nameOf));
}

/** Remembers which version of a project was made from which, to tell whether any work got lost. */
export function createHistory() {
  /** For each version those from which it was made. */
  const sources = new Map<string, Set<string>>();
  /** What each version that somebody was told to be safe is called. */
  const confirmed = new Map<string, string>();
  const deleted = new Set<string>();
  /** One version for each drawing: a copy has other ids and times than what it was made from. */
  const drawings = new Map<string, string>();

  /** The versions of which something is left in these. */
  function contentsOf(projects: readonly AnimationProject[]): ReadonlySet<string> {
    const found = new Set<string>();
    const open = projects.map(nameOf);
    for (let name = open.pop(); name; name = open.pop()) {
      if (found.has(name)) continue;
      found.add(name);
      open.push(...(sources.get(name) ?? []), ...(joined.get(name) ?? []));
    }
    return found;
  }

  return {
    /** Notes from which other version this one was made. */
    record(project: AnimationProject, source: AnimationProject | undefined): void {
      const name = nameOf(project);
      const known = sources.get(name) ?? new Set();
      sources.set(name, known);
      const drawing = drawingOf(project);
      const twin = drawings.get(drawing) ?? name;
      drawings.set(drawing, name);
      for (const other of [twin, source && nameOf(source)]) if (other && other !== name) known.add(other);
    },
    /** Notes that the user was told that this version is safe. */
    confirm(project: AnimationProject): void {
      confirmed.set(nameOf(project), `${project.title}, ${project.id}, ${project.updatedAt}`);
    },
    /** Notes that the user deleted this version and with it all that it was made from. */
    forget(project: AnimationProject): void {
      for (const name of contentsOf([project])) deleted.add(name);
    },
    /** The versions that are safe by now. */
    confirmed: (): readonly string[] => [...confirmed.keys()],
    /** The versions of which these projects hold nothing any more, unless the user deleted them. */
    missing(versions: readonly string[], projects: readonly AnimationProject[]): (string | undefined)[] {
      const found = contentsOf(projects);
      return versions.filter((name) => !found.has(name) && !deleted.has(name)).map((name) => confirmed.get(name));
    },
  };
}

/** The same text has the same name, wherever it was stored meanwhile. */
function nameOf(project: AnimationProject): string {
  const name = names.get(project) ?? createHash('sha1').update(JSON.stringify(project)).digest('base64');
  names.set(project, name);
  return name;
}

const names = new WeakMap<AnimationProject, string>();

function drawingOf(project: AnimationProject): string {
  const text = JSON.stringify(project).replace(/"(id|compositionId|title|createdAt|updatedAt)":"(?:[^"\\]|\\.)*"/g, '');
  return createHash('sha1').update(text).digest('base64');
}
